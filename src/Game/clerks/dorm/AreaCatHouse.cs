using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The clerks' house: what they have built stands as far as it is finished, litter lies until somebody sweeps it up.</summary>
public sealed class AreaCatHouse() : AreaScene(EnumArea.CatHouse)
{
    const string Main = "CH001";
    static readonly string[] buildings = ["slide", "tub", "swing", "scarecrow", "toilet"];

    readonly Dictionary<string, Board> sites = [];

    static GameData Game => GameManager.selfGame;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnDormChange, ShowHouse);
        EverySecond(ShowSites);
    }

    public override void Refresh()
    {
        base.Refresh();
        ShowHouse();
    }

    void ShowHouse()
    {
        if (!GameManager.SelfSave) return;
        foreach (var what in buildings) this[what]!.State = Game.DormBuild(what) switch { { bs: 1 } => "site", { lv: > 0 and var level } => $"{level}", _ => "empty" };
        var room = Game._dorms.GetValueOrDefault(Main);
        this["litter"]!.State = room?.shit.Count > 0 ? "full" : "clean";
        this["level-up"]!.State = room != null && ConfigManager.Instance.GetCfgClerkRoom(room.lv + 1) is { } next && Game.AptLv >= next.aptLevel ? "ready" : "none";
        ShowSites();
    }

    /// <summary>Time left over what is being built, and a sign over what can be opened.</summary>
    void ShowSites()
    {
        if (!GameManager.SelfSave) return;
        foreach (var what in buildings)
        {
            bool works = Game.DormBuild(what) is { bs: 1 };
            if (works && !sites.ContainsKey(what)) Add(sites[what] = new Board { new SiteSign() }.At(this[what]!.Position.X, this[what]!.Position.Y + 2.6f));
            if (!sites.TryGetValue(what, out var board)) continue;
            board.Active = works;
            if (works) board.First<SiteSign>()!.Left = (Game.DormBuild(what)!.ems - Game._serverTimestamp) / 1000.0;
        }
    }

    public void OnClick(Fixture what) => UIDormBuild.Show(what.Name);

    public void OnLitterCleanClick()
    {
        if (Game._dorms.GetValueOrDefault(Main) is not { shit.Count: > 0 }) { UIManager.Show(UIType.ClerkRoom, CanvasLayer.Top); return; }
        GameManager.network.DormShitClean(Main, () => AudioManager.PlayAudioEffect(AudioNameEnum.CatShit));
    }

    public void OnLevelUpClick() => UIManager.Show(UIType.ClerkRoom, CanvasLayer.Top);

    sealed class SiteSign : Part
    {
        public double Left { get; set => Show(ref field, value); }

        public override string Says => Left > 0 ? Numbers.Left(Left) : "建好了";
        protected override System.Numerics.Vector2 Natural => new(Ink.Width(Says, Ink.Strong, true) + 48, 64);

        protected override void Paint(SkiaSharp.SKCanvas c)
        {
            Ink.Fill(c, Rect, 32, Left > 0 ? Pal.Cream.Light : Pal.Honey.Base);
            Ink.Rim(c, Rect, 32, Pal.Ink);
            Ink.Text(c, Says, Width / 2, Height / 2, Ink.Strong, Pal.Ink, true, SkiaSharp.SKTextAlign.Center);
        }
    }
}
