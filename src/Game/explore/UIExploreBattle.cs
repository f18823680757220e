using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A fight that the server has decided, and what was won.</summary>
/// <param name="Team">The ids of the clerks.</param>
/// <param name="Area">Where they met.</param>
public sealed record ExploreFight(List<string> Team, string Area, string Enemy, List<ADV_FIGHT_Data> Rounds, bool Won, List<PropData> Found);

/// <summary>Plays a fight again, round by round. The blow leads; below stand only speed and the way to the end.</summary>
public sealed partial class UIExploreBattle : Panel<UIExploreBattle, ExploreFight>
{
    const float Swing = 0.45f, Breath = 2, BeforePass = 5, Reads = 1.8f, Arrives = 0.5f, Remarks = 1.7f;
    /// <summary>From one hit to the next, when there are more than the effect shows.</summary>
    const float Apart = 0.22f;
    /// <summary>Tables count a second in so many frames.</summary>
    const float Frames = 30;
    const string Hits = "shouji";

    /// <summary>Who has a skill of his own has a sound of his own, too.</summary>
    static readonly Dictionary<string, AudioNameEnum> sounds = new()
    {
        ["C101"] = AudioNameEnum.EZC,
        ["C102"] = AudioNameEnum.SGB,
        ["C103"] = AudioNameEnum.MXTZ,
        ["C104"] = AudioNameEnum.LYC,
        ["C105"] = AudioNameEnum.FJY,
        ["C501"] = AudioNameEnum.WMYM,
        ["C502"] = AudioNameEnum.WWZ,
        ["C504"] = AudioNameEnum.HW,
    };

    static readonly SKColor red = new(255, 120, 105), green = new(150, 240, 140);

    float _speed = 1;
    bool _over, _covers;
    HeadBubble? _remark;

    CfgEnemy Enemy => ConfigManager.Instance.GetCfgEnemy(What.Enemy)!;

    protected override void OnActivated()
    {
        base.OnActivated();
        // It must not reach the page of the trip below.
        OnBack(() => { if (_btnPass.Active) OnPassClick(); });
        OnRead(_aside.Complete);
        AudioManager.PlayWith(this, "meishu/yinxiao/tanxian/ZhanDoubgm");
        // Until its pictures have come, the house is seen through it.
        _covers = false;
        Call(() => _covers = true, Arrives);
    }

    protected override bool Opaque => _covers;

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        GameManager.storage.RecordEasterEgg("RC000006");
        if (What.Won && !UIManager.InTutorial) GameManager.storage.RecordEasterEgg("RW000004");
    }

    protected override void Begin()
    {
        _over = false;
        _effects.Refill();
        _scene.Way = 0;
        _scene.Show(What.Area, What.Team);
        LineUp(_scene.Team);
        _enemy.Show(AgentType.Enemy, What.Enemy);
        _enemy.View.KillTweens();
        _enemy.View.Colour = SKColors.White;
        _ours.Show(CarrierInfo.NameOf(What.Team), Portrait.Of(AgentType.Clerk, What.Team.FirstOrDefault() ?? ""));
        _theirs.Show(Enemy.Name, Portrait.Of(AgentType.Enemy, What.Enemy));
        if (What.Rounds is [var first, ..])
        {
            (_ours.Most, _theirs.Most) = first.IsEnemy ? (first.th, first.ih) : (first.ih, first.th);
            (_ours.Life, _theirs.Life) = (_ours.Most, _theirs.Most);
        }
        SetSpeed(1);
        _btnPass.Active = _btnSpeed.Active = _words.Active = false;
        _sides.Active = true;
        Run(Narrate(Enemy.startC, () => Run(Talk(Enemy.startD, () =>
        {
            _btnSpeed.Active = _sides.Active = true;
            Run(Battle());
        }))));
    }

    /// <summary>They stand to the left of their opponent; in a narrow window many move up.</summary>
    static void LineUp(IReadOnlyList<UIAgentInfo> team)
    {
        const float middle = 310, first = 520, apart = 210;
        float front = Math.Min(first, middle + (team.Count - 1) / 2f * apart), step = Math.Min(apart, (front - Engine.View.Seen.Left - apart / 2) / Math.Max(1, team.Count - 1));
        for (int i = 0; i < team.Count; i++)
        {
            // Who is just striking would go back to where he stood before.
            team[i].KillTweens();
            team[i].View.Flip = true;
            team[i].Position.X = front - (team.Count - 1 - i) * step - team[i].Width / 2;
        }
    }

    protected override void OnWindowChange() => LineUp(_scene.Team);

    /// <summary>What happens around them, line by line. A touch shows the rest of one. Meanwhile nobody counts blows.</summary>
    IEnumerator<Wait?> Narrate(string aside, Action then)
    {
        foreach (var line in ConfigManager.Instance.GetCfgExploreDialogs(aside))
        {
            _sides.Active = _words.Active = false;
            _aside.Write(GameTexts.ToColoredString(line.Text("text")));
            yield return Wait.Until(() => _aside.Done);
            yield return Wait.Seconds(Reads);
        }
        _aside.Text = "";
        then();
    }

    protected override bool Covers(Vector2 point) => true;
    protected override void OnTouchClick(Touch touch) => _aside.Complete();

    /// <summary>What both say to each other.</summary>
    IEnumerator<Wait?> Talk(string dialog, Action then)
    {
        yield return Undisturbed;
        UIExploreStory.Play(dialog, What.Team.FirstOrDefault() ?? "", then, ConfigManager.Instance.GetCfgExploreArea(What.Area)?.Land ?? "");
    }

    /// <summary>A friend may have called the player to a game, which lies over the fight.</summary>
    static Wait Undisturbed => Wait.Until(() => !GameManager.Instance.smallGaming);

    IEnumerator<Wait?> Battle()
    {
        Run(After(BeforePass, () => _btnPass.Active = true));
        foreach (var round in What.Rounds)
        {
            yield return Undisturbed;
            foreach (var wait in round.IsEnemy ? TheyStrike(round) : WeStrike(round)) yield return wait;
            yield return Wait.Seconds(Breath / _speed);
        }
        ProceedEnd();
    }

    /// <summary>Unless it is over by then, or closed.</summary>
    static IEnumerator<Wait?> After(float seconds, Action then)
    {
        yield return Wait.Seconds(seconds);
        then();
    }

    CfgClerk? RowOf(int clerk) => GameManager.selfGame.Apartment.ClerkGet(What.Team.ElementAtOrDefault(clerk) ?? "")?.ClerkConfig;

    /// <summary>One of those whose skill it is; else anybody.</summary>
    int Striker(string skill)
    {
        var team = Enumerable.Range(0, What.Team.Count).ToList();
        return GameManager.random.Pick(team.FindAll(i => RowOf(i)?.skills.ContainsKey(skill) == true) is { Count: > 0 } able ? able : team);
    }

    /// <summary>A clerk has something to say about it, unless another one is speaking.</summary>
    void Remark(int clerk, Func<CfgClerk, string[]> lines, float after = 0.7f) => Run(After(after / _speed, () =>
    {
        if (_remark is { Exists: true } || _scene.Team.ElementAtOrDefault(clerk) is not { } who || RowOf(clerk) is not { } row || lines(row) is not { Length: > 0 } all) return;
        _remark = new HeadBubble(ConfigManager.Instance.GetCfgContext(GameManager.random.Pick(all)), null) { Touchable = false }.Around(Place.Bottom);
        float head = who.Position.X + who.Width / 2, half = _remark.Width / 2, at = Math.Clamp(head, half + 16, Engine.View.Width - half - 16);
        _remark.Aside = head - at;
        Add(_remark.At(at, Feet - 236));
        Motion.PopIn(_remark, 0.2f, 0.8f);
        Call(_remark.Destroy, Remarks);
    }));

    IEnumerable<Wait?> WeStrike(ADV_FIGHT_Data round)
    {
        foreach (var attack in round.s)
        {
            var row = ConfigManager.Instance.GetCfgClerkSkill(attack.i);
            bool helps = row?.TargetSelf == true;
            int striker = Striker(attack.i);
            if (row == null && GameManager.random.Happens(0.5)) Remark(striker, c => c.atk, 0);
            if (_scene.Team.ElementAtOrDefault(striker) is { } who)
            {
                if (row != null) _skill.Say(row.Name, row.icon);
                who.PlaySkelOnce(helps ? "zhandou/zhiliao" : "zhandou/gongji");
                if (!helps) Jump(who, 120);
                if (row is { effSelf: not "" }) Run(After(row.esFrame / Frames / _speed, () => Spawn(row.effSelf, new(who.Position.X + who.Width / 2, Feet - 140), Effect)));
            }
            if (row == null) AudioManager.PlayAudioEffect(AudioNameEnum.Explore_Puff_Attack);
            yield return Wait.Seconds((row is { etFrame: > 0 } ? row.etFrame / Frames : Swing) / _speed);
            var effect = row is { effTarget: not "" } ? row.effTarget : helps ? "effect-zhiliao" : row != null ? "effect-gongji" : "effect-pugong";
            foreach (var wait in Strike(effect, helps ? new(Middle + 20, Feet - 140) : new(840, Feet - 190), Effect, attack.s, hit =>
            {
                AudioManager.PlayAudioEffect(row == null ? AudioNameEnum.Puff_Attack : SoundOf(attack.i));
                if (helps)
                {
                    _ours.Life = Math.Min(_ours.Most, _ours.Life + hit.d);
                    foreach (var clerk in _scene.Team) Flush(clerk, green);
                }
                else
                {
                    _theirs.Life -= hit.d;
                    if (hit.d > 0) Hurt(_enemy);
                }
                Number(hit, hit.d, attack.i, helps ? new(Middle - 10, Feet - 430) : new(840, Feet - 400));
                Remark(striker, c => row != null ? c.sp : hit.r == FightResult.CRITICAL ? c.atkC : hit.d < 1 ? c.atkF : c.atkS);
            })) yield return wait;
        }
    }

    IEnumerable<Wait?> TheyStrike(ADV_FIGHT_Data round)
    {
        foreach (var attack in round.s)
        {
            _enemy.PlaySkelOnce(attack.i == "" ? Enemy.atkAnim : Enemy.spAnim);
            Jump(_enemy, -120);
            yield return Wait.Seconds(Swing / _speed);
            // Each head of a map has a way of his own.
            var (effect, at, size) = Enemy.IsBoss ? ("effect-" + Enemy.rsrcData, new Vector2(Middle - 20, Feet - 170), BossEffect)
                : (attack.i == "" ? "effect-enemy-pugong" : "effect-enemy-skill1", new(Middle + 20, Feet - 140), Effect);
            foreach (var wait in Strike(effect, at, size, attack.s, hit =>
            {
                _ours.Life -= hit.d;
                AudioManager.PlayCustomAudioEffect(hit.d > 0 ? "meishu/yinxiao/tongyong/ZhuangBei" : "meishu/yinxiao/tongyong/XieXia");
                if (hit.d > 0) foreach (var clerk in _scene.Team) Hurt(clerk, "zhandou/");
                Share(hit, attack.i);
                Remark(GameManager.random.Next(What.Team.Count), c => hit.d < 1 ? c.miss : hit.r == FightResult.CRITICAL ? c.hitC : c.hit);
            })) yield return wait;
        }
    }

    static void Hurt(UIAgentInfo who, string moves = "")
    {
        who.PlaySkelOnce(moves + Hits);
        Flush(who, red);
    }

    /// <summary>Takes on a colour for a moment.</summary>
    static void Flush(UIAgentInfo who, SKColor colour)
    {
        who.View.KillTweens();
        Turn(0, 1, 0.4f).Then(() => Turn(1, 0, 0.2f));

        Tween Turn(float from, float to, float seconds) => Tween.Number(who.View, from, to, seconds, part => who.View.Colour = Pal.Mix(SKColors.White, colour, part));
    }

    Track? Spawn(string name, Vector2 at, float size)
    {
        var effect = new FigureView(name) { Crop = Crop.Drawn }.Box(at.X - size / 2, at.Y - size / 2, size, size);
        if (effect.Player?.Play(0, "daiji", loop: false) is not { } track) return null;
        effect.Player.Speed = _speed;
        _effects.Add(effect);
        track.Completed = effect.Destroy;
        return track;
    }

    /// <summary>Plays an effect. Its marks say when the hits land.</summary>
    IEnumerable<Wait?> Strike(string name, Vector2 at, float size, List<ADV_FIGHT_Data.Hit> hits, Action<ADV_FIGHT_Data.Hit> land)
    {
        int landed = 0;
        if (Spawn(name, at, size) is { } track)
        {
            track.Event = mark => { if (mark == Hits && landed < hits.Count && !_over) land(hits[landed++]); };
            yield return Wait.Until(() => landed == hits.Count || track.Complete);
        }
        for (; landed < hits.Count; landed++)
        {
            land(hits[landed]);
            yield return Wait.Seconds(Apart / _speed);
        }
    }

    /// <summary>That of the team.</summary>
    float Middle => _scene.Team is [var last, .., var first] ? (last.Position.X + first.Position.X + first.Width) / 2 : 310;

    /// <summary>All bear a part of a blow; one of them takes what is left over.</summary>
    void Share(ADV_FIGHT_Data.Hit hit, string skill)
    {
        var team = _scene.Team;
        int part = hit.d / team.Count, most = GameManager.random.Next(team.Count);
        for (int i = 0; i < team.Count; i++)
            Number(hit, i == most ? hit.d - part * (team.Count - 1) : part, skill, new(team[i].Position.X + team[i].Width / 2, Feet - 330 - i % 2 * 70), small: team.Count > 1);
    }

    static AudioNameEnum SoundOf(string skill) =>
        ConfigManager.Instance._cfgClerks.Find(c => c.skills.ContainsKey(skill)) is { } owner ? sounds.GetValueOrDefault(owner.id, AudioNameEnum.Puff_Attack) : AudioNameEnum.Puff_Attack;

    void Jump(UIAgentInfo who, float far)
    {
        float home = who.Position.X;
        who.KillTweens();
        who.MoveToX(home + far, Swing * 0.8f / _speed, Ease.OutQuad).Then(() => who.MoveToX(home, 0.3f / _speed, Ease.InQuad));
    }

    void Number(ADV_FIGHT_Data.Hit hit, int amount, string skill, Vector2 at, bool small = false)
    {
        bool helps = ConfigManager.Instance.GetCfgClerkSkill(skill)?.TargetSelf == true;
        // A number can be read until the next one takes its place.
        foreach (var before in _effects.All<Blow>().Where(b => b.From == at).ToList()) before.Destroy();
        var label = new Blow(hit.r == FightResult.BUFF ? "加油！" : amount < 1 ? "Miss" : (helps ? "+" : "-") + amount, hit.r == FightResult.CRITICAL, helps ? Pal.Leaf : skill != "" ? Pal.Plum : Pal.Coral) { From = at };
        label.Scale = new(small ? 0.66f : 1);
        _effects.Add(label.At(at.X, at.Y).Around(Place.Centre));
        label.MoveBy(0, -70, 0.7f / _speed, Ease.OutQuad);
        label.FadeTo(0, 0.3f / _speed).After(1.7f / _speed).Then(label.Destroy);
    }

    void ProceedEnd()
    {
        if (_over) return;
        _over = true;
        StopRoutines();
        _remark?.Destroy();
        SetSpeed(1);
        if (What.Rounds is [.., var last])
        {
            int hurt = ConfigManager.Instance.GetCfgClerkSkill(last.s[0].i) is { TargetSelf: true } ? 0 : last.s.Sum(s => s.s.Sum(h => h.d));
            (_ours.Life, _theirs.Life) = last.IsEnemy ? (last.th - hurt, last.ih) : (last.ih, last.th - hurt);
        }
        _btnPass.Active = _btnSpeed.Active = false;
        AudioManager.PlayAudioEffect(What.Won ? AudioNameEnum.Victory : AudioNameEnum.Defeat);
        _words.Say(What.Won ? "毛球胜利了" : _ours.Life > 0 ? $"回合用尽，[{Enemy.Name}]跑路了" : $"毛球被[{Enemy.Name}]打败了");
        if (What.Won) _enemy.PlaySkel("siwang", loop: false);
        foreach (var clerk in _scene.Team) clerk.PlaySkel(What.Won ? "zhandou/shengli" : "zhandou/daodi", loop: What.Won);
        Run(After(1.4f, () => Run(Talk(What.Won ? Enemy.endD : Enemy.failD, () => Run(Narrate(What.Won ? Enemy.endC : Enemy.failC, OnCloseClick))))));
    }

    void OnPassClick() => ProceedEnd();
    void OnSpeedClick() => SetSpeed(_speed == 1 ? 3 : 1);

    void SetSpeed(float speed)
    {
        _speed = speed;
        foreach (var figure in this.All<FigureView>()) figure.Player?.Speed = speed;
        (_btnSpeed.Text, _btnSpeed.Icon) = speed == 1 ? ("三倍速", "signs/speed-up") : ("慢慢看", "signs/play");
    }

    void OnCloseClick()
    {
        if (!Active) return;
        Hide();
        UIExploreBossResult.Show(What);
    }
}
