using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

partial class SGFootballManager
{
    static readonly string[] colours = ["#387ac5", "#fe5454"];

    readonly Pill _txtTime = new() { Text = "03:00" };
    readonly Picture _ballView = Pic("ball").Around(Place.Centre), _arrow = Pic("arrow");
    readonly Element _aim = new();
    readonly Disc[] _discs = [.. Enumerable.Range(0, 2 * Pitch.Team).Select(i => new Disc(SKColor.Parse(colours[i / Pitch.Team])))];
    readonly Picture[] _covers = [Pic("shade").Around(Place.Centre).At(540, 1360), Pic("shade").Around(Place.Centre).At(540, 560)];
    readonly Picture _pop = Pic("goal-pop").Around(Place.Centre).At(540, 960);
    readonly Label[] _goals = [Digit(936), Digit(824)];
    readonly TurnBanner _banner = new();
    readonly TurnClock _clock = new();
    int _second = -1;

    static Picture Pic(string name) => new("games/football/" + name);
    static Label Digit(float x) => new Label("0", 52, true) { Align = Place.Centre, Colour = Pal.Cream.Light }.Box(x - 50, 1826, 100, 72);
    /// <summary>In the colour of its rings.</summary>
    string NameOf(int team) => $"<color={colours[team]}>{(team == Own ? "我们" : "对面")}</color>";
    static Vector2 OnView(Vector2 at) => new(540 + at.X, 960 - at.Y);

    protected override Element View()
    {
        Head.Add(_txtTime);
        // Who plays is told by the result.
        for (int seat = 0; seat < 2; seat++) _multiPlayers.Add(new SGSeat("", default, default));
        _covers[0].Turn = 180;
        _pop.Active = _arrow.Active = false;
        _aim.Add(_arrow.At(0, -50));
        _arrow.Fit = Fit.Stretch;
        var board = Pic("board").Around(Place.Centre).At(880, 1862);
        board.Scale = new(0.8f);
        var view = new Element { Pic("back").Fill(), _covers[0], _covers[1] }.Fill();
        foreach (var disc in _discs) view.Add(disc);
        foreach (var part in new Element[]
                 {
                     _ballView, _aim, Pic("goal").Around(Place.Centre).At(540, 114), new Picture("games/football/goal") { Turn = 180 }.Around(Place.Centre).At(540, 1806),
                     board, _goals[0], _goals[1], _clock.At(50, 1800), _pop, _banner.At(0, 885),
                 }) view.Add(part);
        _clock.Active = false;
        ShowPitch();
        return view;
    }

    /// <summary>Clerks play below, lodgers above.</summary>
    void ShowTeams()
    {
        var (clerks, lodgers) = (ConfigManager.Instance._cfgClerks, ConfigManager.Instance._cfgLodgers);
        for (int i = 0; i < Pitch.Team; i++)
        {
            _discs[i].Show(Portrait.Of(AgentType.Clerk, clerks[i].id));
            _discs[Pitch.Team + i].Show(Portrait.Of(AgentType.Lodger, lodgers[Math.Min(i, lodgers.Count - 1)].id));
        }
    }

    void ShowPitch()
    {
        for (int i = 0; i < _discs.Length; i++) _discs[i].Position = OnView(_pitch.Bodies[i + 1].At);
        (_ballView.Position, _ballView.Turn) = (OnView(_pitch.Ball.At), _pitch.Ball.Turn);
        // The figure that is drawn may still roll, or be pushed.
        if (_finger != null) ShowAim(_pitch.Disc(Own, _agent).At, FlickTo(_finger));
        _clock.Show(_turnTimer, Football.TurnSeconds);
        int second = (int)MathF.Ceiling(_timer);
        if (second != _second) _txtTime.Text = $"{second / 60:00}:{(_second = second) % 60:00}";
        for (int team = 0; team < 2; team++) _goals[team].Text = Digits[Math.Min(_scores[team], Digits.Length - 1)];
    }

    static readonly string[] Digits = [.. Enumerable.Range(0, 100).Select(n => $"{n}")];

    void ShowTurn()
    {
        bool own = _turn == Own;
        (_covers[_turn].Active, _covers[1 - _turn].Active, _clock.Active) = (false, true, _online);
        for (int i = 0; i < _discs.Length; i++) _discs[i].Shine(own && i / Pitch.Team == Own);
        if (Playing) _banner.Show(own ? "你的回合" : "对手回合", own, seconds: 0.7f);
    }

    void ShowAim(Vector2 from, Vector2 flick)
    {
        _aim.Position = OnView(from);
        _aim.Turn = MathF.Atan2(-flick.Y, flick.X) * 180 / MathF.PI;
        _arrow.Active = flick.Length() > MinDis;
        _arrow.Sized(flick.Length(), 100);
    }

    void HideAim() => (_arrow.Active, _finger) = (false, null);

    void ShowGoal(int team)
    {
        for (int i = 0; i < Pitch.Team; i++) _discs[team * Pitch.Team + i].PunchScale(0.25f, Cheers - 0.2f, 8);
        (_pop.Active, _pop.Scale, _pop.Alpha) = (true, new(0.3f), 1);
        _pop.ScaleTo(1.1f, 0.5f, Ease.OutBack);
        _pop.FadeTo(0, 0.4f).After(2.4f).Then(() => _pop.Active = false);
    }

    sealed class Disc : Element
    {
        readonly Picture ring = Pic("disc-ring").Around(Place.Centre);

        public Disc(SKColor colour)
        {
            ring.Colour = colour;
            Add(Pic("disc-plate").Around(Place.Centre));
            Add(ring);
        }

        public void Show(Portrait? who)
        {
            // Hats may look over the ring, feet not.
            var window = new Element { Clips = true }.Box(-60, -70, 120, 112);
            if (who != null) window.Add(new Face(who.Figure, who.Skins).Box(20, 30, 80, 80));
            Add(window);
            ring.ToFront();
        }

        public void Shine(bool on)
        {
            ring.KillTweens();
            ring.Alpha = 1;
            if (on) ring.FadeTo(0.5f, 0.5f).Loop(-1, LoopKind.BackAndForth);
        }
    }
}
