namespace Lamplight.Game;

/// <summary>
/// Something of the house that the player can open or raise by a level, as <see cref="UIUnlock"/> offers it. Each feature describes its own:
/// <code>UIUnlock.Show(RoomUpgrades.Build(3));</code>
/// </summary>
/// <param name="Ask">Sends the request; what it is given is to be called when the server has done it.</param>
public sealed record Upgrade(string Title, string Picture, Action<Action> Ask)
{
    /// <summary>Stands there in place of the picture, with its skin.</summary>
    public (string Name, string Skin)? Figure { get; init; }
    /// <summary>What the player gets, a line each.</summary>
    public string Desc { get; init; } = "";
    public int AptLevel { get; init; } = 1;
    /// <summary>Hangs where it can be had, pale while the house is too small. A lock would say that what stands there is closed.</summary>
    public string Sign => GameManager.game.AptLv >= AptLevel ? "signs/arrow-up" : "signs/arrow-up-later";
    /// <summary>Currencies first, then items.</summary>
    public IEnumerable<KeyValuePair<string, int>> Cost { get; init; } = [];
    /// <summary>The word on the button.</summary>
    public string Act { get; init; } = "升级";
    /// <summary>Heard when it is done; false where it has a sound of its own.</summary>
    public bool Fanfare { get; init; } = true;
    /// <summary>Why it can't be done at this moment although all is there; null when nothing stands against it.</summary>
    public Func<string?> Obstacle { get; init; } = () => null;
}
