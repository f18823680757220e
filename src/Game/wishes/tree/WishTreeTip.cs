using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>On the roof it shows the way to the wishing tree while that is out of sight.</summary>
sealed class WishTreeTip : Element
{
    /// <summary>Where the tree comes into sight, and where it stands, in units of the scene.</summary>
    const float Seen = 8, Tree = 17.5f;

    readonly Round way = new("signs/wish-tree", () => GameRenderManager.Instance.ResetCamera(Tree)) { Name = "to-tree", Word = "心愿树", Floats = true };

    public WishTreeTip() => Add(way);

    protected override void OnActivated() => Tick();

    protected override void Tick() =>
        way.Active = GameRenderManager.Instance.CurrentAreaType == EnumArea.Roof && App.Current.World.Camera.Position.X < Seen && GameManager.game.IsWishTreeOpen;
}
