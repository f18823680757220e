namespace Lamplight.Rules;

/// <summary>A flick in a match of football: who of the team, from 1, and how far.</summary>
public sealed class FootballFlick
{
    public int player, x, y;
    /// <summary>Seconds of the match that are left; told by the server.</summary>
    public int left;
    /// <summary>Seconds of the turn. Without a player nobody has flicked: somebody who comes back hears how late it is.</summary>
    public int turn;
}
