using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A game inside the console: it has the console's screen, keys and steps.</summary>
public abstract class SwitchGame : Element
{
    protected SwitchGame() => this.Fill();

    public int Score { get; protected set; }
    /// <summary>What that is worth beside the other games.</summary>
    public virtual int Points => Score;
    /// <summary>It has come to its end by itself.</summary>
    public bool IsOver { get; protected set; }

    public abstract void Step();
    public virtual void Left(bool down) { }
    public virtual void Right(bool down) { }
    public virtual void Up() { }
    public virtual void Down() { }
}
