using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Tests.Game;

/// <summary>Every part of the kit on one sheet of 2160 x 3720.</summary>
sealed class KitSheet : Element
{
    const float L = 80, R = 1120, Right = 2080;
    readonly SKPaint ground = new() { Color = Pal.Cream.Base };

    public Button Hovered = null!;
    public Field Written = null!;
    public Dropdown Opened = null!;
    public readonly List<Control> Pressed = [];

    public KitSheet()
    {
        this.Sized(2160, 3720);
        Add(new Label("界面部件", Ink.Big, true).Box(L, 45, 600, 100));
        Note("有描边的可以点，没有描边的只用来看", Right, 103, 1, Ink.Body);
        Colours();
        Windows();
        Buttons();
        Choices();
        Forms();
        Bars();
        Marks();
        People();
        Cells();
        Bubbles();
        Messages();
        Main();
    }

    protected override void Draw(SKCanvas canvas, float alpha) => canvas.DrawRect(Rect, ground);

    void Title(string name, string parts, float x, float cy)
    {
        var title = new Label(name, Ink.Body, true);
        Add(title.Around(Place.Left).At(x, cy));
        Add(new Label(parts, Ink.Note) { Colour = Pal.Muted }.Around(Place.Left).At(x + title.Width + 16, cy));
    }

    void Note(string text, float x, float cy, float side = 0.5f, float size = 26) =>
        Add(new Label(text, size) { Colour = Pal.Muted }.Around(new(side, 0.5f)).At(x, cy));

    void Colours()
    {
        (string, Tone)[] all = [("可可", Pal.Cocoa), ("奶油", Pal.Cream), ("沙", Pal.Sand), ("蜂蜜", Pal.Honey), ("珊瑚", Pal.Coral), ("玫瑰", Pal.Rose), ("叶", Pal.Leaf), ("薄荷", Pal.Mint), ("天", Pal.Sky), ("暮", Pal.Dusk), ("梅", Pal.Plum), ("砖", Pal.Brick)];
        for (int i = 0; i < all.Length; i++)
        {
            Add(new Swatch(all[i].Item2).Box(L + i * 168, 168, 152, 84));
            Note(all[i].Item1, L + 76 + i * 168, 280);
        }
    }

    void Windows()
    {
        Title("窗口", "Frame, Ribbon, Close, Back", L, 360);
        var frame = new Frame(new Column(), 760, 420);
        frame.Add(new Ribbon("标题").Pin(Place.Top, 0, 6).Around(Place.Centre));
        frame.Add(new Round(Sign.Close, Nothing, Pal.Coral).Pin(Place.TopRight, -34, 26).Around(Place.Centre));
        frame.Add(new Label("窗口是一张纸，压在沙色的衬底上。缎带缝在上边正中，关闭在右上角，动作在下边。") { Wrap = true, Align = Place.TopLeft }.Box(60, 100, 640, 100));
        frame.Add(new Button("以后", Nothing).Box(60, 290, 260, 88));
        frame.Add(new Button("好的", Nothing, Kind.Main).Box(440, 290, 260, 88));
        Put(frame, L, 440, 760, 420);
        Add(new Round(Sign.Back, Nothing).Box(918, 458, 84, 84));
        Note("返回", 960, 571);
        var pressed = new Round(Sign.Close, Nothing, Pal.Coral).Box(918, 618, 84, 84);
        Add(pressed);
        Pressed.Add(pressed);
        Note("按下", 960, 732);
    }

    /// <summary>Windows place themselves in a view; so one is laid where its middle comes to stand right.</summary>
    void Put(Element part, float x, float y, float width, float height) => Add(new Element { part }.Box(x, y - (View.Height - height) * 0.45f, width, View.Height));

    static void Nothing() { }

    void Buttons()
    {
        Title("按钮", "Button", R, 360);
        (string, float, float, float)[] columns = [("大 112", R, 232, 112), ("中 88", 1370, 185, 88), ("小 68", 1571, 137, 68), ("悬停", 1725, 170, 88), ("按下", 1911, 169, 88)];
        for (int i = 0; i < columns.Length; i++)
        {
            var (name, x, w, h) = columns[i];
            Note(name, x + w / 2, 405);
            for (int k = 0; k < (i < 3 ? 4 : 3); k++)
            {
                var button = new Button(k switch { 0 => "收下", 1 => "取消", 2 => "退租", _ => "未开放" }, Nothing, k switch { 0 => Kind.Main, 2 => Kind.Danger, _ => Kind.Plain }) { Enabled = k < 3 };
                Add(button.Box(x, 486 + k * 134 - h / 2, w, h));
                if (i == 3 && k == 0) Hovered = button;
                if (i == 4) Pressed.Add(button);
            }
        }
    }

    void Choices()
    {
        Title("页签", "Tabs", L, 1007);
        var tabs = new Tabs("道具", "家具", "礼物");
        tabs[1].Dot = true;
        Add(tabs.Box(L, 1044, 960, 94));
        Title("分类", "Chip", L, 1193);
        Add(new Chips("全部", "食物", "工具").At(L, 1225));
        Title("标签", "Tag", 580, 1193);
        Add(new Row(14) { new Tag("早起"), new Tag("爱干净", Pal.Mint), new Tag("怕吵", Pal.Dusk), new Tag("甜食派", Pal.Rose) }.At(580, 1231));
    }

    void Forms()
    {
        Title("开关", "Toggle", L, 1343);
        Add(new Toggle(true).At(L, 1380));
        Add(new Toggle().At(222, 1380));
        Title("滑块", "Slider", 420, 1343);
        Add(new Slider(0.6).Box(420, 1378, 270, 64));
        Title("数量", "Stepper", 760, 1343);
        Add(new Stepper().Box(760, 1366, 280, 88));
        Title("输入", "Field", L, 1521);
        Add(new Field("给房客起个昵称").Box(L, 1555, 460, 86));
        Add((Written = new Field { Text = "小满" }).Box(L, 1660, 460, 86));
        Title("滚动条", "ScrollBar", L, 1814);
        var list = new Scroll();
        list.Content.Sized(400, 600);
        foreach (var (text, i) in new[] { "按时交租", "换一盏台灯", "请邻居喝茶", "给花浇水" }.Select((t, i) => (t, i))) list.Add(new Label(text).At(4, i * 60 - 2));
        Add(new Card(padding: 24) { new Column { list } }.Box(L, 1851, 460, 200));
        Title("下拉", "Dropdown", 600, 1521);
        Add(new Dropdown("按品质", "按数量", "按时间").Box(600, 1555, 440, 84));
        Add((Opened = new Dropdown("按品质", "按数量", "按时间")).Box(600, 1660, 440, 84));
    }

    void Bars()
    {
        Title("进度", "Level, Need, Stamina, Health", R, 1007);
        Add(new Level(12, 640, 900).Box(R, 1049, 960, 72));
        Add(new Need("icons/F3002", "饱腹", 0.82).Box(R, 1157, 450, 48));
        Add(new Need("signs/hint-chat", "聊天", 0.41).Box(1630, 1157, 450, 48));
        Add(new Need("signs/music-on", "乐趣", 0.18).Box(R, 1234, 450, 48));
        Add(new Health(0.7).Box(1630, 1230, 450, 56));
        Add(new Label("体力").Box(R, 1311, 80, 50));
        Add(new Stamina(4.5) { Cost = 2 }.Box(1204, 1324, 366, 25));
        Title("载入", "Spinner", 1630, 1336);
        Add(new Spinner().Box(1974, 1288, 92, 92));
        Title("价格", "Price", R, 1439);
        Add(new Price("M1", 126).At(R, 1473));
        Add(new Price("M1", 126) { Old = 180 }.At(1290, 1473));
        Add(new Price("M2", 980) { Due = true }.At(1520, 1473));
        Note("不够", 1572, 1546);
        Title("倒计时", "Countdown", 1720, 1439);
        Add(new Countdown { Left = 194_400 }.At(1720, 1473));
        Add(new Countdown { Left = 2712 }.At(1910, 1473));
    }

    void Marks()
    {
        Title("提醒", "Dot, Badge, Flag, Stamp", R, 1613);
        Element[] all = [new Badge(), new Badge("3"), new Badge { Count = 120 }, new Badge("新"), new Flag("七折", Pal.Coral), new Flag("使用中"), new Stamp("售罄"), new Tick()];
        float[] x = [1140, 1210, 1285, 1360, 1466, 1598, 1752, 1856];
        for (int i = 0; i < all.Length; i++) Add(all[i].Around(Place.Centre).At(x[i], 1680));
    }

    static Avatar Head(string lodger, Tone tone) => new(new Face("lodger", lodger, $"LD{lodger[1..]}01", $"LD{lodger[1..]}02"), tone);

    void People()
    {
        Title("头像", "Avatar", R, 1785);
        Add(Head("L037", Pal.Mint).Box(1120, 1834, 128, 128));
        Add(Head("L002", Pal.Sky).Box(1264, 1858, 104, 104));
        Add(Head("L003", Pal.Honey).Box(1384, 1874, 88, 88));
        Title("列表行", "ListRow", 1540, 1785);
        Add(new ListRow(Head("L001", Pal.Mint), "钟守正", "嫌收音机太响", Nothing).Box(1540, 1838, 540, 112));
    }

    void Cells()
    {
        Title("物品格", "Cell", L, 2117);
        (string, Cell)[] cells =
        [
            ("平常", new("icons/MT305", Quality.N, 24)), ("新得到", new("icons/F1012", Quality.R, 6) { New = true }), ("选中", new("icons/F3002", Quality.SR, 2) { Selected = true }),
            ("勾选", new("icons/MT211", Quality.N, 35) { Picked = true }), ("使用中", new("icons/PC001", Quality.R) { Flag = "使用中" }), ("锁定", new("signs/key", Quality.SSR, 1) { Locked = true }),
            ("售罄", new("icons/CI1001") { Stamp = "售罄" }), ("空格", new()), ("未解锁", new() { Locked = true }),
        ];
        for (int i = 0; i < cells.Length; i++)
        {
            Add(cells[i].Item2.At(L + i * 228.5f, 2160));
            Note(cells[i].Item1, L + 86 + i * 228.5f, 2367);
        }
        Title("品质框", "N R SR SSR UR", L, 2452);
        string[] things = ["icons/MT303", "icons/ER3014", "icons/LG1018", "icons/LG1005", "icons/ER3007"];
        for (int i = 0; i < 5; i++) Add(new Cell(things[i], (Quality)i).At(L + i * 197, 2494));
    }

    void Bubbles()
    {
        Title("气泡", "Tooltip, Speech, Wish, Toast", R, 2452);
        Add(new Tooltip("守夜热牛奶", "喝一杯热的，心情会慢慢变好。").At(R, 2494));
        Add(new Wish("icons/LG1005").At(1602, 2560));
        Add(new Toast("收到房租 320", "M1").At(1738, 2538));
        Add(new FigureView("clerk", "C002").Box(1120, 2776, 130, 140));
        Add(new Speech("欢迎回家！今天有三封信。", "花球").Box(1280, 2728, 360, 172));
        Add(new Speech("谁把灯关了？", "程一页", left: false).Box(1667, 2728, 285, 172));
        Add(Head("L002", Pal.Sky).Box(1992, 2804, 88, 88));
    }

    void Messages()
    {
        Title("消息框", "MessageBox", L, 2748);
        foreach (var (box, x) in new[] { (new MessageBox(460).Show("补货了", "小店的货架满了，去看看吧。", "好的"), L), (new MessageBox(460).Show("真的退租吗？", "温小满会在明天早上搬走。", "退租", "再想想", Kind.Danger), 580) })
        {
            box.First<Veil>()!.Active = false;
            Put(box, x, 2788, 460, 400);
        }
        Title("空状态", "Empty", L, 3288);
        Add(new Card { new Empty("还没有信", "明天再来看看吧") }.Box(L, 3324, 460, 330));
        Title("引导", "Mask, Hand", 580, 3288);
        var rent = new Button("收房租", Nothing, Kind.Main).Box(90, 54, 220, 88);
        var lesson = new Element { rent, new Mask { Target = rent }, new Hand().At(270, 130) };
        lesson.Clips = true;
        Add(lesson.Box(580, 3324, 460, 330));
        Title("收获", "Reward", R, 2978);
        var reward = new Reward("收获", [new("icons/M1") { Count = 500 }, new("icons/F1012", Quality.R) { Count = 2 }, new("icons/LG1005", Quality.SSR) { Count = 1 }]);
        reward.First<Veil>()!.Active = false;
        var place = new Element { reward }.Box(R, 3046, 1454, 620);
        place.Scale = new(0.66f);
        Add(place);
    }

    void Main()
    {
        Title("主界面", "Purse", R, 3508);
        Add(new Purse("M1", Nothing) { Amount = 12_860 }.Box(R, 3558, 330, 64));
        Title("下边的画", "Foot", 1600, 3508);
        Add(new Column { new Foot("letters") }.Box(1600, 3460, 960, 480));
        Children[^1].Scale = new(0.5f);
    }

    sealed class Swatch(Tone tone) : Painted
    {
        protected override void Paint(SKCanvas c)
        {
            Ink.Fill(c, Rect, 18, tone.Base);
            if (tone == Pal.Cream || tone == Pal.Sand) Ink.Rim(c, Rect.Grown(-1), 18, Pal.Sand.Dark, 2);
            Ink.Fill(c, Ink.Box(10, 48, 62, 26), 10, tone.Light);
            Ink.Fill(c, Ink.Box(80, 48, 62, 26), 10, tone.Dark);
        }
    }
}
