using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Floats beside the player in a friend's house, says something now and then, and leads on when it is touched.</summary>
public sealed class FairyController : Node
{
    const float First = 10, Follows = 1.2f;
    static readonly Vector2 beside = new(-1.15f, 1.9f), above = new(0, 1.6f);

    readonly CfgVisitFairy row;
    readonly CharacterController _target;
    readonly Figure body;

    public FairyController(string id, CharacterController target)
    {
        var tables = ConfigManager.Instance;
        row = tables.GetCfgVisitFairy(id) ?? tables._cfgVisitFairy[0];
        _target = target;
        Name = "fairy";
        var look = Portrait.Of(AgentType.Fairy, row.id)!;
        Add(body = new Figure(look.Figure, look.Skins) { Shadow = 0, Scale = new(0.6f) });
        body.Player?.Play(0, row.idle);
        // It hangs before everybody, and shines.
        Depth = -20;
        SetLayer(RenderLayer.NightVisible);
        Add(new TapArea { Size = new(1.4f, 1.6f), Centre = new(0, 0.7f), Tapped = OnClick });
        Call(Speak, First);
    }

    protected override void OnActivated()
    {
        this.Listen(EnumEvent.OnAreaChange, Catch);
        Catch();
    }

    /// <summary>It has gone through the door together with the player.</summary>
    void Catch() => GameManager.Instance.Call(() => Position = Goal, 0);

    Vector2 Goal => _target.Position + beside;

    protected override void LateTick()
    {
        Position += (Goal - Position) * Math.Min(1, Follows * App.Current.Clock.Delta);
        if (MathF.Abs(_target.Position.X - Position.X) > 0.3f) body.Flip = _target.Position.X > Position.X;
    }

    void OnClick()
    {
        AudioManager.PlaySmall("click");
        body.Player?.Play(0, "dianji", false);
        body.Player?.Queue(0, row.idle);
        UIVisitGuest.Show();
    }

    void Speak()
    {
        var random = GameManager.random;
        Call(Speak, row.talkInterval is [var least, var most, ..] ? random.Next(least, most) : random.Next(5, 10));
        if (row.talkMap.Count == 0 || UIManager.IsBusy || UIAgentBubblePool.IsInterrupting(this)) return;
        if (ConfigManager.Instance.GetBubbleText(random.Pick(row.talkMap)) is [var words, ..]) UIAgentBubblePool.ShowBubble(this, above, words, row.talkTime);
    }
}
