using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>A few seconds with news from the town, in place of somebody's advert.</summary>
sealed class Advert : Window
{
    const float Length = 5;

    static readonly (string Picture, string Text)[] all =
    [
        ("pictures/loading-1", "慢半拍镇的钟又慢了半拍。\n迟到的朋友，请安心迟到。"),
        ("pictures/loading-2", "码头夜市今晚开张。\n带上零钱，也带上肚子。"),
        ("pictures/loading-3", "电车终点站招领：\n一只手套，正在等另一只。"),
        ("pictures/loading-4", "屋顶今晚适合看星星。\n毯子请自备。"),
    ];

    readonly Button leave;
    double began;

    public Action<bool> Ended = _ => { };

    public Advert() : base("测试广告", 940)
    {
        var (picture, text) = all[GameManager.random.Next(all.Length)];
        Add(new Picture(picture).Sized(760, 760).Centred());
        Add(new Label(text, Ink.Strong, bold: true) { Align = Place.Centre }.Centred());
        Add(leave = new Button("", End, Kind.Main).Sized(400, 112).Centred());
        OnClose = End;
    }

    float Left => Length - (float)(App.Current.Clock.Unscaled - began);

    protected override void OnActivated()
    {
        base.OnActivated();
        began = App.Current.Clock.Unscaled;
    }

    protected override void Tick()
    {
        base.Tick();
        leave.Kind = Left > 0 ? Kind.Plain : Kind.Main;
        leave.Text = Left > 0 ? $"不看了 {MathF.Ceiling(Left)}" : "领奖励";
    }

    void End()
    {
        bool watched = Left <= 0;
        Leave(() => { Destroy(); Ended(watched); });
    }
}
