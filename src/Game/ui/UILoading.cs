using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Covers the screen while the player's house is being loaded, with a picture and a tip from the neighbours.</summary>
public sealed class UILoading : UIBaseFullRect
{
    Picture _picture = null!;
    Label _tips = null!;
    Bar _bar = null!;

    protected override Element View() => new Element { TakesTouch = true }.Fill().With(
        new Ground().Fill(),
        (_picture = new Picture().Box(140, 380, 800, 800)),
        (_tips = new Label("", Ink.Body) { Wrap = true, Align = Place.Top }.Box(140, 1240, 800, 140)),
        (_bar = new Bar { Tone = Pal.Honey }.Box(240, 1420, 600, 28)));

    public override void Open(params object[] args)
    {
        base.Open(args);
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

    sealed class Ground : Part
    {
        protected override void Paint(SkiaSharp.SKCanvas c) => Ink.Fill(c, Rect, 0, Pal.Cream.Base);
    }
}
