using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>
/// Notes how far players get, above all in their first lessons. Nothing of it leaves this computer: it stands in the log,
/// where it helps to understand a report.
/// </summary>
public static partial class DataTrackManager
{
    public static void Emit(string eventType, string param)
    {
        Log.Info($"{eventType} : {param}");
        if (GameManager._cheatMode && GameManager.Instance.IsPlaying) UIManager.ShowHint($"{eventType} : {param}", 3);
    }
}
