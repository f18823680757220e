using Lamplight.Engine;
using Lamplight.Rules;
using Step = Lamplight.Game.WeddingData.Step;

namespace Lamplight.Game;

/// <summary>The roof on the great day, and before it while everything is being made ready.</summary>
public sealed class AreaWedding() : AreaScene(EnumArea.Wedding), IRewardCatcher
{
    const string Fountain = "AF3005";
    /// <summary>From the fountain's foot to where the water comes out.</summary>
    const float Spout = 2.7f;
    const float LineEvery = 3.4f, LineStays = 3.2f, Cheers = 8;

    bool spoken, celebrated;

    static WeddingData? Wedding => GameManager.game._curWedding;
    static Step Now => GameManager.game.WeddingState;

    /// <summary>A theme that the player only looks at; "" for the one that he has chosen.</summary>
    public string Preview
    {
        get;
        set
        {
            if (field == value) return;
            Curtain.Open(patient: true);
            field = value;
            Refresh();
        }
    } = "";

    string theme = "";

    public override void Refresh()
    {
        base.Refresh();
        if (Now >= Step.Theme) theme = ConfigManager.Instance.GetCfgWedding(Preview != "" ? Preview : Wedding!.theme)?.theme ?? "";
        RefreshBg(theme);
        Furnish(theme);
        this["master"]!.State = Now == Step.OnGoing ? ConfigManager.Instance.GetCfgWedding(Wedding!.npc)?.npc ?? "none" : "none";
        // When all is over, nothing is taken down before the player's eyes.
        if (Now < Step.Theme) return;
        bool ready = Now is Step.Ready or Step.OnGoing;
        this["boxes"]!.State = Now is Step.Theme or Step.NPC ? "there" : "none";
        foreach (var name in new[] { "desk", "cake", "table" }) this[name]!.State = ready ? "there" : "none";
        if (Now == Step.OnGoing && Wedding!.IsCelebrated) this["desk"]!.State = "shut";
        for (int i = 1; this[$"chair-{i}"] is { } chair; i++) chair.State = theme == "" ? "none" : theme;
    }

    Node? furniture;
    string furnished = "";

    /// <summary>Carpets, lamps and what else belongs to the theme.</summary>
    void Furnish(string theme)
    {
        if (furnished == theme) return;
        furnished = theme;
        furniture?.Destroy();
        Add(furniture = new Node { Name = "furniture" });
        foreach (var piece in ConfigManager.Instance._cfgWeddingSuits.GetValueOrDefault(theme) ?? [])
            furniture.Add(new FacilityView(Area, $"{piece.w},{piece.h}", piece.fc) { Tries = true });
    }

    // ---- the vows ---------------------------------------------------------------------------------

    Ceremony? ceremony;

    /// <summary>The player sees two marry.</summary>
    internal static bool IsWatched => GameRenderManager.Instance.CurrentArea is AreaWedding { ceremony: { Exists: true } };

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        ceremony?.DestroyNow();
    }

    /// <summary>They come up the aisle, and speak as soon as both stand before the arch.</summary>
    protected override void Tick()
    {
        if (Now != Step.OnGoing) { ceremony?.End(); return; }
        // A new login knows nothing of it.
        if (celebrated && !Wedding!.IsCelebrated) GameManager.game.Apartment.CelebrateWedding();
        if (spoken || Wedding!.IsCelebrated || Of(Wedding.lodger1) is not { } one || Of(Wedding.lodger2) is not { } other) return;
        if (ceremony == null && GameManager.SelfSave) App.Current.Canvas(CanvasLayer.Top).Add(ceremony = new Ceremony(File, Cheer));
        if (!one.Arriving || !other.Arriving) return;
        spoken = true;
        (string Speaker, string Words)[] lines =
        [
            ("", "谢谢大家爬了这么多层楼。今天的天台，只装得下好事。"),
            ("", $"{one.Name}，以后的晚饭，都愿意跟{other.Name}一起吃吗？"),
            (one.template, "愿意。早饭也留着。"),
            ("", $"{other.Name}，你呢？"),
            (other.template, "我愿意。灯我来关，门你来锁。"),
            ("", "那就说定了——从今天起，你们是一家人！"),
        ];
        for (int i = 0; i < lines.Length; i++)
        {
            var (speaker, words) = lines[i];
            Call(() => Say(speaker, words), 1 + i * LineEvery);
        }
        Call(Cheer, 1 + lines.Length * LineEvery);

        static AgentLodgerData? Of(string lodger) => GameManager.game.Apartment.LodgerGet(lodger, true) is { state: AgentData.State.WeddingMain, _areaCurrent: EnumArea.Wedding } there ? there : null;
    }

    /// <param name="speaker">One of the two, whose model a new login may have brought since; empty for who marries them.</param>
    void Say(string speaker, string words)
    {
        if (Now != Step.OnGoing || Wedding!.IsCelebrated) return;
        if (speaker != "") UIAgentBubblePool.ShowBubble(GameManager.game.Apartment.LodgerGet(speaker), words, LineStays);
        else if (this["master"] is { Look: Figure master } pulpit) UIAgentBubblePool.ShowBubble(pulpit, master.Mark("qipao") ?? new(0, 2), words, LineStays);
    }

    /// <summary>Their hands meet, the book is shut, and the fountain shoots up. Then the panels come back.</summary>
    void Cheer()
    {
        celebrated = true;
        if (Now != Step.OnGoing || Wedding!.IsCelebrated) { ceremony?.End(); return; }
        GameManager.game.Apartment.CelebrateWedding();
        Call(() => ceremony?.End(), Cheers);
        this["desk"]!.State = "shut";
        AudioManager.PlayAudioEffect(AudioNameEnum.WishFinish);
        foreach (int side in new[] { -1, 1 })
        {
            var cracker = new Figure("cracker") { Flip = side > 0, Depth = -3 }.At(10 + side * 3.4f, -2.2f);
            Add(cracker);
            if (cracker.Player?.Play(0, "daiji", loop: false) is { } bang) Call(cracker.Destroy, bang.Length);
        }
        foreach (var paper in new[] { "confetti-1", "confetti-2", "confetti-3", "confetti-4", "heart", "petal", "petal" })
            Add(new Particles(new Spray("particles/" + paper)
            {
                Rate = 5,
                Duration = 40,
                Box = new(2200, 40),
                Speed = (90, 150),
                Life = (7, 10),
                Direction = (80, 100),
                Sway = 40,
                Spin = (-90, 90),
                Turn = (0, 360)
            })
            { Depth = -30 }.At(10, 9.4f));
        if (furniture?.All<FacilityView>().FirstOrDefault(f => f.Id == Fountain) is not { } fountain) return;
        var jet = new Sprite("moments/jet") { Depth = -0.01f, Scale = new(0.9f, 0), Position = new(0, Spout) };
        fountain.Add(jet);
        jet.ScaleTo(0.9f, 1, 0.7f, Ease.OutBack).Then(() => jet.ScaleTo(1, 0.86f, 0.5f, Ease.InOutQuad).Idle());
    }

    // ---- what it has to say -----------------------------------------------------------------------

    static readonly Dictionary<string, string[]> words = new()
    {
        ["boxes"] = ["轻拿轻放。里面是一整个下午。", "写着「彩带」的那箱，装的是备用彩带。"],
        ["cake"] = ["还不能动。数过了，正好一人一块。", "最上面那层归新人，最下面那层归来得早的。", "谁舔过这里？奶油记得。"],
        ["table"] = ["杯子够，椅子也够，手帕要自己带。", "哭完的请往左，没哭完的也请往左。"],
    };

    public void OnWordsClick(Fixture thing) => UIAgentBubblePool.ShowBubble(thing, new(0, thing.Thing.tap![1]), GameManager.random.Pick(words[thing.Name]), 5);

    // ---- goods ------------------------------------------------------------------------------------

    /// <summary>The dresses that come with a theme. The planner already speaks of the next thing.</summary>
    public bool Catches(RewardReason why) => why == RewardReason.SHOP_BUY
        && ConfigManager.Instance.GetCfgShopGoods(GameManager.network.Handler<SHOP_GOODS_BOUGHT_NUM_Handler>().Data?.goodsId ?? "") is { wedId: not "" };
    public void CatchReward(List<PropData> gifts, string about) => UIManager.ShowHint("婚纱和礼服也送来了", 3);
}

partial class AgentLodgerData
{
    OrderedDictionary<string, string>? dress;

    /// <summary>What he is seen in.</summary>
    public OrderedDictionary<string, string> Outfit => state == State.WeddingMain && ConfigManager.Instance.GetCfgWedding(game._curWedding?.theme ?? "") is { } theme
        ? dress ??= theme.DressOf(LodgerConfig) : clothes;
}

static class WeddingDresses
{
    extension(CfgWedding theme)
    {
        public OrderedDictionary<string, string> DressOf(CfgLodger lodger) => new() { [LodgerLook.WholeDress] = lodger.gender == EnumLodger_Sex.Male ? theme.mClth : theme.fmClth };
    }
}
