using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Notes how far players get, above all in their first lessons. Nothing of it leaves this computer: it stands in the log,
/// where it helps to understand a report.
/// </summary>
public static class DataTrackManager
{
    public static void Emit(string eventType, string param)
    {
        Log.Info($"{eventType} : {param}");
        if (GameManager._cheatMode && GameManager.Instance.IsPlaying) UIManager.ShowHint($"{eventType} : {param}", 3);
    }

    /// <summary>A lesson begins or is done.</summary>
    public static void EmitTuto(int tutorial, bool finish)
    {
        if (ConfigManager.Instance.GetCfgTutorial(tutorial, 1) is not { } first) return;
        var step = $"{first.group}_{first.index - 1}";
        if (!finish)
        {
            if (first.index == 1) Emit("Game_Guide_start", $"{first.group}");
            Emit("Game_Guide_Step_1", step);
            return;
        }
        Emit("Game_Guide_Step_2", step);
        bool more = ConfigManager.Instance._cfgTutorials.Exists(t => t.group == first.group && t.tutorial != tutorial && !GameManager.selfGame.IsTutorialDone(t.tutorial));
        if (!more) Emit("Game_Guide_finish", $"{first.group}");
    }
}
