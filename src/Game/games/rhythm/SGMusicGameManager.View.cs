using Lamplight.Engine;

namespace Lamplight.Game;

partial class SGMusicGameManager
{
    const float Line = 1560, SlideTime = 2;
    static readonly float[] middles = [180, 420, 660, 900];

    readonly Pill _txtScore = new() { Number = 0 }, _left = new();
    readonly Element[] _trackRects = [.. middles.Select((_, lane) => new Element().At(lane < 2 ? -240 : 1320, Line))];
    readonly Effect[] _skels = [.. middles.Select(_ => new Effect())];
    readonly Picture _judgeImage = new Picture().Around(Place.Centre).At(540, 880);
    readonly Picture[] _count = [.. Enumerable.Range(0, 3).Select(i => Pic("digit-0").Around(Place.Centre).At(460 + 80 * i, 1110))];

    static Picture Pic(string name) => new("games/rhythm/" + name);

    protected override Element View()
    {
        Head.Add(_txtScore);
        Head.Add(_left);
        var lanes = new Element { Clips = true }.Box(0, 572, Engine.View.Width, Engine.View.Height - 572);
        var notes = new Element { Clips = true }.Box(0, 572, Engine.View.Width, Engine.View.Height - 572);
        foreach (var (lane, rect) in _trackRects.Index())
        {
            rect.Add(Pic($"lane-{lane}").At(-116, -1560));
            rect.Position.Y -= 572;
            lanes.Add(rect);
            notes.Add(_tracks[lane].At(middles[lane], Line - 572));
        }
        var view = new Element { Pic("back").Fill(), Pic("band").At(70, 274), lanes, Pic("line").At(0, Line - 20) }.Fill();
        for (int lane = 0; lane < middles.Length; lane++) view.Add(Pic($"pad-{lane}").At(middles[lane] - 110, Line - 88));
        view.Add(notes);
        foreach (var (lane, effect) in _skels.Index()) view.Add(effect.At(middles[lane], Line));
        foreach (var digit in _count) view.Add(digit);
        view.Add(_judgeImage);
        _judgeImage.Alpha = 0;
        return view;
    }

    void SlideIn(Action done)
    {
        foreach (var (lane, rect) in _trackRects.Index()) rect.MoveToX(middles[lane], SlideTime, Ease.OutCubic);
        Call(done, SlideTime);
    }

    void ShowEffect(int lane, JudgeType judge) => _skels[lane].Play(judge == JudgeType.Good ? "good" : "perfect");

    void ShowJudge(JudgeType judge)
    {
        _txtScore.Number = _score;
        for (int i = 0, unit = 100; i < _count.Length; i++, unit /= 10) _count[i].Source = $"games/rhythm/digit-{_combo / unit % 10}";
        _judgeImage.KillTweens();
        _judgeImage.Source = $"games/rhythm/grade-{(int)judge}";
        (_judgeImage.Alpha, _judgeImage.Scale) = (0, new(0.4f));
        _judgeImage.FadeTo(1, 0.1f).Then(() => _judgeImage.FadeTo(0, 0.1f).After(0.5f));
        _judgeImage.ScaleTo(0.8f, 0.1f);
    }

    /// <summary>Each half of the window is a hand, also beside the stage.</summary>
    static int HandOf(Touch touch) => touch.Start.X < Engine.View.Width / 2 ? 0 : 1;

    protected override void OnTouchDown(Touch touch)
    {
        _fingers[HandOf(touch)]++;
        if (Playing && App.Current.Clock.Scale > 0) _taps[HandOf(touch)]++;
    }

    protected override void OnTouchUp(Touch touch) => _fingers[HandOf(touch)] = Math.Max(0, _fingers[HandOf(touch)] - 1);

    /// <summary>What flashes over a pad.</summary>
    sealed class Effect : Element
    {
        readonly FigurePlayer player = new(App.Current.Figures.Get("hit")!);

        public Effect() => Active = false;

        public void Play(string animation)
        {
            Active = true;
            player.Play(0, animation, loop: false)!.Completed = () => Active = false;
        }

        protected override void Animate(float seconds) => player.Advance(seconds);
        protected override float Spill => 200;
        protected override void Draw(SkiaSharp.SKCanvas canvas, float alpha) => player.Draw(canvas, alpha);
    }
}
