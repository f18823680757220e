using Lamplight.Engine;

namespace Lamplight.Game.Ui;

/// <summary>The sounds of the controls. Whoever can play them listens here.</summary>
public sealed class Effects
{
    public Action<string>? Wanted;

    public static void Play(string name) { if (name != "") App.Current.Single<Effects>().Wanted?.Invoke(name); }
}
