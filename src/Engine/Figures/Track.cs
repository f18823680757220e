namespace Lamplight.Engine;

/// <summary>One play of an animation on a figure.</summary>
public sealed class Track
{
    readonly FigurePlayer player;
    float time;

    internal Track(FigurePlayer player, int layer, Move move, bool loop) => (this.player, Layer, Move, Loop) = (player, layer, move, loop);

    internal Move Move { get; }
    public string Name => Move.Name;
    /// <summary>Seconds of one pass.</summary>
    public float Length => Move.Length;
    /// <summary>0 is the body, 1 what is laid over it.</summary>
    public int Layer { get; }
    public bool Loop { get; }
    public float Speed = 1;

    /// <summary>Seconds since the beginning of this pass. Setting it lets a finished play run once more from there.</summary>
    public float Time
    {
        get => time;
        set { MoveTo(value); Complete = false; }
    }

    /// <summary>Has come to its end and does not begin again.</summary>
    public bool Complete { get; internal set; }

    /// <summary>A queued play has its turn. One that begins at once has begun before anybody could listen here.</summary>
    public Action? Started;
    /// <summary>At the end of every pass; never when another animation takes the place of this one.</summary>
    public Action? Completed;
    public Action<string>? Event;

    internal void MoveTo(float seconds)
    {
        time = seconds;
        player.HasMoved();
    }
}
