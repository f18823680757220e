using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>One lodger, or two who belong together, in a frame that swings on its nail.</summary>
public sealed class UIPhotoFrame : Element
{
    /// <summary>Degrees in a second, and how far it goes to each side.</summary>
    const float _speed = 5, _left = 7, _right = -7;
    const float High = 320, Nail = 14;

    int _dir = 1;

    public UIPhotoFrame() => Active = false;

    /// <param name="agent1">Null hangs nothing there.</param>
    public void ShowAgent(AgentLodgerData? agent1, AgentLodgerData? agent2 = null)
    {
        (Turn, _dir, Active) = (0, 1, agent1 != null);
        Refill();
        if (agent1 == null) return;
        (Size, Pivot) = (new(agent2 == null ? 300 : 460, High), new(0.5f, Nail / High));
        Add(new Picture(agent2 == null ? "photo/swing-one" : "photo/swing-two").Fill());
        if (agent2 == null) Put(agent1, 150, 176, 170);
        else
        {
            Put(agent1, 128, 180, 150);
            Put(agent2, 332, 180, 150);
        }
    }

    void Put(AgentLodgerData who, float x, float y, float wide) => Add(new Avatar(who.Face) { Touchable = false }.Box(x - wide / 2, y - wide / 2, wide, wide));

    protected override void LateTick()
    {
        if (Motion.Less) { Turn = 0; return; }
        Turn += App.Current.Clock.Delta * _speed * _dir;
        if (_dir > 0 ? Turn > _left : Turn < _right) _dir = -_dir;
    }
}
