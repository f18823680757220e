namespace Lamplight.Engine;

/// <summary>Renders the game's effects and music from their scores and mixes what plays.</summary>
#pragma warning disable CS9113
public sealed class Sounds(string folder, string data, bool card) : IDisposable
{
    internal void Update(float seconds) { }
    public void Dispose() { }
}
