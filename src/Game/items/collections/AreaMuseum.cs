using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The hall of the museum: what has been found stands there, the rest is covered.</summary>
public sealed class AreaMuseum() : AreaScene(EnumArea.Museum)
{
    public override void Refresh()
    {
        base.Refresh();
        Uncover();
        GameManager.selfGame._switchData.CheckRecipe(Opens.Exhibit, Uncover);
    }

    public void ShowKind(string kind) => UIMuseum.Show(kind);

    void Uncover()
    {
        if (!Exists) return;
        string[] pieces = [.. ConfigManager.Instance._cfgMuseum.Where(p => p.tid == "").OrderBy(p => p.type).Select(p => p.id)];
        for (int i = 0; i < pieces.Length; i++) this[$"piece-{i}"]?.State = GameManager.selfGame._switchData.IsTargetSwitchUnlocked(pieces[i]) ? "found" : "covered";
    }
}
