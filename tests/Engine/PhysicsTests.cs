using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Tests.Engine;

/// <summary>In units of the view, y down: a ball of 40 falls onto a floor at 1000.</summary>
public sealed class PhysicsTests : EngineTest
{
    readonly Arena arena = new(100) { Gravity = new(0, 2000) };
    readonly Element ball = new Element().At(500, 0), floor = new Element().At(500, 1050);

    public PhysicsTests()
    {
        App.Canvas(CanvasLayer.Normal).Add(arena);
        App.Canvas(CanvasLayer.Normal).Add(ball);
        App.Canvas(CanvasLayer.Normal).Add(floor);
        arena.Add(floor, BodyKind.Standing, Form.Box(1000, 100));
    }

    [Fact]
    public void A_ball_falls_and_comes_to_rest_on_the_floor()
    {
        var body = arena.Add(ball, BodyKind.Moving, Form.Circle(40));
        int touched = 0;
        body.Touched += other => touched += other.Host == floor ? 1 : 0;
        Run(0.5f);
        Assert.InRange(ball.Position.Y, 220, 290);
        Run(4);
        Assert.InRange(ball.Position.Y, 955, 965);
        Assert.True(touched > 0);
        Assert.Equal(body, arena.Cast(new(0, 960), new(1000, 960)));
    }

    [Fact]
    public void A_push_acts_over_one_step_and_a_moved_host_takes_its_body_along()
    {
        var body = arena.Add(ball, BodyKind.Moving, Form.Circle(40));
        body.Weightless = true;
        body.Mass = 2;
        body.Push(new(46000, 0));
        Assert.Equal(460, body.Velocity.X, 1f);
        body.Velocity = Vector2.Zero;
        ball.Position = new(100, 300);
        Run(0.1f);
        Assert.Equal(new Vector2(100, 300), ball.Position);
        ball.DestroyNow();
        Run(0.1f);
        Assert.Single(arena.Bodies);
    }
}
