using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A chest in a friend's house. Whoever stands beside it can try to open it, once.</summary>
public sealed class ApartmentVisitChest : Sprite
{
    readonly Square at;
    readonly Vector2 ground;
    readonly Board bubble;
    /// <summary>The player has been sent here to open it.</summary>
    bool called;

    public ApartmentVisitChest(Square at) : base("areas/visit-chest")
    {
        this.at = at;
        Name = "chest";
        ground = GameManager.map.GetMap(EnumArea.Hall)!.GetPositionByMapTile(at);
        // Its picture leaves some room below.
        Position = ground - new Vector2(0, 0.1f);
        Depth = Position.Y;
        Add(bubble = new Board { new Wish("signs/gift-box", () => UIOpenChestGame.Show(at)) { Name = "open" }.Around(Place.Bottom) }.Covering(60, 110).At(0, 1.5f));
        bubble.Active = false;
        Add(new TapArea { Size = new(1.8f, 1.4f), Centre = new(0, 0.7f), ComesFirst = true, Once = true, Tapped = OnTap });
    }

    /// <summary>Opens it, if need be after a walk.</summary>
    void OnTap()
    {
        called = !bubble.Active;
        if (called) GameRenderManager.Instance._characterController?.MoveTo(ground, 1);
        else UIOpenChestGame.Show(at);
    }

    protected override void LateTick()
    {
        if (!GameManager.game._visitChest.ContainsKey(at)) { Destroy(); return; }
        var traveller = GameRenderManager.Instance._characterController;
        bool near = traveller?.IsNear(ground) == true;
        if (called && traveller?.IsWalking != true)
        {
            called = false;
            if (near) UIOpenChestGame.Show(at);
        }
        if (near == bubble.Active) return;
        bubble.Active = near;
        if (near) Motion.PopIn((Element)bubble.Children[0], 0.25f, 0.6f);
    }
}
