using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// In a friend's house the player has a figure of his own: it goes where the ground is touched, and the view goes along.
partial class GameRenderManager
{
    public enum ControlMode { Global, Character }

    /// <summary>A second touch within so many seconds makes the figure run.</summary>
    const double Twice = 0.25;
    const float Walking = 1, Running = 3;

    double walked;

    public ControlMode _controlMode { get; private set; }
    public CharacterController? _characterController { get; private set; }
    public FairyController? _fairyController { get; private set; }

    public void SwitchControlMode(ControlMode mode)
    {
        _controlMode = mode;
        _characterController?.Destroy();
        _fairyController?.Destroy();
        (_characterController, _fairyController) = (null, null);
        if (mode != ControlMode.Character) { UICharacterBubble.Dismiss(); return; }
        ShowArea(EnumArea.Hall, reset: true);
        Add(_characterController = new CharacterController(GameManager.selfGame._visitAgent));
        // Things belong to the host; only people, the fairy and chests can be met.
        App.Current.World.Only(static at => at.Parent is AgentRender or AgentHint or FairyController or ApartmentVisitChest or LeftView, until: _characterController);
        _characterController.ResetPos(EnumArea.Outside);
        Add(_fairyController = new FairyController(GameManager.selfGame._visitFairy, _characterController));
        UIApartment.Dismiss();
        UICharacterBubble.Show(CanvasLayer.Normal);
    }

    /// <summary>Sends the figure where a finger has touched the ground.</summary>
    void Guide()
    {
        // A quick tap may be over within one frame.
        if (App.Current.Input.Touches.FirstOrDefault(t => t is { IsNew: true, OverUi: false, Met: null }) is not { } touch) return;
        double now = App.Current.Clock.Unscaled;
        _characterController?.MoveTo(Camera.ToWorld(touch.Position), now - walked <= Twice ? Running : Walking);
        walked = now;
        CurrentArea?.Admire(touch.Position);
        EventController.Invoke(EnumEvent.OnVisitMove);
    }

    /// <summary>The player's figure goes through a door, the panels of the rooms stay away.</summary>
    public void Visit(EnumArea area, int storeys = 0)
    {
        var from = CurrentAreaType;
        int left = CurrentRoom?.id ?? -1;
        if (area == EnumArea.Floor) ShowStorey(storeys); else ShowArea(area);
        _characterController?.ResetPos(from, left);
    }

    public void Visit(ApartmentRoomData room)
    {
        ShowRoom(room);
        _characterController?.ResetPos(EnumArea.Floor);
    }
}
