using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

partial class SGFriedEggManager
{
    const float GaugeX = 955, GaugeY = 960;

    readonly Pill _txtTime = new() { Seconds = Time }, _txtScore = new() { Number = 0 };
    readonly Picture _marker = Pic("marker").At(GaugeX - 40 - 146, 0), _zone = Pic("zone").Around(Place.Centre).At(GaugeX, 0);
    readonly Picture _grade = Pic("great").Around(Place.Centre).At(690, 560);
    readonly Picture _button = Pic("button").Around(Place.Centre).At(440, 1750);
    readonly Pan _pan = new Pan().At(420, 1150);
    readonly RisingWords _words = new();

    static Picture Pic(string name) => new("games/friedegg/" + name);

    protected override Element View()
    {
        Head.Add(_txtTime);
        Head.Add(_txtScore);
        _grade.Active = false;
        ShowGauge();
        var cook = Pic("cook").At(440 - 160 * 0.9f, 950 - 340 * 0.9f);
        cook.Scale = new(0.9f);
        return new Element { Pic("back").Fill(), cook, _pan, Pic("gauge").Around(Place.Centre).At(GaugeX, GaugeY), _zone, _marker, _grade, _button, _words }.Fill();
    }

    protected override void OnTouchDown(Touch touch) => Press();
    protected override void Tick() { if (GameKeys.Pressed(Key.Space)) Press(); }

    void Press()
    {
        if (!Playing) return;
        _button.PunchScale(-0.08f, 0.15f, 4);
        DoAction();
    }

    void ShowGauge()
    {
        _marker.Position.Y = GaugeY - _arrow - 45;
        _zone.Position.Y = GaugeY - _area;
    }

    void Toss(ActionResult result)
    {
        _grade.Source = "games/friedegg/" + result.ToString().ToLowerInvariant();
        (_grade.Active, _grade.Alpha, _grade.Scale) = (true, 1, new(0.5f));
        _grade.ScaleTo(1, 0.25f, Ease.OutBack);
        _grade.FadeTo(0, 0.2f).After(0.8f).Then(() => _grade.Active = false);
        if (result != ActionResult.Good) _words.Show(result == ActionResult.Great ? $"+{TimeStep:0}秒" : $"-{TimeStep:0}秒", new(170, 270), 56);
        Call(static () => AudioManager.PlayAudioEffect(AudioNameEnum.Game_Foot_Hit), 1);
        _pan.Toss(result != ActionResult.Bad, Wait);
    }

    /// <summary>The pan, and what is fried in it.</summary>
    sealed class Pan : Element
    {
        const int Small = 7;
        static readonly SKColor burnt = new(0x6B, 0x5A, 0x50);

        readonly FigurePlayer player = new(App.Current.Figures.Get("pan")!);
        readonly Picture main = Pic($"egg-{GameManager.random.Next(4) + 1}").Around(Place.Centre);
        readonly Picture[] little = [.. Enumerable.Range(0, Small).Select(_ => Pic($"small-{GameManager.random.Next(5) + 1}").Around(Place.Centre))];
        readonly Picture fail = Pic("burnt").Around(Place.Centre);
        /// <summary>Lies on the egg.</summary>
        readonly Element success = new();
        readonly Picture[] gleams = [.. Enumerable.Range(0, 4).Select(_ => Pic("gleam").Around(Place.Centre))];

        public Pan()
        {
            foreach (var part in (Picture[])[.. little, main, fail]) Add(part);
            Add(success);
            foreach (var part in little) part.Scale = new(0.9f);
            fail.Active = false;
            foreach (var gleam in gleams)
            {
                success.Add(gleam);
                gleam.Alpha = 0;
            }
            player.Play(0, "daiji");
        }

        protected override void Animate(float seconds)
        {
            player.Advance(seconds);
            Follow(main, "da");
            for (int i = 0; i < Small; i++) Follow(little[i], bones[i]);
            fail.Position = success.Position = main.Position;
        }

        static readonly string[] bones = [.. Enumerable.Range(1, Small).Select(i => $"xiao{i}")];

        void Follow(Picture egg, string bone) => (egg.Position, egg.Turn) = (player.Bone(bone)!.Value, player.TurnOf(bone));

        protected override void Draw(SKCanvas canvas, float alpha) => player.Draw(canvas, alpha);
        protected override float Spill => 700;

        public void Toss(bool good, Action landed)
        {
            player.Play(0, "daiji2", loop: false)!.Completed = () =>
            {
                player.Play(0, "daiji");
                fail.Active = false;
                landed();
            };
            if (good) Gleam();
            else Burn();
        }

        void Burn()
        {
            fail.Active = true;
            foreach (var egg in little.Append(main)) Tint(egg, SKColors.White, burnt).Then(() => Tint(egg, burnt, SKColors.White).After(0.5f));
        }

        static Tween Tint(Picture egg, SKColor from, SKColor to) => Tween.Number(egg, 0, 1, 0.3f, part => egg.Colour = Pal.Mix(from, to, part));

        /// <summary>Stars spin round the egg while it is in the air.</summary>
        void Gleam()
        {
            foreach (var (i, gleam) in gleams.Index())
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / gleams.Length + 0.5f);
                (gleam.Position, gleam.Scale) = (new Vector2(cos, sin) * 170, new(0.8f));
                gleam.TurnBy(540, 1.2f);
                gleam.FadeTo(1, 0.4f).After(0.4f).Then(() => gleam.FadeTo(0, 0.2f));
            }
        }
    }
}
