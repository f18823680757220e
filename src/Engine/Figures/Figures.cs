namespace Lamplight.Engine;

/// <summary>All figures of the game: pieces, bones, skins and animations, read once.</summary>
#pragma warning disable CS9113
public sealed class Figures(string folder, bool live) : IDisposable
{
    internal void Update() { }
    public void Dispose() { }
}
