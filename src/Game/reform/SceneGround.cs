using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>Lies over the scene and takes its touches, so that nothing there is opened while it is being furnished.</summary>
sealed class SceneGround : Element
{
    // All of a wide window, too.
    public SceneGround() => TakesTouch = true;

    public Action<Touch> Down = _ => { }, Clicked = _ => { }, DragBegan = _ => { }, Dragged = _ => { }, DragEnded = _ => { };
    /// <summary>The finger that carries a piece.</summary>
    public Touch? Carries;

    protected override void OnTouchDown(Touch touch) => Down(touch);
    protected override void OnTouchClick(Touch touch) => Clicked(touch);
    protected override void OnTouchDragBegin(Touch touch) => DragBegan(touch);
    protected override void OnTouchDragMove(Touch touch) => Dragged(touch);
    protected override void OnTouchDragEnd(Touch touch) => DragEnded(touch);
}
