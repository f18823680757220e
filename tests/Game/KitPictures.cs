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
            for (int y = 0; y < 3720; y += 1240)
                for (int x = 0; x < 2160; x += 1080)
                {
                    sheet.At(-x, -y);
                    Touch(sheet.Hovered, sheet.Pressed);
                    Run(1);
                    sheet.Written.Input.Focus();
                    if (View.Rect.Contains(sheet.Opened.ScreenRect)) sheet.Opened.Open();
                    Run(0.2f);
                    using var part = App.Picture(1080, 1920);
                    SaveParts(sheet, part);
                    sheet.Opened.Close();
                    canvas.DrawImage(part, x, y, Pictures.Smooth);
                }
        });
        Assert.Equal(0, errors);
    }

    readonly HashSet<string> saved = [];

    /// <summary>One of each kind by itself, named as its class: what a change has moved shows at once.</summary>
    void SaveParts(KitSheet sheet, SKImage picture)
    {
        foreach (var part in sheet.All<Element>().Where(e => e.GetType() is { IsPublic: true, Namespace: "Lamplight.Game.Ui" }))
            if (SKRectI.Round(part.ScreenRect.Grown(Shadow)) is var at && new SKRectI(0, 0, picture.Width, picture.Height).Contains(at) && saved.Add(part.GetType().Name))
                Artifact.Save("kit/" + part.GetType().Name, picture.Subset(at));
    }

    /// <summary>So far parts reach beyond their edges.</summary>
    const int Shadow = 16;

    /// <summary>The mouse rests on one part, fingers lie on the others that are in view.</summary>
    void Touch(Element hovered, List<Control> pressed)
    {
        Fingers.Move(Middle(hovered));
        for (int i = 0; i < pressed.Count; i++)
        {
            Fingers.Up(default, i + 1);
            if (View.Rect.Contains(pressed[i].ScreenRect)) Fingers.Down(Middle(pressed[i]), id: i + 1);
        }
    }

    static Vector2 Middle(Element e) => new(e.ScreenRect.MidX, e.ScreenRect.MidY);

    [Fact]
    public void Bag()
    {
        string[] things = [.. ConfigManager.Instance.GetCfgPropByBagType(1).Take(43).Select(p => p.Id)];
        GridView<Cell> grid;
        var window = new Window("背包")
        {
            new Tabs("道具", "家具", "礼物"),
            new Row { new Chips("全部", "食物", "工具", "摆件"), new Space(), new Note($"{things.Length}/60") },
            (grid = new GridView<Cell>(5) { OnFill = (cell, i) => { cell.Show(things[i], i + 1); cell.Selected = i == 7; cell.New = i == 4; }, OnTap = _ => { } }),
            new Card { Cell.Of(things[7]).Sized(164, 164), new Column(8) { new Row(16) { new Strong("青空茶壶"), new Tag("礼物", Pal.Plum) }, new Paragraph("泡一壶热茶，房客的心情会慢慢变好。", Ink.Note) { Colour = Pal.Muted } }, new Column(24) { new Button("使用", Nothing, Kind.Main).Sized(200, 68), new Button("出售", Nothing).Sized(200, 68) } },
        };
        App.Canvas(CanvasLayer.Normal).Add(window);
        grid.Reload(things.Length);
        grid.ScrollTo(10);
        Save("bag");
    }

    [Fact]
    public void Shop_page()
    {
        var page = new Page("街角小店", awning: Pal.Coral)
        {
            new Tabs("日用", "家具", "特惠"),
            new Row(20, equal: true) { Goods("MT305", 30, 7), Goods("F1012", 126, 2), Goods("CI1001", 0, 0) },
            new Heading("今天的需要", "全部 5 人"),
            new Row(48, equal: true) { new Need("icons/F3002", "饱腹", 0.82), new Need("signs/hint-chat", "聊天", 0.41) },
            new Card { new Picture("icons/M5").Sized(88, 88), new Column(6) { new Strong("用加速券马上回来"), new Note("还有 3 张") }, new Space(), new Button("用一张", Nothing).Sized(0, 68) },
            new Empty("箱子里空空的", "把暂时用不到的东西放进来吧"),
            new Row(24, equal: true) { new Button("再想想", Nothing).Sized(0, 112), new Button("购买", Nothing, Kind.Main).Sized(0, 112) },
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
    public void Talk()
    {
        var page = new Page("楼里少了一个音", "room/window-spring-evening")
        {
            new Sheet(760, gap: 12)
            {
                new Saying(new Face("lodger", "L037", "LD03701", "LD03702"), "温小满", "这里空了很久。没有人来按，它就把音收起来了。"),
                new Saying(new Face("lodger", "L004", "LD00401", "LD00402"), "罗大碗", "快按快按！", mine: true, Pal.Coral),
                new Saying(new Face("lodger", "L037", "LD03701", "LD03702"), "温小满", "……叮。"),
                new Saying(new Face("lodger", "L004", "LD00401", "LD00402"), "罗大碗", "哎？我怎么突然想喊「来了」？", mine: true, Pal.Coral),
                new Row { new Rating(3.5), new Rating(4, sign: "heart"), new Space(), new Paragraph("和<color=red>3</color>位住客聊几句") },
                new ListRow(new Avatar("icons/F1003", Pal.Honey) { Frame = "people/frame-vine" }, "刚出炉的橘子", "18级", Nothing) { new Round("signs/friends", Nothing) { Badge = "2" } },
                new ListRow(new Avatar("people/avatar-03"), "早安巡楼", "和<color=red>3</color>位住客聊几句", Nothing) { new Price("M1", 80), new Button("领取", Nothing, Kind.Main).Sized(0, 68) },
            },
        };
        App.Canvas(CanvasLayer.Normal).Add(page);
        Save("talk");
    }

    [Fact]
    public void Rewards()
    {
        Show(["MT211", "MT305", "F1012", "CI1001", "M1", "LG1018", "ER3007"], "reward");
        Show([.. Enumerable.Range(1, 13).Select(i => "M" + i)], "reward-many");

        void Show(string[] things, string name)
        {
            App.Canvas(CanvasLayer.Message).Add(new Reward("满载而归", [.. things.Select(id => Cell.Of(id, 12))]));
            Save(name);
        }
    }
}
