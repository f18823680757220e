using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody as the player sees him. It follows its agent and never changes him.</summary>
public sealed class AgentRender : Node
{
    /// <summary>Slower than that he stands.</summary>
    const float Still = 0.12f;
    /// <summary>Who uses something sits before it, but behind whatever stands before that.</summary>
    const float BeforeThings = 0.1f;
    const float Settle = 2.2f;
    /// <summary>Seconds between seeing somebody and touching him.</summary>
    const float Reaction = 0.4f;
    /// <summary>Who lies in bed can be touched from head to toe.</summary>
    static readonly (Vector2 Size, Vector2 Centre) lying = (new(2.8f, 1.6f), new(0.6f, 1));

    readonly Look look;
    Gait gait;
    readonly Figure body;
    readonly TapArea touch;
    string animation = "", over = "";
    bool walks;
    /// <summary>What the player has seen him do here.</summary>
    CfgAction? seen;
    LiftBoard? board;
    SelectRing? ring;
    Vector2 offset;

    public AgentData _data { get; }
    /// <summary>Told when he has left the place.</summary>
    public Action? Gone;
    /// <summary>Told whenever a foot comes down.</summary>
    public Action<AgentRender>? Steps;
    /// <summary>The animation that shows what he does.</summary>
    internal string Doing => animation;

    internal AgentRender(AgentData agent, Look look, Spot place, MapData map)
    {
        (_data, this.look, gait) = (agent, look, new Gait(agent, place, map));
        Name = look.Figure;
        Show(look.Animation(false), out body);
        body.Flip = agent._flip < 0 || agent._flip == 0 && agent.templateID % 2 == 0;
        offset = new(agent.OffsetX, agent.OffsetY);
        Add(body);
        if (look.Shines) body.Layer = RenderLayer.NightVisible;
        Add(touch = new TapArea { Tapped = () => AgentTaps.Tap(this) });
        Add(new AgentHint(this));
        if (agent is AgentLodgerData lodger)
        {
            Add(new Belongings(this));
            Add(new InHands(this, lodger));
            if (lodger.LodgerConfig.effects.FirstOrDefault() is { Key: not null } around) Add(new Hovers(this, around.Key, around.Value));
        }
        if (agent is AgentClerkData) Add(new Snack(this));
        bool open = AreaScene.Read(place.Area)?.roof == false;
        if (open) Add(new Tracks(this));
        if (agent is AgentLodgerData or AgentClerkData && open) Add(new Umbrella(this));
        if (agent is AgentMischiefData intruder) Add(new Hunt(intruder));
        if (agent.template == WeddingData.WEDDING_NPC_RING) Add(new RingStand(this));
        Stand();
    }

    void Show(string wanted, out Figure figure)
    {
        figure = new Figure(look.Figure, look.Skins(wanted));
        animation = wanted;
        figure.Player?.Event += name => { if (name == "step") Steps?.Invoke(this); };
        if (figure.Player?.Play(0, wanted, !look.IsOnce(wanted)) is { Loop: true } play) play.Time = GameManager.random.NextSingle() * play.Length;
    }

    /// <summary>Where he is seen: at a large thing that is a few steps beside his own place.</summary>
    public Vector2 Feet => Position + offset;
    /// <summary>A mark of the figure as a point around this node.</summary>
    public Vector2 PointOf(string mark) => body.Position + (body.Mark(mark) ?? new(0, look.Size.Y));
    /// <summary>Above his head, in the world.</summary>
    public Vector2 TopViewPosition => Position + PointOf("qipao");
    /// <summary>The player deals with him alone: nobody stands before him.</summary>
    internal bool IsForemost;
    const float Foremost = -20;
    /// <summary>What he says hangs over him.</summary>
    internal Node? Words;
    public bool LooksRight => body.Flip;
    /// <summary>An animation in place of what he does.</summary>
    internal string Gesture = "";
    internal bool Walks => walks;
    /// <summary>Whoever is stopped on his way to a seat or a bed stands.</summary>
    bool IsThere => !walks && _data.Arriving;
    internal bool Sits => IsThere && !Lies && (_data.Furniture is { action: 2 } || _data.OffsetY > 0);
    internal bool Lies => IsThere && _data.Furniture is { action: 1 };
    internal bool Eats => !walks && animation is "jichu/chi" or "jichu/chizhan" or "jichu/he" or "jichu/hezhan";
    /// <summary>In bed, or on a seat.</summary>
    internal bool IsAtRest => Sits || Lies;
    public bool IsSpeaking => Words is { Exists: true };

    /// <summary>Something stands before him.</summary>
    internal bool IsHidden => App.Current.World is var world && world.TapAt(world.Camera.ToScreen(Position + touch.Centre), nearest: true) != touch;

    /// <summary>Something is held over him, from his feet to over his head, and a little beside him.</summary>
    internal bool IsUnder(Vector2 at)
    {
        const float beside = 90;
        var camera = App.Current.World.Camera;
        Vector2 feet = camera.ToScreen(Feet), head = camera.ToScreen(TopViewPosition);
        return MathF.Abs(at.X - feet.X) < (feet.Y - head.Y) * 0.35f + beside && at.Y > head.Y - beside && at.Y < feet.Y + beside;
    }

    public bool IsInSight => App.Current.World.Camera.ToScreen(Feet).X is var x && x > View.Seen.Left && x < View.Seen.Right;

    /// <summary>The ring on the ground round the one whom the player deals with. Without an end it stays until it is hidden.</summary>
    /// <param name="arrow">Points at him, too: the player has looked for him.</param>
    public void ShowSelect(float seconds = -1, bool arrow = false)
    {
        HideSelect();
        // Under his bed it would belong to nobody.
        if (!Lies) Add(ring = new SelectRing { Position = offset });
        if (arrow) Add(new SelectArrow(this));
        if (seconds > 0) Call(HideSelect, seconds);
    }

    public void HideSelect()
    {
        // Whom the player has looked for, and touches then, keeps his ring.
        App.Current.Clock.Cancel(this, HideSelect);
        ring?.DestroyNow();
        ring = null;
        First<SelectArrow>()?.DestroyNow();
    }

    /// <summary>It goes with him, also to a large thing that he uses beside his own place.</summary>
    internal void Take(Node thing) => body.Add(thing);

    /// <summary>Somebody has hit him.</summary>
    public void Flinch()
    {
        First<SelectArrow>()?.DestroyNow();
        body.FinishTweens();
        (body.Colour, body.Scale) = (SkiaSharp.SKColors.White, new(1));
        body.ColourTo(new(255, 0, 0, 217), 0.2f, Ease.Linear).Loop(2, LoopKind.BackAndForth);
        body.PunchScale(0.08f, 0.2f);
    }

    internal void FadeIn()
    {
        body.Colour = body.Colour.WithAlpha(0);
        body.FadeTo(1, 0.25f);
    }

    /// <summary>After a broken line he is shown by a new figure, and nobody shall see it.</summary>
    internal void StandFor(AgentRender before)
    {
        (gait, offset, walks, body.Flip) = (before.gait, before.offset, before.walks, before.body.Flip);
        gait.Agent = _data;
        if (before.body.Player?.Current(0) is { } shown && body.Player?.Play(0, animation = before.animation, shown.Loop) is { } play) play.Time = shown.Time;
        Stand();
    }

    protected override void LateTick()
    {
        float seconds = App.Current.Clock.Delta;
        gait.Update(seconds);
        if (_data.dead || _data.game != GameManager.game || gait.HasLeft) { Leave(); return; }
        bool lifted = gait.IsOnLift;
        float speed = gait.Speed.Length();
        walks = !lifted && speed > (walks ? Still : Still * 2);
        if (lifted != board is { Exists: true }) SetBoard(lifted);
        if (walks && MathF.Abs(gait.Speed.X) > speed * 0.3f) body.Flip = gait.Speed.X > 0;
        else if (!walks && _data.Arriving && _data._flip != 0) body.Flip = _data._flip < 0;
        offset = Vectors.Towards(offset, walks || !_data.Arriving ? default : new(_data.OffsetX, _data.OffsetY), Settle * seconds);
        Stand();
        Animate();
        if (walks) seen = null;
        else if (_data is AgentLodgerData { Arriving: true } lodger && lodger.lodgerAction != seen && IsInSight)
        {
            seen = lodger.lodgerAction;
            lodger.Seen();
        }
    }

    void SetBoard(bool lifted)
    {
        board?.Destroy();
        if (lifted) Add(board = new LiftBoard());
    }

    void Stand()
    {
        Position = gait.Position;
        body.Position = offset;
        if (ring != null) ring.Position = offset;
        bool lies = Lies;
        (touch.Size, touch.Centre) = lies ? (lying.Size, offset + lying.Centre * new Vector2(body.Flip ? -1 : 1, 1)) : (look.Size, offset + new Vector2(0, look.Size.Y / 2));
        touch.Size += new Vector2(2 * look.Around);
        touch.Lag = walks ? -Reaction * gait.Speed : Vector2.Zero;
        // Whoever has been looked for is meant, also on his way past a door.
        (touch.Depth, touch.PassesBy) = (look.TouchDepth, look.TouchDepth >= 0 && ring == null && (walks || _data._areaCurrent == EnumArea.Garden));
        // Beds and seats have their own.
        body.Shadow = lies || Sits ? 0 : -1;
        Depth = IsForemost ? Foremost : walks ? Position.Y : _data.OffsetZ != 0 ? Position.Y + _data.OffsetZ
            : _data is { Arriving: true, _actionFacility: { } thing } ? MathF.Min(Position.Y + offset.Y, GameRenderManager.Instance.CurrentArea?.DepthOf(thing) ?? Position.Y) - BeforeThings
            : Position.Y;
    }

    void Animate()
    {
        var player = body.Player;
        if (player == null) return;
        var wanted = Gesture != "" ? Gesture : look.Animation(walks);
        if (wanted != animation || look.HasChanged) player.SetSkins(look.Skins(wanted));
        if (wanted != animation) player.Play(0, animation = wanted, !look.IsOnce(wanted));
        var besides = Gesture != "" ? "" : look.Over;
        if (besides != over)
        {
            over = besides;
            if (over == "") player.Clear(1); else player.Play(1, over);
        }
        // The feet keep to the ground.
        if (player.Current(0) is { } play) play.Speed = walks ? Math.Clamp(gait.Speed.Length() / look.Stride, 0.5f, 1.6f) : 1;
    }

    void Leave()
    {
        Gone?.Invoke();
        Gone = null;
        Destroy();
    }
}
