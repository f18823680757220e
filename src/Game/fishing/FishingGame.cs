using System.Numerics;
using Lamplight.Rules;

namespace Lamplight.Game;

public enum BoatState { Idle, Throw, Out, Catch, Back }
public enum FishState { Wait, Move, Attempt, Bite, Escape, Catch, Caught, Over }

/// <summary>
/// A boat, a line and the fish below it, without any picture. Lengths in units of the scene, x to the right and y upwards; the water ends at <see cref="Surface"/>.
/// It goes in steps of a sixtieth of a second, so that no computer makes it easier.
/// </summary>
public sealed class FishingGame
{
    public const float Surface = 2.6f, Border = 4.5f, Deepest = -10, Full = 1000, Step = 1 / 60f;
    const float CastTime = 0.6f;

    static CfgConstant Rules => ConfigManager.Instance._cfgConstant;

    readonly Random random;
    readonly float boatSpeed = Rules.fishBoadSpd / 100f, hookSpeed = Rules.fishSpeed / 100f, hookUp = Rules.fishUpSpeed / 100f;
    readonly float low = Rules.fishPowerRangeLow[1], high = Rules.fishPowerRangeHigh[0];
    float sinking, losing, casting, late;

    public FishingGame(Random random, float top) => (this.random, Top) = (random, top);

    /// <summary>Where the line leaves the rod.</summary>
    public float Top { get; }
    public List<Fish> Fishes { get; } = [];
    public CfgFishItem Bait { get; private set; } = null!;
    public BoatState State { get; private set; }
    public Fish? Hooked { get; private set; }
    public float BoatX { get; private set; }
    public Vector2 Hook { get; private set; }
    /// <summary>Between 0 and 1000 while a fish pulls: too low and it takes the line, too high and the line breaks.</summary>
    public float Power { get; private set; }
    /// <summary>The player holds an arrow.</summary>
    public int Rowing { get; set; }

    /// <summary>Nobody has been caught yet: the fish come from further away.</summary>
    public bool Curious;
    const float Far = 5;

    internal bool HookIsFree => State == BoatState.Out && Hooked == null;
    /// <summary>Swims right by the hook, and will not bite: it eats something else.</summary>
    internal Fish? Proud => HookIsFree ? Fishes.Find(f => f.State != FishState.Over && !Bait.IsAvaliable(f.Row.level) && Vector2.Distance(f.At, Hook) < 1) : null;

    public Action<Fish> Caught = _ => { };
    public Action<Fish> Lost = _ => { };

    public void Stock(FishAreaData pond)
    {
        Fishes.Clear();
        for (int depth = 0; depth < 3; depth++)
            foreach (var (id, count) in pond.Depths[depth])
                for (int i = 0; i < count; i++) Fishes.Add(new(this, random, ConfigManager.Instance.GetCfgFish(id)!, depth));
        // Whoever has cast already goes on; only the fish on his line is gone.
        if (Hooked != null) Rest();
    }

    public void Take(CfgFishItem bait)
    {
        Bait = bait;
        Rest();
    }

    void Rest() => (State, Hooked, sinking, Hook) = (BoatState.Idle, null, 0, new(BoatX, Top));

    /// <summary>One tap: casts, lifts the hook, or pulls at the fish.</summary>
    public void Act()
    {
        switch (State)
        {
            case BoatState.Idle: (State, casting) = (BoatState.Throw, 0); break;
            case BoatState.Out: sinking = Math.Max(sinking * 0.9f - 2, -1.5f); break;
            case BoatState.Catch:
                Power += Rules.fishPower;
                Hook = new(Hook.X, Math.Min(Hook.Y + hookUp, Top));
                break;
        }
    }

    public void Advance(float seconds)
    {
        for (late += seconds; late >= Step; late -= Step) Tick();
    }

    void Tick()
    {
        BoatX = Math.Clamp(BoatX + Rowing * boatSpeed * Step, -Border, Border);
        switch (State)
        {
            case BoatState.Idle: Hook = new(BoatX, Top); break;
            case BoatState.Throw when (casting += Step) >= CastTime: (State, Hook) = (BoatState.Out, new(BoatX, Top - 0.1f)); break;
            case BoatState.Out: Sink(); break;
            case BoatState.Catch: Pull(); break;
            case BoatState.Back:
                Hook = new(Hook.X, Math.Min(Hook.Y + hookSpeed * 3 * Step, Top));
                if (Hook.Y >= Top) Land();
                break;
        }
        Hook = Hook with { X = float.Lerp(Hook.X, BoatX, 0.01f) };
        foreach (var fish in Fishes) fish.Tick();
    }

    void Sink()
    {
        if (Hooked != null)
        {
            (State, Power, losing) = (BoatState.Catch, Full / 2, 0);
            Hooked.Strike();
            return;
        }
        if (Hook.Y >= Top) { Rest(); return; }
        float most = hookSpeed * (Hook.Y < 3 ? 0.7f : 1.5f);
        sinking = Math.Min(sinking + Step * most, most);
        if (Hook.Y - sinking * Step is var deeper && deeper >= Deepest) Hook = Hook with { Y = deeper };
    }

    void Pull()
    {
        float drag = -Step * (float)(1 - Bait.dmg) * Hooked!.Row.dmg;
        if (Hook.Y + drag / 100 is var deeper && deeper >= Deepest) Hook = Hook with { Y = deeper };
        Power += drag;
        if (Power is <= 0 or >= Full) { Escape(); return; }
        losing = Power <= low ? losing + (low - Power) / 1000 : Power > high ? losing + (Power - high) / 1000 : 0;
        if (losing >= random.NextDouble() * 100) Escape();
    }

    internal void Escape()
    {
        if (Hooked is not { } fish) return;
        fish.Flee();
        Rest();
        Lost(fish);
    }

    internal void Bite(Fish fish) => Hooked = fish;
    internal void Tired() => State = BoatState.Back;

    /// <summary>Nobody watches any more: a fish that is tired out comes in at once, any other one gets away with the bait.</summary>
    public void Finish() { if (State == BoatState.Back) Land(); else Escape(); }

    void Land()
    {
        var fish = Hooked!;
        fish.State = FishState.Over;
        Rest();
        Caught(fish);
    }

    internal float Between(double from, double to) => (float)(from + (to - from) * random.NextDouble());

    public sealed class Fish
    {
        /// <summary>Upper and lower end of each depth.</summary>
        static readonly (float Upper, float Lower)[] bands = [(0, -1.5f), (-3.5f, -5), (-7, -8.5f)];
        const float Edge = 7, Nibble = 0.5f;

        readonly FishingGame game;
        readonly Random random;
        float timer, biting;
        int nibbles;
        Vector2 speed;

        internal Fish(FishingGame game, Random random, CfgFish row, int depth)
        {
            (this.game, this.random, Row, Depth, Way) = (game, random, row, depth, random.Next(2) * 2 - 1);
            Turn();
            At = At with { X = At.X + Way * game.Between(0, 10) };
            Swim();
        }

        public CfgFish Row { get; }
        public int Depth { get; }
        public FishState State { get; internal set; }
        public Vector2 At { get; private set; }
        /// <summary>1 when it swims to the right.</summary>
        public int Way { get; private set; }
        public float Strength { get; private set; }
        /// <summary>It has seen the hook.</summary>
        public bool Looks { get; private set; }
        /// <summary>How steeply it looks up to the hook, in degrees.</summary>
        public float Climb => Looks && State is FishState.Move or FishState.Attempt ? MathF.Atan2(game.Hook.Y - At.Y, Math.Abs(game.Hook.X - At.X)) * 180 / MathF.PI : 0;

        void Turn()
        {
            At = new(Way * Edge, game.Between(bands[Depth].Lower, bands[Depth].Upper));
            Way = -Way;
        }

        void Swim() => (State, Strength, nibbles, timer) = (FishState.Move, Row.sp, random.Next(Row.fake[0], Math.Max(Row.fake[0] + 1, Row.fake[1])), game.Between(Row.time[0], Row.time[1]));
        void Pause() => (State, timer) = (FishState.Wait, game.Between(Row.rest[0], Row.rest[1]));

        internal void Strike() => State = FishState.Catch;
        internal void Flee() => (State, Looks, speed, timer) = (FishState.Escape, false, new(Row.speed * Way * 2, 0), 3);

        internal void Tick()
        {
            switch (State)
            {
                case FishState.Move when Follow() && Drift() && (timer -= Step) <= 0: Pause(); break;
                case FishState.Escape when Drift() && (timer -= Step) <= 0: Pause(); break;
                case FishState.Wait when (timer -= Step) <= 0: Swim(); break;
                case FishState.Attempt:
                    if (Follow()) Flee();
                    else if ((biting += Step) >= nibbles * Nibble)
                    {
                        (State, biting) = (FishState.Bite, 0);
                        game.Bite(this);
                    }
                    break;
                case FishState.Bite or FishState.Catch or FishState.Caught:
                    At = game.Hook;
                    if (State == FishState.Bite && (biting += Step) >= Row.biteTime) game.Escape();
                    if (State != FishState.Catch || (Strength -= Step * Row.cost) > 0) break;
                    (Strength, State) = (0, FishState.Caught);
                    game.Tired();
                    break;
            }
        }

        /// <summary>Turns to a bait that it likes. False when it is there.</summary>
        bool Follow()
        {
            var way = game.Hook - At;
            Looks = game.HookIsFree && game.Bait.IsAvaliable(Row.level) && way.Length() <= (Row.range + game.Bait.range) / 100f + (game.Curious ? Far : 0);
            if (!Looks)
            {
                speed = new(Row.speed * Way, 0);
                return true;
            }
            if (way.X * Way < 0) Way = -Way;
            speed = way == Vector2.Zero ? default : Vector2.Normalize(way) * Row.speed;
            if (way.Length() > (Row.biteRange + game.Bait.biteRange) / 100f) return true;
            if (State != FishState.Attempt) (State, biting) = (FishState.Attempt, 0);
            return false;
        }

        /// <summary>False when it has come to the edge, and turns round there.</summary>
        bool Drift()
        {
            At += speed * Step;
            if (At.Y > Surface) At = At with { Y = Surface };
            if (At.X * Way < Edge) return true;
            Turn();
            Pause();
            return false;
        }
    }
}
