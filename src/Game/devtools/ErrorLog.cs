using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Errors as they happen, written over everything. Touches go through.</summary>
public sealed class ErrorLog : Element
{
    const int MostTrace = 99, MostText = 4000;
    static readonly SKPaint ground = new() { Color = SKColors.White.WithAlpha(190) };

    readonly Label text = new Label("", 22) { Wrap = true, Plain = true, Align = Place.BottomLeft, Colour = Pal.Brick.Dark }.Fill(12, 12, 12, 12);

    ErrorLog()
    {
        this.Box(24, 1100, 1032, 640);
        Add(text);
    }

    static ErrorLog? Running => App.Current.Canvas(CanvasLayer.Network).All<ErrorLog>().FirstOrDefault();
    public static bool IsOn => Running != null;

    public static void Toggle()
    {
        if (Running is { } open) open.DestroyNow();
        else App.Current.Canvas(CanvasLayer.Network).Add(new ErrorLog());
    }

    protected override void OnCreated() => App.Current.Logged += LogHandler;
    protected override void OnDestroyed() => App.Current.Logged -= LogHandler;

    void LogHandler(LogEntry entry)
    {
        if (entry.Kind is not (LogKind.Error or LogKind.Exception)) return;
        string all = $"{text.Text}{entry.Message}\n{(entry.Trace.Length > MostTrace ? entry.Trace[..MostTrace] : entry.Trace)}\n";
        text.Text = all.Length > MostText ? all[^MostText..] : all;
    }

    protected override void Draw(SKCanvas canvas, float alpha) => canvas.DrawRect(0, 0, Width, Height, ground);
}
