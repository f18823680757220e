using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

partial class AgentLodgerData
{
    /// <summary>For a portrait: himself, as he is dressed.</summary>
    public Ui.Face Face => new("lodger", LodgerLook.SkinsOf(LodgerConfig, clothes: clothes));

    /// <summary>The present that he brings or has just got, or the ring that he asks with; "" for none. Something special has a box of its own.</summary>
    internal string Holds => state switch
    {
        State.GiftChat when visitParam != templateID => "",
        State.GiftSend or State.GiftChat => ConfigManager.Instance.GetCfgLodgerWish(_actionParam[(_actionParam.IndexOf(',') + 1)..])?.isBreak == 1 ? "events/gift-3" : "events/gift-2",
        State.Propose when game._curWedding?.lodger1 == template => "events/gift-3",
        _ => "",
    };
}

/// <summary>How somebody looks at the moment: the figure, an animation of it, and the skins that go with it.</summary>
abstract class Look
{
    public abstract string Figure { get; }
    /// <summary>Units in a second that the feet of the walk cover.</summary>
    public abstract float Stride { get; }
    /// <summary>The box that can be touched.</summary>
    public abstract Vector2 Size { get; }

    public abstract string Animation(bool walks);
    /// <summary>What the arms do besides, "" for nothing.</summary>
    public virtual string Over => "";
    public abstract string[] Skins(string animation);
    /// <summary>Something besides the animation has changed since the skins were asked for.</summary>
    public virtual bool HasChanged => false;
    /// <summary>An animation that ends and is not begun again.</summary>
    public virtual bool IsOnce(string animation) => false;
    /// <summary>Less than 0: a touch means him and not those who stand before him.</summary>
    public virtual float TouchDepth => 0;
    /// <summary>Touches that miss him by so little are meant for him.</summary>
    public virtual float Around => 0;
    /// <summary>Can be seen in the dark.</summary>
    public virtual bool Shines => false;
}

sealed class LodgerLook(AgentLodgerData lodger) : Look
{
    const string Stands = "jichu/zhanzi", Walks = "jichu/xingzou";
    /// <summary>In place of all clothes.</summary>
    internal const string WholeDress = "5";

    public override string Figure => "lodger";
    public override float Stride => 1.3f;
    public override Vector2 Size => new(1.2f, 2.7f);
    public override bool HasChanged => worn != lodger.Outfit || mood != lodger.Emotion;

    OrderedDictionary<string, string>? worn;
    AgentEmotion mood;
    /// <summary>Whoever wears a costume of his own does this where others only stand or wave.</summary>
    List<string> moves = [];

    public override string Animation(bool walks)
    {
        var animation = Does(walks);
        if (animation is "jichu/chi" or "jichu/chizhan") return Eats(animation);
        return moves.Count > 0 && animation is (Stands or "jichu/zhaohu") && lodger is { state: State.Normal, Arriving: true } ? moves[GameManager.game._time.Hour % moves.Count] : animation;
    }

    /// <summary>How he eats what he has: soup and milk are drunk.</summary>
    string Eats(string animation) =>
        ConfigManager.Instance.GetCfgFoodDetail(Dish) is { anim: not "" } dish
        && ConfigManager.Instance.GetCfgSkelResourceByType(lodger.template, dish.anim + (animation == "jichu/chi" ? "" : "zhan")) is { } pose ? pose.Anim : animation;

    /// <summary>Whoever is invited has it before him on the table.</summary>
    string Dish => lodger.state is State.Treat or State.TreatOther ? ConfigManager.Instance.GetCfgFoodByRecipe(lodger.game.Apartment._recipeServeId)?.foodId ?? "" : lodger._actionParam;

    string Does(bool walks)
    {
        if (walks) return lodger._actionMoveAnim != "" ? lodger._actionMoveAnim : lodger.Drags ?? Walks;
        if (!lodger.Arriving) return Stands;
        return lodger.state switch
        {
            State.Normal or State.Food or State.Treat or State.TreatOther or State.Sleep or State.Purpose or State.Multi or State.SickBed or State.Activity
                or State.WeddingMain or State.WeddingJoin when lodger.lodgerActionAnim != "" => lodger.lodgerActionAnim,
            State.Activity or State.RoofApp => "jichu/liaotian",
            State.Eating => "jichu/chizhan",
            State.WaitEating => "jichu/zuozi",
            State.WeddingJoin => "jichu/kaixin",
            _ => Stands,
        };
    }

    public override string Over => lodger.Holds != "" ? "ronghe/songliwu" : "";

    public override string[] Skins(string animation)
    {
        (worn, mood) = (lodger.Outfit, lodger.Emotion);
        moves = MovesIn(lodger.template, worn);
        return SkinsOf(lodger.LodgerConfig, animation, worn, mood);
    }

    /// <summary>What he does in a costume of his own.</summary>
    public static List<string> MovesIn(string lodger, IReadOnlyDictionary<string, string>? clothes) =>
        ConfigManager.Instance.GetDLCByLodger(lodger).Find(c => clothes?.Values.Contains(c.cloth) == true)?.effect ?? [];

    /// <summary>The parts of a lodger's figure: himself, his clothes, and the face for what he does or feels.</summary>
    public static string[] SkinsOf(CfgLodger row, string animation = Stands, IReadOnlyDictionary<string, string>? clothes = null, AgentEmotion mood = AgentEmotion.Normal)
    {
        var tables = ConfigManager.Instance;
        var worn = new OrderedDictionary<string, string>();
        if (clothes?.GetValueOrDefault(WholeDress) is { Length: > 0 } dress) worn[WholeDress] = dress;
        else
        {
            foreach (var own in tables.GetCfgPropLodgerClothBelong(row.id))
                if (own.isDefault == 1) worn[own.slot] = own.Id;
            foreach (var (slot, id) in clothes ?? new Dictionary<string, string>())
                if (id != "") worn[slot] = id;
        }
        string[] pieces = tables.GetCfgSkelResource(row.id, animation)?.Pieces ?? [row.id];
        var skins = pieces.Concat(worn.Values.Select(id => tables.GetCfgSkelClothResource(row.id, id)));
        if (tables.GetCfgSkelLodgEmotion(row.id, mood) is { } face) skins = skins.Append(face.Skin);
        return [.. skins.Where(skin => skin != "")];
    }
}

sealed class ClerkLook(AgentClerkData clerk) : Look
{
    public override string Figure => "clerk";
    public override float Stride => 1.2f;
    public override Vector2 Size => new(1.4f, 1.5f);

    (int level, string pose) found;
    string animation = "";
    bool walks, loaded;
    (WorkType, int) worn;

    /// <summary>The collector carries what he has along, and waits with a full basket.</summary>
    bool IsLoaded => clerk._work == WorkType.collect && clerk.state != State.MonkeyCollect && (walks ? clerk.game._work._collect > 0 : clerk.game._work.IsCollectFull);
    /// <summary>What he wears at his post goes with how well that is fitted out.</summary>
    (WorkType, int) Uniform => (Post, clerk.game._work.GetWorkLevel(Post));
    WorkType Post => (clerk as AgentWorkData)?.Post ?? clerk._work;
    public override bool HasChanged => loaded != IsLoaded || worn != Uniform;

    /// <summary>While two marry all work rests; only the guard still shoots.</summary>
    string Pose => clerk.HasPost && clerk.game.WeddingState == WeddingData.Step.OnGoing && clerk.Pose != "shejian" ? "zhanzi" : clerk.Pose;

    public override string Animation(bool walks)
    {
        this.walks = walks;
        var wanted = (clerk._spMax > 0 ? clerk._staminaLevel : 1, !walks ? Pose : clerk._work == WorkType.clean ? "qingjie" : "xingzou");
        if (found == wanted) return animation;
        found = wanted;
        return animation = ConfigManager.Instance.GetCfgSkelResourceClerk(found.level, found.pose)?.Anim ?? "zhengchang/zhanzi";
    }

    public override string[] Skins(string animation)
    {
        (loaded, worn) = (IsLoaded, Uniform);
        return loaded ? [.. SkinsOf(clerk, animation), "load/bananas"] : SkinsOf(clerk, animation);
    }

    /// <summary>How he stands about on a panel: tired, he droops.</summary>
    public static string StandOf(AgentClerkData clerk) => ConfigManager.Instance.GetCfgSkelResourceClerk(clerk._staminaLevel, "idle")?.Anim ?? "zhengchang/zhanzi";

    /// <summary>The parts of a clerk's figure: himself, his marks, and what he wears at his post.</summary>
    public static string[] SkinsOf(AgentClerkData clerk, string animation = "zhengchang/zhanzi")
    {
        var tables = ConfigManager.Instance;
        string[] pieces = ConfigManager.Instance._cfgSkelResourceClerk.Find(r => r.Anim == animation)?.Pieces ?? ["default"];
        // Each post has its own cat below the hat.
        if (clerk is AgentWorkData worker) return [.. pieces, tables._cfgClerks[(int)worker.Post - 1].id, worker.WorkerConfig?.skin ?? "job/plain"];
        var marks = clerk.Slots.Select(tables.GetCfgSlot).OfType<CfgSlot>().Select(slot => slot.skelRes);
        var post = tables.GetCfgWork(clerk._work, Math.Max(1, clerk.game._work.GetWorkLevel(clerk._work)))?.skin;
        return [.. pieces, clerk.template, .. marks.Where(App.Current.Figures.Get("clerk")!.HasSkin), .. post is null or "" ? Array.Empty<string>() : [post]];
    }
}
