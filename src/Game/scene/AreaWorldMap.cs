using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The town seen from above: houses that are still closed look so.</summary>
public sealed class AreaWorldMap() : AreaScene(EnumArea.WorldMap)
{
    static readonly Dictionary<string, EnumArea> houses = new()
    {
        ["statue"] = EnumArea.GodStatue,
        ["station"] = EnumArea.Visit,
        ["camp"] = EnumArea.Station,
        ["photo"] = EnumArea.Photo,
        ["harbour"] = EnumArea.CatBoat,
        ["fair"] = EnumArea.Playground,
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        if (GameManager.SelfSave && GameManager.selfGame.IsTutorialDone(EnumTutorial.Plant)) UIManager.Show(UIType.AdFly, CanvasLayer.Normal);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        UIManager.Hide(UIType.AdFly);
    }

    public override void Refresh()
    {
        base.Refresh();
        foreach (var (house, area) in houses) this[house]?.State = GameManager.game.Apartment.IsAreaUnlocked(area) ? "open" : "locked";
        this["market"]?.State = GameManager.game.IsTutorialDone(EnumTutorial.Can) ? "open" : "locked";
    }
}
