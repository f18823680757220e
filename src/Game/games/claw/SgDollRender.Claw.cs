using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Game;

partial class SgDollRender
{
    const float Rail = 240, Twice = 0.4f;
    double _worked = double.NegativeInfinity;

    readonly Element _behind = new Element().Fill(), _dolls = new Element().Fill();
    readonly Element _carriage = new Element().At(420, _borderV.X), _left = new(), _right = new();
    readonly Picture _trolley = new Picture("games/claw/trolley").Around(Place.Centre);
    readonly Picture _cable = new("games/claw/cable") { Fit = Fit.Stretch };
    /// <summary>What has been won slides down the pipe.</summary>
    readonly Element _prize = new() { Scale = new(0.74f) };

    public SgDollRender(bool loose)
    {
        this.loose = loose;
        this.Fill();
        _left.Add(new Picture("games/claw/finger").At(-74, -26));
        _right.Add(new Element { Scale = new(-1, 1) }.With(new Picture("games/claw/finger").At(-74, -26)));
        _carriage.Add(new Picture("games/claw/carriage").At(-105, -85));
        foreach (var part in new Element[]
        {
            new Picture("games/claw/back").Fill(), new Picture("games/claw/pipe").At(875, 750), _prize, _behind, new Picture("games/claw/funnel").At(820, 590), _dolls,
            _cable, _trolley, _left, _right, _carriage, new Picture("games/claw/front").Fill(),
        }) Add(part);

        foreach (var wall in new[] { Form.Box(1600, 400, new(540, Floor + 200)), Form.Box(400, 3000, new(Wall - 200, 540)), Form.Box(400, 3000, new(1080 - Wall + 200, 540)) })
            Arena.Add(_behind, BodyKind.Standing, wall);
        _control = Arena.Add(_carriage, BodyKind.Led, Form.Box(186, 84, new(0, 0)));
        _zhuaL = Finger(_left, 1);
        _zhuaR = Finger(_right, -1);
        (_left.Position, _left.Turn) = (Pin(_carriage.Position, -1), Apart);
        (_right.Position, _right.Turn) = (Pin(_carriage.Position, 1), -Apart);
        Reload();
    }

    /// <summary>Four pieces along the picture, from the pin to the tip.</summary>
    PhysicalBody Finger(Element host, int side)
    {
        Vector2[] outer = [new(58, 18), new(25, 82), new(10, 148), new(28, 205), new(84, 240)], inner = [new(92, 36), new(54, 92), new(42, 146), new(56, 185), new(92, 214)];
        var body = Arena.Add(host, BodyKind.Led, [.. Enumerable.Range(0, 4)
            .Select(i => Form.Polygon([.. new[] { outer[i], inner[i], inner[i + 1], outer[i + 1] }.Select(p => (p - new Vector2(74, 26)) * new Vector2(side, 1))]))]);
        body.Friction = 0.6f;
        return body;
    }

    static Vector2 Pin(Vector2 carriage, int side) => carriage + pin * new Vector2(side, 1);

    // ---- steering ---------------------------------------------------------------------------------

    /// <summary>-1, 0 or 1: what a touch at a side of the screen asks for, or else the keys.</summary>
    int GetAction(bool horizontal)
    {
        if (!_rocker && App.Current.Input.Touches.FirstOrDefault(t => t.Pressed is SGDollManager) is { } touch)
        {
            float at = horizontal ? touch.Position.X / View.Width : touch.Position.Y / View.Height;
            if (at is < 1 / 3f or > 2 / 3f) return at < 0.5f ? -1 : 1;
        }
        return horizontal ? GameKeys.Across : GameKeys.Down;
    }

    /// <summary>A touched doll works the claw.</summary>
    public void Touch(Touch touch)
    {
        if (_rocker || !Matrix3x2.Invert(ToScreen, out var back)) return;
        var at = Vector2.Transform(touch.Position, back);
        _zhuaClick |= Dolls.Any(d => Vector2.Distance(d.Position, at) < SgDollItem.High);
    }

    /// <summary>How quickly the carriage shall go in this step; 1 is its ordinary speed, y down.</summary>
    public void DoMove(float x, float y) => asked = new(x, y);

    /// <summary>Closes the claw, or opens it.</summary>
    public void DoZhua()
    {
        _zhuaClick = false;
        // Whoever taps everything twice would never hold anything.
        if (App.Current.Clock.Now - _worked < Twice) return;
        _worked = App.Current.Clock.Now;
        _catched = !_catched;
        turning = _catched ? _zhuaValue / CloseTime : -closed / OpenTime;
        AudioManager.PlayAudioEffect(AudioNameEnum.Game_Fly_Hit);
    }

    // ---- a step -----------------------------------------------------------------------------------

    public void Step()
    {
        int x = GetAction(true), y = GetAction(false);
        if (x != 0 || y != 0) asked = new(x, y);
        if (_zhuaClick) DoZhua();
        LeadClaw();
        Swallow(_balls);
        Swallow(_others);
    }

    void LeadClaw()
    {
        const float step = SGGame.StepTime;
        var at = _carriage.Position;
        var speed = _control.Velocity;
        var more = asked * Speed * Unit - speed;
        if (loose && asked == default) speed *= 1 - Glides * step;
        else speed += more.Length() > Follows * step ? Vector2.Normalize(more) * Follows * step : more;
        asked = default;
        if (speed.Y > 0 && IsHeld(at)) speed.Y = 0;
        var next = Vector2.Clamp(at + speed * step, new(_borderH.X, _borderV.X), new(_borderH.Y, _borderV.Y));
        _control.Velocity = (next - at) / step;
        closed = Math.Clamp(closed + turning * step, 0, _zhuaValue);
        Swing(_zhuaL, Pin(next, -1), Apart - closed);
        Swing(_zhuaR, Pin(next, 1), closed - Apart);
    }

    /// <summary>Only by its speed does a finger take anything along.</summary>
    static void Swing(PhysicalBody finger, Vector2 to, float turn)
    {
        finger.Velocity = (to - finger.Host.Position) / SGGame.StepTime;
        finger.Spin = (turn - finger.Host.Turn) / SGGame.StepTime;
    }

    /// <summary>The carriage has come down on a doll.</summary>
    bool IsHeld(Vector2 at)
    {
        var dolls = _dolls.Children;
        for (int i = 0; i < dolls.Count; i++)
            if (dolls[i] is { Active: true, Position: var doll } && Math.Abs(doll.X - at.X) < 95 && doll.Y - at.Y is > 0 and < SgDollItem.High + 48) return true;
        return false;
    }

    /// <summary>What falls past the funnel's edge is won. From above a doll falls behind it; from the floor it is lifted up before it.</summary>
    void Swallow(List<SgDollItem> dolls)
    {
        for (int i = 0; i < dolls.Count; i++)
        {
            var doll = dolls[i];
            if (!doll.Active) continue;
            bool above = doll.Parent == _behind;
            if (!above && doll.Position.Y < Mouth.Y - Hangs) _behind.Add(doll);
            if (!above || doll.Position.Y < Mouth.Y + Swallows) continue;
            _dolls.Add(doll);
            if (Math.Abs(doll.Position.X - Mouth.X) < MouthHalf) { Collect(doll); return; }
        }
    }

    protected override void LateTick()
    {
        var at = _carriage.Position;
        _trolley.Position = new(at.X, Rail);
        _cable.Position = new(at.X - 8, Rail + 20);
        _cable.Size = new(16, at.Y - 80 - Rail - 20);
    }

    void ShowPrize(SgDollItem doll)
    {
        _prize.Refill(doll.Sprite());
        (_prize.Position, _prize.Turn) = (new(Mouth.X + 25, 740), doll.Turn);
        _prize.MoveToY(Floor + 120, 0.7f, Ease.InQuad);
    }
}
