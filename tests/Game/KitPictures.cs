using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using Lamplight.Tests.Engine;
using SkiaSharp;

namespace Lamplight.Tests.Game;

/// <summary>Larger compositions, left to be looked at beside the finished screens.</summary>
public sealed class KitPictures : EngineTest
{
    public KitPictures() => ConfigManager.Init(Folders.Content);

    static void Nothing() { }

    void Save(string name)
    {
        int errors = 0;
        App.Logged += e => errors += e.Kind == LogKind.Info ? 0 : 1;
        Run(1);
        using var picture = App.Picture(1080, 1920);
        Artifact.Save("kit-" + name, picture);
        Assert.Equal(0, errors);
    }

    [Fact]
    public void All_parts()
    {
        int errors = 0;
        App.Logged += e => errors += e.Kind == LogKind.Info ? 0 : 1;
        var sheet = new KitSheet();
        App.Canvas(CanvasLayer.Normal).Add(sheet);
        Artifact.Save("kit", 2160, 3720, canvas =>
        {
            for (int y = 0; y < 3720; y += 1860)
                for (int x = 0; x < 2160; x += 1080)
                {
                    sheet.At(-x, -y);
                    Touch(sheet.Hovered, sheet.Pressed);
                    Run(1);
                    using var part = App.Picture(1080, 1920);
                    canvas.DrawImage(part, x, y, Pictures.Smooth);
                }
        });
        Assert.Equal(0, errors);
    }

    /// <summary>The mouse rests on one part, fingers lie on the others that are in view.</summary>
    void Touch(Element hovered, List<Control> pressed)
    {
        App.Input.Move(Middle(hovered));
        for (int i = 0; i < pressed.Count; i++)
        {
            App.Input.Up(default, i + 1);
            if (View.Rect.Contains(pressed[i].ScreenRect)) App.Input.Down(Middle(pressed[i]), id: i + 1);
        }
    }

    static Vector2 Middle(Element e) => new(e.ScreenRect.MidX, e.ScreenRect.MidY);

    [Fact]
    public void Shop_page()
    {
        var page = new Page("街角小店")
        {
            new Tabs("日用", "家具", "特惠"),
            new Row(20, equal: true) { Goods("MT305", 30, 7), Goods("F1012", 126, 2), Goods("CI1001", 0, 0) },
            new Heading("今天的需要", "全部 5 人"),
            new Row(48, equal: true) { new Need("icons/F3002", "饱腹", 0.82), new Need("signs/hint-chat", "聊天", 0.41) },
            new Card { new Picture("icons/M5").Sized(88, 88), new Column(6) { new Strong("用加速券马上回来"), new Note("还有 3 张") }, new Space(), new Button("用一张", Nothing).Sized(0, 68) },
            new Empty("箱子里空空的", "把暂时用不到的东西放进来吧"),
            new Row(24, equal: true) { new Button("再想想", Nothing).Sized(0, 112), new Button("买下", Nothing, Kind.Main).Sized(0, 112) },
        };
        page.Head.Add(new Purse("M1", Nothing) { Amount = 12_860 }.Sized(290, 0));
        App.Canvas(CanvasLayer.Normal).Add(page);
        Save("page");

        static Plate Goods(string id, long price, int left) => (Plate)new Plate(Nothing)
        {
            new Column(8, padding: 24) { Cell.Of(id).Centred(), new Label("草莓蛋糕", Ink.Body, true).Centred(), new Note($"今日剩 {left}").Centred(), new Price("M1", price).Centred() }.Fill(),
        }.Sized(0, 356);
    }

    [Fact]
    public void Rewards()
    {
        Reward.Show("满载而归", [.. new[] { "MT211", "MT305", "F1012", "CI1001", "M1", "LG1018", "ER3007" }.Select(id => Gift.Of(id, 12, id == "LG1018"))]);
        Save("reward");
    }
}
