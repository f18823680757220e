using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Something small that lies in the scene until the player picks it up. It is named after the item.</summary>
public class Drop : Node
{
    /// <summary>In hundredths of a picture's size: the icons are drawn for panels.</summary>
    const float Size = 0.62f;

    readonly List<Sprite> pictures = [];

    /// <summary>Told once of the touch. Whoever cannot have the thing after all calls <see cref="Return"/>.</summary>
    public Action? Picked;

    public bool IsTaken { get; private set; }

    /// <param name="larger">For what is drawn smaller than icons are.</param>
    public Drop(string item, string picture, float larger = 1)
    {
        Name = item;
        Lay(picture, default);
        Scale = new(larger);
        Add(new TapArea { Size = new(1.2f, 1.2f), Centre = new(0, 0.45f), Tapped = Pick });
    }

    /// <summary>One more beside and on the others.</summary>
    protected void Lay(string picture, Vector2 at)
    {
        var sprite = new Sprite(picture) { Scale = new(Size), Position = at, Depth = -pictures.Count * 0.01f, Shadow = at.Y == 0 ? 34 : 0 };
        pictures.Add(sprite);
        Add(sprite);
    }

    protected int Pieces => pictures.Count;

    public void Pick()
    {
        if (IsTaken) return;
        IsTaken = true;
        Picked?.Invoke();
    }

    public void Return() => IsTaken = false;

    /// <summary>Hops up and is gone.</summary>
    public void Leave()
    {
        this.MoveToY(Position.Y + 0.8f, 0.25f, Ease.OutQuad);
        this.ScaleTo(0, 0.25f, Ease.InBack).Then(Destroy);
    }

    /// <summary>Falls from above and jumps a little to the side, as if it had been shaken out.</summary>
    public void Fall(float side)
    {
        var (x, y) = (Position.X, Position.Y);
        Position = new(x - side, y + 2);
        this.MoveToX(x, 0.5f);
        this.MoveToY(y, 0.5f, Ease.OutBounce);
    }
}

/// <summary>The bananas that a facility has earned.</summary>
public sealed class FacilityDrop : Drop
{
    const string Bananas = "icons/M1";

    /// <summary>From these amounts on it is one bunch more.</summary>
    static readonly int[] piles = [300, 800, 1499];
    static readonly Vector2[] places = [default, new(0.34f, 0), new(-0.3f, 0), new(0.06f, 0.36f)];

    readonly FacilityView of;

    public FacilityDrop(FacilityView of) : base(Coins.Bananas, Bananas)
    {
        this.of = of;
        // In front of the facility, and towards the middle of the place; from the wall it has fallen to the floor.
        Position = new(of.Position.X < 0 ? 1 : 0, -0.35f);
        if (of.Parent is AreaScene scene)
        {
            if (of.HangsOnWall) Position.Y = scene.File.floor - 0.4f - of.Position.Y;
            Position.Y = scene.StepOut(of.Position + Position) - of.Position.Y;
        }
        // It lies on its own line of the floor: who stands before that hides it.
        Depth = of.Position.Y + Position.Y - of.Depth - 0.01f;
        Picked = Collect;
    }

    public void Refresh()
    {
        while (Pieces <= piles.Count(pile => of.Data.drop > pile)) Lay(Bananas, places[Pieces]);
    }

    /// <summary>Nothing lies here any more. If it was not the player, it was the clerk who collects.</summary>
    public void Go(bool seen)
    {
        var collector = seen && !IsTaken ? People.All.FirstOrDefault(f => f._data is AgentClerkData { _work: WorkType.collect }) : null;
        if (collector == null) { if (seen) Leave(); else Destroy(); return; }
        this.WorldMoveTo(collector.Position + new Vector2(0, 0.5f), 0.5f, Ease.InQuad).Then(Destroy);
    }

    void Collect()
    {
        var data = of.Data;
        int amount = data.drop;
        var from = WorldPosition;
        AudioManager.PlayCustomAudioEffect("Audio/Ogg0328/banana");
        GameManager.network.BuildPickBanana(data.area, data.pos, () => UIManager.ShowCollected(Coins.Bananas, from, amount), () => { if (data.drop >= amount) Return(); });
    }
}
