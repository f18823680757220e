using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Whoever is in the house uninvited: his face on the main panel leads to him, wherever he is. When he is in this place but out of the view,
/// another one beside the ways on the left says that he is there; on the right that of the panel does.
/// </summary>
public sealed class EnemyHints : Element
{
    const float Side = 104, Edge = 152;
    /// <summary>Above and below these lines the view belongs to others.</summary>
    const float Highest = 900, Lowest = 1130;
    /// <summary>Seconds without a panel: somebody may still be thanking the player.</summary>
    const int Quiet = 5;

    readonly List<Face> icons = [], markers = [];
    int quiet;

    public EnemyHints() => TakesTouch = false;

    protected override void OnActivated()
    {
        this.Listen(ShowEnemyHint, EnumEvent.OnMischiefChange, EnumEvent.OnAreaChange);
        ShowEnemyHint();
        EverySecond(Explain);
    }

    /// <summary>Who comes for the first time is explained, as soon as the player has time for it.</summary>
    void Explain()
    {
        if (!GameManager.SelfSave || UIManager.IsBusy || UIManager.GetActiveUINum(CanvasLayer.Network) > 0) { quiet = 0; return; }
        if (++quiet < Quiet) return;
        if (icons.Find(face => App.Current.Settings.Get(Known(face.Who), 0) == 0) is not { Who: var who }) return;
        App.Current.Settings.Set(Known(who), 1);
        UIDialog.Show([new(AgentType.NPC, CfgNPC.Kitten, $"{who.Name}溜进来了，{who.Harm}。点右边的头像找过去，再多点几下，就会走，还留点东西。")]);
    }

    static string Known(AgentMischiefData who) => GameSaveLoad.Own("Met" + who.template);

    void ShowEnemyHint()
    {
        var here = GameManager.game.Apartment._mischief.Where(m => m.IsHere).ToList();
        Match(icons, here);
        Match(markers, here.FindAll(m => m._areaCurrent == GameRenderManager.Instance.CurrentAreaType));
        for (int i = 0; i < icons.Count; i++) icons[i].Box(0, i * (Side + 20), Side, Side);
        RefreshEnemyHint();
    }

    void Match(List<Face> faces, List<AgentMischiefData> wanted)
    {
        foreach (var gone in faces.Where(f => !wanted.Contains(f.Who)).ToList())
        {
            faces.Remove(gone);
            gone.Destroy();
        }
        foreach (var who in wanted)
        {
            if (faces.Exists(f => f.Who == who)) continue;
            var face = new Face(who);
            faces.Add(face);
            Add(face);
            Motion.PopIn(face, 0.3f, 0.5f);
        }
    }

    protected override void LateTick() => RefreshEnemyHint();

    void RefreshEnemyHint()
    {
        foreach (var marker in markers)
        {
            float x = People.Find(marker.Who) is { } figure ? App.Current.World.Camera.ToScreen(figure.Position).X : Engine.View.Width / 2;
            marker.Active = x < Engine.View.Seen.Left;
            if (!marker.Active) continue;
            var corner = ScreenRect;
            float y = Math.Clamp(App.Current.World.Camera.ToScreen(People.Find(marker.Who)!.Position).Y - 200, Highest, Lowest);
            marker.Box(Engine.View.Seen.Left + Edge - corner.Left, y - corner.Top, Side, Side);
        }
    }

    sealed class Face : Element
    {
        public AgentMischiefData Who { get; }

        public Face(AgentMischiefData who)
        {
            Who = who;
            Name = who.template;
            var look = who.NewLook()!;
            Add(new Avatar(new Ui.Face(look.Figure, look.Skins("")), Pal.Coral) { Tapped = () => Seek(who), Badge = "!", Tip = (who.Name, "点一下，去找他") }.Fill());
        }
    }

    /// <summary>Shows him to the player. If he goes out by the door at that very moment, the view goes after him.</summary>
    internal static void Seek(AgentMischiefData who)
    {
        var (scene, area) = (GameRenderManager.Instance, who._areaCurrent);
        scene.ShowArea(area);
        if (GameManager.map.GetMap(area, who) is { } map) scene.GoAlong(who, map.GetPositionByMapTile(who._positionCurrent).X);
        GameManager.Instance.Call(() => People.Find(who)?.ShowSelect(2, arrow: true), 0.1f);
        Follow(who, area, App.Current.Clock.Now + Watched);
    }

    const float Watched = 2;

    static void Follow(AgentMischiefData who, EnumArea area, double until) => GameManager.Instance.Call(() =>
    {
        if (!who.IsHere || GameRenderManager.Instance.CurrentAreaType != area) return;
        if (who._areaCurrent != area) Seek(who);
        else if (App.Current.Clock.Now < until) Follow(who, area, until);
    }, 0.2f);
}
