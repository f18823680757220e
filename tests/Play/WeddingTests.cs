using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Server;

namespace Lamplight.Tests.Play;

public sealed class WeddingTests
{
    static WeddingData.Step Now => GameManager.game.WeddingState;
    static AgentLodgerData He => GameManager.game.Apartment.LodgerGet(GameManager.game._curWedding!.lodger1)!;
    static AgentLodgerData She => GameManager.game.Apartment.LodgerGet(GameManager.game._curWedding!.lodger2)!;
    static void Told(string wedding) => GameManager.network.CustomMessageHandle($$"""{"event":"WED_ITEM_ALL","data":{{wedding}}}""");

    [Fact]
    public void Where_they_marry_other_goods_are_shown_for_what_they_are()
    {
        using var player = new Player();
        GameRenderManager.Instance.ShowArea(EnumArea.Wedding);
        player.Wait(0.5f);
        foreach (var button in new[] { "商城", "冰火", "冰火 ×5", "购买" }) player.Tap(button);
        player.Wait(0.5f);
        player.See("获得");
        player.SeeNot("婚纱和礼服也送来了");
    }

    [Fact]
    public void The_map_leads_from_the_roof_to_its_stage()
    {
        using var player = new Player();
        Told("""{"st":2,"lid1":"L002","lid2":"L037"}""");
        GameRenderManager.Instance.ShowArea(EnumArea.Roof);
        player.Tap("地图");
        player.Tap("天台");
        Assert.Equal(EnumArea.Wedding, GameRenderManager.Instance.CurrentAreaType);
    }

    [Fact]
    public void The_next_couple_is_heard_though_the_last_one_parted_in_the_midst_of_a_talk()
    {
        using var player = new Player();
        Told("""{"st":1,"lid1":"L002","lid2":"L037"}""");
        player.Until(() => He is { state: AgentData.State.ProposePrepare, Arriving: true }, 120, "who wants to ask");
        Touch(player, He);
        player.Wait(1);
        Told("""{"st":0}""");
        Listen(player);
        Assert.Null(UIDialog.Shown);
        Told("""{"st":1,"lid1":"L001","lid2":"L004"}""");
        Assert.Equal(WeddingData.Step.Prepare, Now);

        // Nor is a stage offered to nobody.
        GameManager.storage._wedPrepare = GameManager.storage._wedPropose = "L001";
        Told("""{"st":1,"lid1":"L001","lid2":"L004","item":{"HL1":"HL101"}}""");
        GameRenderManager.Instance.ShowArea(EnumArea.Wedding);
        player.Wait(0.5f);
        player.Tap("planner");
        Assert.NotNull(UIDialog.Shown);
        Told("""{"st":0}""");
        Listen(player);
        Assert.Null(UIStoreWedding.Shown);
        player.NoErrors();
    }

    [Fact]
    public void Nobody_says_yes_to_whom_he_has_just_parted_from()
    {
        using var player = new Player();
        Ask();
        Told("""{"st":0}""");
        player.Wait(0.5f);
        Assert.Null(UIWedHint.Shown);

        Ask();
        player.Tap("等一会儿");
        player.Until(() => He is { state: AgentData.State.Propose, Arriving: true } && She.Arriving, 200, "both in the room");
        He.Locate();
        Touch(player, He);
        player.Wait(1);
        player.Picture("wedding-5-asks");
        Told("""{"st":0}""");
        Listen(player);
        player.Wait(1);
        Assert.Null(UIProposeAni.Shown);
        player.NoErrors();

        void Ask()
        {
            Told("""{"st":1,"lid1":"L002","lid2":"L037","item":{"HL1":"HL101"}}""");
            GameManager.storage._wedPrepare = "L002";
            Propose(player);
            player.Wait(0.5f);
            Assert.NotNull(UIWedHint.Shown);
        }
    }

    [Fact]
    public void Whoever_comes_to_a_proposal_hears_who_has_to_get_well_first()
    {
        using var player = new Player(developer: true);
        Told("""{"st":1,"lid1":"L002","lid2":"L037","item":{"HL1":"HL101"}}""");
        GameManager.storage._wedPrepare = "L002";
        GameManager.network.TestEval(TestCommand.SetLodgerBuff, "L037", "BF301");
        player.Until(() => She.IsSickBed, 2, "the illness");
        Propose(player);
        player.Tap("去看看");
        player.See($"就等{She.Name}把病养好了");
        player.NoErrors();
    }

    [Fact]
    public void Nothing_comes_between_the_player_and_the_vows()
    {
        using var player = new Player();
        player.Resize(1280, 720);
        Told("""{"st":2,"lid1":"L002","lid2":"L037","item":{"HL1":"HL101","HL2":"HL201","HL3":"HL302"}}""");
        GameManager.game.Apartment.StartWedding(final: false);
        GameRenderManager.Instance.ShowArea(EnumArea.Wedding);
        player.Until(() => He.Arriving && She.Arriving, 60, "the couple");
        player.Own(me =>
        {
            me.Send("SCHEME_RESULT", new SCHEME_RESULT_Data { actId = "HD01", ret = new() { ["L001"] = new() { ["L004"] = 4 } } });
            me.Send("WISH_TASK_DEL", new WISH_TASK_DEL_Data { key = "77", ret = 1, wish = new() { lid = "L001", tid = "L004", wid = "TW2001", bms = 77, st = WishTaskData.UnderWay } });
            me.Send("CHAT_MSG", new ChatMsgData { c = ChatMsgData.Private, fid = "N0002", ms = player.Server.Now, msg = "汤好了" });
        });
        NoticeHint.Show(ConfigManager.Instance._cfgLodgers[0], "一件小事");
        player.Wait(5);
        player.Picture("wedding-undisturbed");
        player.SeeNot("汤好了");
        Assert.Null(player.App.Root.First<NoticeHint>());
        // Nor does the edge of the window: the taller of the two speaks from far above.
        Assert.True(player.App.World.All<Element>().First(e => e.Says.Contains("以后的晚饭")).ScreenRect.Top > 0);
        Assert.Equal(0, UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message));
        player.Press(Key.Escape);
        player.Until(() => UIActivityResult.Shown != null, 20, "the news");
        player.NoErrors();
    }

    [Fact]
    public void Two_marry_on_the_roof()
    {
        using var player = new Player();
        player.Own(me =>
        {
            me.Get<Switches>().Unlock(("S2", "A115"));
            me.Get<Purse>().Add("M1", 50_000);
            var lodgers = me.Get<Lodgers>();
            lodgers.GetCloser(lodgers.Find("L002")!, lodgers.Find("L037")!, 500, inLove: true);
        });
        player.Wait(1);
        player.Picture("wedding-0-love");
        player.Tap("收下");
        player.Until(() => Now == WeddingData.Step.Prepare, 20, "the wish to marry");
        var (one, other) = (GameManager.game._curWedding!.lodger1, GameManager.game._curWedding.lodger2);
        player.Until(() => He is { state: AgentData.State.ProposePrepare, Arriving: true }, 120, "who wants to ask");
        Touch(player, He);
        player.Wait(2);
        player.Picture("wedding-1-wish");
        Listen(player);
        Again(player, WeddingData.Step.Ring);

        var seller = GameManager.game._agents.OfType<AgentNPCData>().First(v => v.template == WeddingData.WEDDING_NPC_RING);
        player.Until(() => seller.Arriving, 60, "the ring seller");
        GameRenderManager.Instance.ShowArea(EnumArea.Garden);
        player.Wait(1);
        player.Tap("call");
        Follow(player, EnumArea.Hall);
        player.Picture("wedding-2-hall");
        Touch(player, seller);
        player.Wait(1);
        player.Picture("wedding-2-seller");
        Listen(player);
        player.Wait(1);
        player.Picture("wedding-3-rings");
        player.Tap("潮汐戒");
        player.Tap("草环");
        player.Tap("购买");
        player.Wait(0.5f);
        player.LoseAnswer(() => player.Tap("购买"));
        player.Wait(2);
        player.Picture("wedding-3-bought");
        player.Tap("收下");
        Again(player, WeddingData.Step.Propose);
        player.Wait(0.5f);
        player.Tap("地图");
        player.Wait(0.5f);
        player.Tap("客房");
        player.Wait(0.5f);
        player.See($"想向{She.Name}求婚");
        player.Press(Key.Escape);
        Assert.Equal(EnumArea.Floor, GameRenderManager.Instance.CurrentAreaType);
        // Upstairs nothing shows it, so the map still does.
        player.Tap("call");
        player.Wait(0.5f);
        player.Picture("wedding-4-map");
        Follow(player, EnumArea.Floor);
        player.See($"想向{She.Name}求婚");
        player.Press(Key.Escape);
        player.Tap("心愿");
        player.Wait(0.5f);
        player.Tap("天台的");
        player.Wait(0.4f);
        player.Picture("wedding-4-wish");
        player.Tap("去实现");
        player.Wait(0.5f);
        player.See($"想向{She.Name}求婚");
        player.Picture("wedding-4-ring");
        player.Tap("去求婚");
        player.Wait(0.5f);
        player.Picture("wedding-4-news");
        player.Tap("去看看");
        Again(player, WeddingData.Step.Propose);
        player.Until(() => He is { state: AgentData.State.Propose, Arriving: true } && She.Arriving, 200, "both in the room");
        player.Wait(1);
        player.Picture("wedding-5-room");
        Touch(player, He);
        player.Wait(1);
        Listen(player);
        player.Wait(1);
        player.Picture("wedding-6-yes");
        player.Tap("恭喜");
        player.Wait(0.5f);
        Again(player, WeddingData.Step.Theme);

        AreaScene.Go(EnumArea.Roof);
        player.Wait(1);
        player.Picture("wedding-7-roof");
        player.Tap("planner");
        player.Wait(1);
        Listen(player);
        player.Wait(1);
        player.Picture("wedding-8-stage");
        player.Tap("就选这个");
        player.Wait(0.5f);
        player.Picture("wedding-9-ask");
        player.CutLine(() => player.Tap("就这样办"));
        player.Wait(2);
        Listen(player);
        player.Wait(1);
        player.Picture("wedding-10-master");
        // Nobody has been chosen yet, and the button does not ask.
        player.Tap("就选这个");
        Assert.Equal(WeddingData.Step.NPC, Now);
        player.Tap("族长");
        player.Tap("就选这个");
        player.Wait(4);
        player.TapAt(new(270, 300));
        player.Wait(0.5f);
        player.Picture("wedding-11-ready");
        player.Tap("再等等");
        player.Wait(0.6f);
        GameRenderManager.Instance.ResetCamera(14.6f);
        player.Wait(0.5f);
        player.Tap("cake");
        player.Wait(0.5f);
        player.Picture("wedding-11-cake");
        GameRenderManager.Instance.ResetCamera(7);
        player.Wait(0.5f);
        player.Picture("wedding-11-planner");
        player.Tap("planner");
        player.Wait(4);
        player.TapAt(new(270, 300));
        player.Wait(0.5f);
        player.Tap("现在就开始吧");
        player.Wait(3);
        player.Picture("wedding-12-aisle");
        Again(player, WeddingData.Step.OnGoing);
        player.Until(() => He.Arriving && She.Arriving, 60, "the couple");
        player.Wait(6);
        player.Picture("wedding-13-vows");
        Assert.Equal(0, UIApartment.Shown!.Alpha);
        player.Wait(17);
        player.Picture("wedding-14-cheers");
        player.CutLine();
        player.Wait(4);
        // They still hold hands.
        Assert.Equal("ronghe/qianshou", He.lodgerActionAnim);
        // He looks at something else when it ends, and misses nothing.
        player.Wait(20);
        player.Tap("背包");
        player.Until(() => Now == WeddingData.Step.None, 200, "the end");
        player.Wait(2);
        player.Press(Key.Escape);
        Assert.Equal(1, UIApartment.Shown!.Alpha);
        player.Wait(2);
        player.Picture("wedding-15-partners");
        Assert.Equal("there", GameRenderManager.Instance.CurrentArea!["cake"]!.State);
        Assert.Equal("R7", ConfigManager.Instance.GetLodgerRelation(one, other, GameManager.game.Apartment.LodgerGet(one)!.GetRelation(other))!.Id);
        player.Tap("收下");
        GameRenderManager.Instance.ShowRoom(GameManager.game.Apartment.GetLodgerRoom(one)!);
        player.Wait(0.5f);
        player.Tap("lodger");
        player.Wait(0.5f);
        player.Picture("wedding-16-book");
        player.Tap("结婚证");
        player.Wait(0.5f);
        player.Picture("wedding-17-certificate");
        player.NoErrors();
    }

    /// <summary>The sign on the map leads to where the player is needed.</summary>
    static void Follow(Player player, EnumArea area)
    {
        var hearts = UIMap.Shown!.All<MapPlace>().First(place => place.Area == area).First<Lamplight.Game.Ui.Wish>()!.ScreenRect;
        player.TapAt(new(hearts.MidX, hearts.MidY - 10));
        player.Wait(0.5f);
    }

    /// <summary>He has his ring, and the player sends him to her.</summary>
    static void Propose(Player player)
    {
        foreach (var button in new[] { "心愿", "天台的", "去实现", "去求婚" }) player.Tap(button);
    }

    /// <summary>It goes on after a new login.</summary>
    static void Again(Player player, WeddingData.Step step)
    {
        Assert.Equal(step, Now);
        player.CutLine();
        player.Wait(3);
        Assert.Equal(step, Now);
    }

    static void Touch(Player player, AgentData who)
    {
        if (People.Find(who) is not { } figure) throw new InvalidOperationException($"{who.Name} cannot be seen");
        GameRenderManager.Instance.ResetCamera(figure.Position.X);
        player.Wait(0.3f);
        player.TapAt(player.App.World.Camera.ToScreen(figure.TopViewPosition + new System.Numerics.Vector2(0, 0.5f)));
        player.Wait(0.3f);
    }

    /// <summary>To the end of a talk.</summary>
    static void Listen(Player player)
    {
        for (int i = 0; i < 60 && UIDialog.Shown != null; i++)
        {
            player.TapAt(new(270, 300));
            player.Wait(0.2f);
        }
    }
}
