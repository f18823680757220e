using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The places of the house and of the town; a touch goes there.</summary>
public sealed partial class UIMap : UIBaseFullRect
{
    public override void Open(params object[] args)
    {
        base.Open(args);
        Refresh();
    }

    public override void Refresh()
    {
        var here = GameRenderManager.Instance.CurrentAreaType;
        foreach (var scene in All<AreaScene>()) scene.Refresh();
        foreach (var place in _places) place.Show(IsLocked(place.Area), place.Area == here || place.Area == EnumArea.Roof && here == EnumArea.Wedding);
    }

    static bool IsLocked(EnumArea area) => area switch
    {
        EnumArea.Hall or EnumArea.Floor or EnumArea.WorldMap => false,
        EnumArea.Supermarket => !GameManager.game.IsTutorialDone(EnumTutorial.SeedStore),
        EnumArea.GodStatue => !GameManager.game._switchData.IsTargetSwitchUnlocked("M0014"),
        _ => !GameManager.game.Apartment.IsAreaUnlocked(area),
    };

    void GoTo(EnumArea area)
    {
        if (GameRenderManager.Instance.CurrentAreaType == area) { Close(); return; }
        if (IsLocked(area)) { ShowUnlock(area); return; }
        Close();
        AreaScene.Go(area);
    }

    static void ShowUnlock(EnumArea area)
    {
        var id = area == EnumArea.GodStatue ? "M0014" : ConfigManager.Instance.GetCfgAreaID(area);
        if (ConfigManager.Instance._cfgApartmentLevel.Find(level => level.unlock.Contains(id)) is { } level && GameManager.game.AptLv < level.lv) UIManager.ShowHint($"需要公寓等级达到{level.lv}");
        else Unlocks.Ask(area);
    }

    void OnTownClick() => GoTo(EnumArea.WorldMap);
}
