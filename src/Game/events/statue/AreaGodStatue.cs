using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The statue on its hill, between two glasses that show how much of the next level is there.</summary>
public sealed class AreaGodStatue : AreaScene, IRewardCatcher
{
    const float Rises = 2.2f, Lantern = 3.14f;

    readonly StatueGauge sun = new("events/gauge-wave", "events/gauge-sun", new(0xFFF28B6C)), moon = new("events/gauge-wave-cool", "events/gauge-moon", new(0xFF9CCFE0));
    readonly Figure rise = new("statue-rise", "default") { Active = false };
    List<PropData> held = [];

    public AreaGodStatue() : base(EnumArea.GodStatue)
    {
        Raise(sun, -Lantern);
        Raise(moon, Lantern);
        rise.At(this["statue"]!.Position.X, this["statue"]!.Position.Y);
        rise.Depth = this["statue"]!.Depth - 0.1f;
        Add(rise);
    }

    /// <summary>Each stands on a post, which the stone lantern below it carries.</summary>
    void Raise(StatueGauge gauge, float x)
    {
        Add(new Sprite("events/gauge-post") { Depth = -1.9f }.At(x, -1.65f));
        var board = new Board { gauge.Box(-60, -180, 120, 360) }.At(x, 3.6f);
        board.Depth = -2;
        board.SetLayer(RenderLayer.NightVisible);
        Add(board);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen<StatueData>(EnumEvent.OnStatueYangRefresh, Follow);
    }

    /// <summary>Whoever goes before it stands has got the gift all the same.</summary>
    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        Thank();
    }

    public override void Refresh()
    {
        base.Refresh();
        ShowLevel();
        Fill(0);
    }

    (Figure?, string) dressed;

    /// <summary>The bushes beside it turn with the season.</summary>
    public override void RefreshSky()
    {
        base.RefreshSky();
        var season = Sky.Now(GameManager.game).Season;
        if (this["statue-back"] is not { Look: Figure back } bushes || dressed == (back, season)) return;
        dressed = (back, season);
        back.Show("statue-back", season, bushes.Thing.states![bushes.State]!.Split(' ')[1]);
        back.Player?.Play(0, bushes.Thing.animation);
    }

    void ShowLevel()
    {
        this["statue"]!.State = this["statue-back"]!.State = $"{StatueLevels.Level + 1}";
        this["gift"]!.State = StatueLevels.Next == null ? "none" : "next";
    }

    void Fill(int gained)
    {
        var data = GameManager.selfGame._yang;
        foreach (var gauge in new[] { sun, moon }) gauge.Show(data.max > 0 ? data.cur / (float)data.max : 0, gained);
    }

    void Follow(StatueData before)
    {
        var now = GameManager.selfGame._yang;
        // After a broken line nobody knows what it had before.
        bool known = before.sid != "", higher = known && before.sid != now.sid;
        Fill(!known ? 0 : higher ? before.max - before.cur : now.cur - before.cur);
        if (higher) Rise();
    }

    void Rise()
    {
        rise.Active = true;
        rise.Player?.Play(0, "daiji", loop: false);
        Play("shengji");
        AudioManager.PlayCustomAudioEffect("Audio/Ogg0308/AptLvup");
        Call(ShowLevel, Rises / 2);
        Call(Thank, Rises);
    }

    void Thank()
    {
        rise.Active = false;
        if (held.Count > 0 && GameManager.network.LoginDone) UIManager.ShowReward(held);
        held = [];
    }

    void Play(string animation)
    {
        if (this["statue"]!.Look is Figure { Player: { } player } && player.Play(0, animation, loop: false) is { } track) track.Completed = () => player.Play(0, "daiji");
    }

    public bool Catches(RewardReason why) => why == RewardReason.STATUE_STEP;

    public void CatchReward(List<PropData> gifts, string about)
    {
        held = gifts;
        // After a broken line it has risen already.
        Call(Thank, Rises);
    }

    void OnStatueClick()
    {
        Play("kaixin");
        UIGodStatueStore.Show();
    }

    static void OnNpcClick() => UIGodStatue.Show();
    static void OnGiftClick() => UIGodStatueGift.Show();
}
