using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The market street. Its stalls open one after the other, as the player gets to know their keepers.</summary>
public sealed class AreaSupermarket : AreaScene
{
    const float Rolls = 1.2f;

    static readonly Dictionary<string, (EnumTutorial Lesson, EnumEvent Opens, string Group)> stalls = new()
    {
        ["seed"] = (EnumTutorial.SeedStore, EnumEvent.OnTutorialSeedStoreOpen, "Sseed"),
        ["can"] = (EnumTutorial.Can, EnumEvent.OnTutorialCanStoreOpen, ""),
        ["gift"] = (EnumTutorial.Gift, EnumEvent.OnTutorialGiftStoreOpen, "Sgift"),
    };

    /// <summary>Over the stalls of the shops that can grow.</summary>
    readonly Dictionary<string, Wish> _up = [];
    /// <summary>By a lesson that still runs.</summary>
    readonly HashSet<string> _opened = [];
    readonly Board _bubbleCan = new() { new Wish("icons/M9").Pin(Place.Bottom) };

    public AreaSupermarket() : base(EnumArea.Supermarket)
    {
        foreach (var (name, stall) in stalls)
        {
            if (stall.Group == "") continue;
            _up[name] = new Wish("signs/arrow-up", () => OnLevelupClick(stall.Group)) { Name = name + "-up" };
            Hang(new Board { _up[name].Pin(Place.Bottom) }, name, new(2.3f, 4.4f));
        }
        Hang(_bubbleCan, "can", new(0, 3.6f));
        _bubbleCan.Active = false;
        Add(new PostalNpcSkelCtrl(this["carrier"]!));
        // The wind goes through it.
        this["tree"]!.Look!.Sway(0.8f, 2.4f);
        Hang(new Board { new Plaque("快递柜") { Scale = new(0.6f) }.Pin(Place.Bottom) }, "express", new(0, 2.3f));
    }

    void Hang(Board board, string stall, Vector2 over)
    {
        board.SetLayer(RenderLayer.NightVisible);
        board.Position = this[stall]!.Position + over;
        board.Depth = -30;
        Add(board);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<string>(EnumEvent.OnSwitchUnlock, OnSwitchUnlock);
        foreach (var (name, stall) in stalls) this.Listen(stall.Opens, () => OpenStall(name));
        this.Listen(EnumEvent.OnTutorialCanBubbleShow, () => _bubbleCan.Active = true);
        this.Listen(EnumEvent.OnTutorialCanBubbleHide, () => _bubbleCan.Active = false);
    }

    public override void Refresh()
    {
        base.Refresh();
        foreach (var name in stalls.Keys) SetOpen(name, IsOpenStall(name));
        foreach (var (name, mark) in _up)
        {
            var level = ConfigManager.Instance.GetCfgShowGroupCurrent(stalls[name].Group);
            mark.Active = GameManager.SelfSave && IsOpenStall(name) && level is { nextId: not "" };
            // Pale while the house is too small. A lock would say that the shop is shut.
            mark.Alpha = GameManager.game.AptLv >= level?.needAptLv ? 1 : 0.6f;
        }
    }

    /// <summary>The gift stall stays closed until its lesson opens it.</summary>
    bool IsOpenStall(string name) => _opened.Contains(name) ||
        stalls[name].Lesson is var lesson && (GameManager.game.IsTutorialDone(lesson) || lesson != EnumTutorial.Gift && UIManager.IsTutorial(lesson));

    void SetOpen(string name, bool open)
    {
        this[name + "-shutter"]!.Active = !open;
        this[name + "-keeper"]!.Active = open;
    }

    /// <summary>The shutter goes up for the first time, unless the lesson has found the stall open.</summary>
    void OpenStall(string name)
    {
        Sparkle(name);
        var shutter = this[name + "-shutter"]!;
        if (!_opened.Add(name) || !shutter.Active) return;
        this[name + "-keeper"]!.Active = true;
        shutter.ScaleToY(0.05f, Rolls);
        shutter.MoveBy(0, 3.1f, Rolls).Then(() => shutter.Active = false);
    }

    /// <summary>A shop has grown.</summary>
    void OnSwitchUnlock(string id)
    {
        foreach (var (name, stall) in stalls)
            if (ConfigManager.Instance.GetCfgShop(id) is { group: not "" } shop && shop.group == stall.Group) Sparkle(name);
    }

    void OnStallClick(Fixture counter)
    {
        var stall = counter.Name.Split('-')[0];
        if (!IsOpenStall(stall)) UIManager.ShowHint(Shopkeepers.Closed(stalls[stall].Lesson));
        else UIManager.Show(Enum.Parse<UIType>(counter.Thing.panel), CanvasLayer.Top);
    }

    // ---- the night shop ---------------------------------------------------------------------------

    static bool IsOwlThere => AgentNPCData.Find(GameManager.game, AgentNPCData.DRUG_SALER)?._areaCurrent == EnumArea.Supermarket;

    /// <summary>By day its owner sleeps among his wares.</summary>
    protected override void Tick() => this["night"]!.State = IsOwlThere ? "open" : "closed";

    void OnNightClick(Fixture stall)
    {
        if (IsOwlThere) AgentNPCData.ShowGroceries(AgentNPCData.DRUG_SALER);
        else UIAgentBubblePool.ShowBubble(stall, new(-0.4f, 1.7f), "呼……天黑了再来……", 4);
    }

    static void OnLevelupClick(string group) { if (ShopUpgrades.Grow(group) is { } upgrade) UIUnlock.Show(upgrade); }
}
