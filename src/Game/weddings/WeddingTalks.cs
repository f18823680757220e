using Lamplight.Rules;
using static Lamplight.Game.UIDialog;
using Step = Lamplight.Game.WeddingData.Step;

namespace Lamplight.Game;

/// <summary>The talks on the way to a wedding. Each leads to what has to be done next.</summary>
static class WeddingTalks
{
    static GameData Game => GameManager.selfGame;
    static StorageData Storage => GameManager.storage;

    internal static string NameOf(string lodger) => Game.Apartment.LodgerGet(lodger, true)?.Name ?? ConfigManager.Instance.GetCfgLodger(lodger)?.Name ?? "";

    internal static string RingPicture => ConfigManager.Instance.GetCfgShopGoodsByWedId(Game._curWedding?.ring ?? "")?.rsrc ?? "";

    /// <summary>Where in a room one asks the other.</summary>
    const float Between = 6;
    const string Hearts = "icons/relation-6";

    /// <summary>Where the player is needed for the wedding.</summary>
    internal static Call? Next => Game._curWedding is not { } wedding ? null : wedding.State switch
    {
        Step.Prepare when Game.Apartment.LodgerGet(wedding.lodger1, true) is { state: AgentData.State.ProposePrepare } lodger => new(EnumArea.Hall, Hearts, () => lodger.Locate()),
        Step.Ring when Game.Apartment.SellsRings => new(EnumArea.Hall, Hearts,
            () => Calls.GoTo(EnumArea.Hall, GameMap.GetMapPosition(ConfigManager.Instance.GetAreaMapData(EnumArea.Hall)!, StateWeddingRing.Stand).X)),
        Step.Ring => new(EnumArea.Workshop, Hearts, () => AreaScene.Go(EnumArea.Workshop)),
        Step.Propose when wedding.Proposal.st == WishTaskData.Open => new(EnumArea.Floor, Hearts, () => UIWishDetail.Show(wedding.Proposal.Key)) { Unseen = true },
        Step.Propose when Game.Apartment.LodgerGet(wedding.lodger2, true)?.Room is { } room => new(EnumArea.Floor, Hearts, () =>
        {
            GameRenderManager.Instance.ShowRoom(room);
            GameRenderManager.Instance.ResetCamera(Between);
            AwaitBoth();
        })
        { Room = room.id },
        Step.Theme or Step.NPC or Step.Ready or Step.OnGoing => new(EnumArea.Roof, Hearts, () => GameRenderManager.Instance.ShowArea(EnumArea.Wedding)),
        _ => null,
    };

    /// <summary>Somebody has made up his mind, and needs a ring.</summary>
    internal static void Hear(AgentLodgerData lodger) =>
        UIDialog.Show([new(AgentType.Lodger, lodger.template, $"老板……我打算跟{NameOf(Game._curWedding!.lodger2)}求婚！可以麻烦你帮我挑挑戒指吗？")], _ =>
        {
            // The other one may have moved out while he spoke.
            if (Game.WeddingState != Step.Prepare) return;
            Storage.NoteWedding(lodger.template, Storage._wedPropose);
            GoOn();
            // On another computer they may have their ring by now.
            if (Game.WeddingState == Step.Ring) UIManager.ShowHint(Game.Apartment.SellsRings ? "卖戒指的俺叔已经到大厅了" : "卖戒指的俺叔在工坊等着", 3);
        }, lodger.template);

    /// <summary>One of the two may have moved out while somebody spoke of what he has.</summary>
    static void Open(Step step, Action store) { if (Game.WeddingState == step) store(); }

    internal static void MeetRingSeller() => Show(
        Says(WeddingData.WEDDING_NPC_RING, "你好呀老板，俺是卖婚戒的，有求婚的地方就一定会有俺。", "第一次上门就来前台给你说一声，以后再有生意俺会在[工坊]等你哟。快看看俺卖的戒指吧~"),
        _ => Open(Step.Ring, () => UIStoreRing.Show()));

    /// <summary>Both go to the room of the one who will be asked.</summary>
    internal static void Ask()
    {
        Game._curWedding!.Proposal.st = WishTaskData.UnderWay;
        GoOn();
        UIWedHint.Show();
    }

    static IEnumerable<AgentLodgerData> Couple => Game.Apartment.GetAllLiveInLodgers().Where(Game._curWedding!.IsCouple);

    /// <summary>Says for whom the player has to wait in the room, and why; false when both are there.</summary>
    static bool AwaitBoth()
    {
        var late = Couple.Where(l => l is not { state: AgentData.State.Propose, Arriving: true }).OrderBy(l => HasFirst(l) == "").FirstOrDefault();
        if (late != null) UIManager.ShowHint(HasFirst(late) is { Length: > 0 } first ? $"就等{late.Name}{first}了" : $"{late.Name}正往这儿来，等一等", 4);
        return late != null;
    }

    /// <summary>He asks, and is answered.</summary>
    internal static void Propose()
    {
        if (AwaitBoth()) return;
        var wedding = Game._curWedding!;
        DialogData[] lines = [.. ConfigManager.Instance.GetCfgDialog(4, GameManager.random).Select(line => new DialogData(AgentType.Lodger, line.role == 1 ? wedding.lodger1 : wedding.lodger2, line.Text("text")))];
        Show(lines, _ => UIProposeAni.Show(null), wedding.lodger1, cast: lines);
    }

    internal static void Promised()
    {
        if (Game.WeddingState != Step.Propose) return;
        Storage.NoteWedding(Game._curWedding!.lodger1, Game._curWedding.lodger1);
        GoOn();
        UIManager.ShowHint("快去天台布置婚礼吧~", 3);
    }

    static void GoOn()
    {
        Game.Apartment.ProceedWedding();
        EventController.Invoke(EnumEvent.OnWeddingChange);
    }

    /// <summary>With the planner, on the stage that is to be decked out.</summary>
    internal static void Plan()
    {
        if (!GameManager.SelfSave || Game.WeddingState is not (Step.Theme or Step.NPC or Step.Ready)) return;
        GameRenderManager.Instance.ShowArea(EnumArea.Wedding);
        switch (Game.WeddingState)
        {
            case Step.Theme:
                Show(Says(WeddingData.WEDDING_NPC_MASTER, "听说你们公寓有场婚礼要办，咱象不停蹄立马就赶来了~", "首先要选下婚礼的布置风格，帮住客大人选套最适合的吧。"), _ => Open(Step.Theme, () => UIStoreWedding.Show()));
                break;
            case Step.NPC:
                Show(Says(WeddingData.WEDDING_NPC_MASTER, "然后还得确定一下司仪人选。", "虽然咱觉得咱已是最优秀的了，但总得照顾一下大家伙儿不是。"), _ => Open(Step.NPC, () => UIStoreWeddingMaster.Show()));
                break;
            case Step.Ready when Couple.FirstOrDefault(l => HasFirst(l) != "") is { } late:
                Show(Says(WeddingData.WEDDING_NPC_MASTER, $"都准备好啦！就等{late.Name}{HasFirst(late)}了。"));
                break;
            default:
                Show([new(AgentType.NPC, WeddingData.WEDDING_NPC_MASTER, "都准备得差不多了，要不要开始婚礼呢。", "现在就开始吧", "再等等")], answer =>
                {
                    if (answer == 0) GameManager.network.WedBegin(Begin);
                });
                break;
        }
    }

    /// <summary>What one of the two has to do before he can marry. For everything else they are fetched.</summary>
    static string HasFirst(AgentLodgerData lodger) => lodger.state == AgentData.State.Activity ? "回来" : lodger.Duty switch
    {
        AgentData.State.Travel => "回来",
        AgentData.State.SickBed => "把病养好",
        AgentData.State.CheckOut => "把箱子搬回去",
        _ => "",
    };

    static void Begin()
    {
        if (!Game.Apartment.IsWeddingTime) return;
        Curtain.Open();
        Game.Apartment.StartWedding(final: false);
        GameRenderManager.Instance.ShowArea(EnumArea.Wedding, reset: true);
    }

    static IEnumerable<DialogData> Says(string npc, params string[] lines) => lines.Select(line => new DialogData(AgentType.NPC, npc, line));
}
