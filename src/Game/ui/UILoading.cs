using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Covers the screen while the player's house is being loaded, with a picture and a tip from the neighbours.</summary>
public sealed class UILoading : Panel<UILoading>
{
    const string House = "pictures/loading-house";

    Picture _picture = null!;
    Label _tips = null!;
    Bar _bar = null!;

    protected override Element View() => new Element { TakesTouch = true }.Fill().With(
        new Mirrored(() => new Picture(House + "-beside"), rows: 0),
        new Edges(House),
        new Picture(House).Fill(),
        // There is only one.
        new Picture("pictures/loading-moon").Box(90, 80, 110, 140),
        new Print { Radius = 370 }.Box(170, 390, 740, 740).With(_picture = new Picture().Box(-30, -10, 800, 800)),
        new Picture("pictures/loading-ring").Box(135, 355, 810, 810),
        (_tips = new Label("", Ink.Body) { Wrap = true, Align = Place.Top }.Box(140, 1240, 800, 140)),
        (_bar = new Bar { Tone = Pal.Honey }.Box(240, 1420, 600, 28)),
        new Hourglass().Around(Place.Centre).At(540, 1560));

    /// <summary>Has the house drawn while the player is still before the door; it takes a moment.</summary>
    public static void Prepare()
    {
        foreach (var part in new[] { House, House + "-beside" }) App.Current.Pictures.Prepare(part);
    }

    protected override void Begin()
    {
        _picture.Source = $"pictures/loading-{GameManager.random.Next(1, 5)}";
        _bar.Value = 0;
        ShowTip();
    }

    void ShowTip()
    {
        var tables = ConfigManager.Instance;
        string[] tips = [.. Enumerable.Range(1, 9).Select(i => tables.GetCfgContext($"LTW00{i}")).Where(tip => tip != "")];
        _tips.Text = GameTexts.ToColoredString(tips.Length > 0 ? GameManager.random.Pick(tips) : tables._cfgTips[0].Text("text"));
    }

    /// <summary>Halfway there is something new to read.</summary>
    protected override void Tick()
    {
        double before = _bar.Value;
        _bar.Value = GameManager.Instance.LoadProgress;
        if (before < 0.5 && _bar.Value >= 0.5) ShowTip();
    }

    /// <summary>Turned over again and again: the server may take its time, but nothing stands still.</summary>
    sealed class Hourglass : Part
    {
        const string Glass = "M18 12H66C66 40 48 46 48 56C48 66 66 72 66 100H18C18 72 36 66 36 56C36 46 18 40 18 12Z";

        protected override Vector2 Natural => new(84, 112);

        protected override void OnActivated()
        {
            Turn = 0;
            if (!Motion.Less) Run(Go());
        }

        IEnumerator<Wait?> Go()
        {
            while (true)
            {
                yield return Wait.For(this.TurnTo(Turn + 180, 0.4f, Ease.OutQuart));
                yield return Wait.Seconds(0.2f);
            }
        }

        protected override void Paint(SKCanvas c)
        {
            Ink.Shape(c, Glass, Pal.Cream.Light);
            Ink.Shape(c, "M25 34H59C54 44 45 48 42 56C39 48 30 44 25 34Z", Pal.Honey.Base);
            Ink.Shape(c, "M20 98C24 86 34 84 42 78C50 84 60 86 64 98Z", Pal.Honey.Base);
            Ink.Stroke(c, Glass, Pal.Ink, 4);
            foreach (float y in new[] { 4, 94 })
            {
                Ink.Fill(c, Ink.Box(6, y, 72, 14), 7, Pal.Brick.Base);
                Ink.Rim(c, Ink.Box(6, y, 72, 14), 7, Pal.Ink);
            }
        }
    }
}
