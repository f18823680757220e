using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>
/// Four sheets that the player fills in one after the other: his name, that of the house, its fairy, and all of it once more. The server has a look at each name.
/// </summary>
sealed class NamingForm : Element
{
    enum Sheet { You, House, Mascot, Card }

    const float Foot = 1744, Top = 988, Part = 0.61f;
    /// <summary>So much higher it all lies where the picture is the place beside it.</summary>
    const float Higher = 440;
    /// <summary>So far the fairies have to be dragged until the next one comes.</summary>
    const float Far = 61;
    const float Large = 46;

    readonly Action done;
    readonly SidePaper paper = new();
    readonly ComicPage scene = new ComicPage { Scale = new(Part) }.At(View.Width * (1 - Part) / 2, 24);
    readonly Written words = new Written().Box(84, Top, 912, 170);
    readonly TextField you = NameField().Box(258, 190, 444, 92), house = NameField().Box(194, 178, 536, 106);
    readonly UIAgentInfo mascot = new UIAgentInfo().Sized(300, 300).Around(Place.Bottom).At(462, 496);
    readonly Label mascotName = new("", Ink.Strong, bold: true) { Colour = Pal.Cream.Light, Rim = Pal.Cocoa.Dark };
    readonly Label[] lines = [.. Enumerable.Range(0, 3).Select(i => new Label("", 36, bold: i == 0) { Least = 24, Align = Place.BottomLeft }.Box(294, 122 + i * 70, 560, 54))];
    readonly Element face = new Element { Clips = true }.Box(64, 132, 176, 216);
    readonly Element[] sheets;
    readonly Button other, next;
    /// <summary>For a new house the first few; later those that the player has.</summary>
    List<string> fairies = [];
    Sheet sheet;
    int fairy;

    public NamingForm(Action done)
    {
        this.done = done;
        this.Fill();
        sheets =
        [
            new Element { new Print("opening/name-you").Fill(), you }.Sized(924, 460),
            new Element { new Print("opening/name-house").Fill(), house }.Sized(924, 460),
            new Swipe(Choose)
            {
                new Print("opening/name-mascot").Fill(),
                mascot,
                mascotName.Pin(Place.Top, 0, 96),
                new Round(Sign.Back, () => Choose(-1)) { Name = "fairy-before" }.Sized(96, 96).Pin(Place.Left, 34, 40),
                new Round(Sign.Next, () => Choose(1)) { Name = "fairy-after" }.Sized(96, 96).Pin(Place.Right, -34, 40),
            }.Sized(924, 560),
            new Element { new Picture("opening/name-card"), face, lines[0], lines[1], lines[2] }.Sized(924, 450),
        ];
        you.Entered = house.Entered = () => { App.Current.Input.Focus = null; GoOn(); };
        other = new Button("", OnOther).Box(78, Foot + 24, 450, 112);
        next = new Button("", OnNext, Kind.Main).Box(552, Foot + 24, 450, 112);
    }

    /// <summary>What is to be seen meanwhile.</summary>
    public int Picture => scene.Number;

    static GameData Own => GameManager.selfGame;
    static bool IsNew => Own._nickName == "";
    static TextField NameField() => new() { Hint = "写在这里", Longest = StaticData.LongestName, IsName = true, FontSize = Large };

    protected override void OnCreated()
    {
        Add(scene);
        Add(words);
        foreach (var one in sheets) Add(one.At(78, Foot - one.Height));
        Add(other);
        Add(next);
    }

    protected override void OnActivated()
    {
        App.Current.Agreed += GoOn;
        AtEnd(() => App.Current.Agreed -= GoOn);
    }

    public void Begin()
    {
        you.Text = Own._ownName;
        house.Text = Own._nickName;
        if (you.Text == "") you.Text = ConfigManager.Instance.GetRandomPlayerName();
        if (house.Text == "") house.Text = ConfigManager.Instance.GetRandomHouseName();
        Active = true;
        if (Page.HasRoom) Position.X = View.Seen.Right;
        fairies = [.. ConfigManager.Instance._cfgVisitFairy.Where((f, i) => IsNew ? i < StaticData.FirstFairies
            : f.id == Own._visitFairy || Own._switchData.IsTargetSwitchUnlocked(f.id)).Select(f => f.id)];
        fairy = Math.Max(0, fairies.IndexOf(Own._visitFairy));
        Choose(0);
        Show(Sheet.You);
    }

    void Show(Sheet which)
    {
        sheet = which;
        for (int i = 0; i < sheets.Length; i++) sheets[i].Active = i == (int)which;
        Motion.FadeIn(sheets[(int)which], 0.2f);
        scene.Number = which switch { Sheet.You => 6, Sheet.House => 7, _ => 8 };
        (other.Text, next.Text) = which switch
        {
            Sheet.You or Sheet.House => ("随便起一个", "就叫这个"),
            Sheet.Mascot => ("再想想名字", "就选它"),
            _ => ("再改改", "开张"),
        };
        other.Icon = which <= Sheet.House ? "signs/game-dice" : "";
        words.Write(which switch
        {
            Sheet.You => "钥匙上总得挂个名字。我们该怎么称呼你？",
            Sheet.House => $"好的，{you.Text}，\n那么，给你的公寓起一个名字吧。",
            Sheet.Mascot => $"好的，{Home}，这个名字还怪洋气的。那么，接下来再为你的公寓选一只吉祥物吧，以后他就是你的小帮手和对外形象大使了。",
            _ => "都写好了，灯也亮了。开张吧。",
        });
        if (which != Sheet.Card) return;
        UIStartAnim.Prepare();
        face.Refill(PlayerFaces.Of(Own._avatar).Sized(216, 216).Pin(Place.Centre));
        (lines[0].Text, lines[1].Text, lines[2].Text) = (you.Text, house.Text, $"ID {GameSaveLoad.UUID}");
    }

    /// <summary>"灯泡" is called "灯泡之家"; who has written that himself needs no more of it.</summary>
    string Home => house.Text.EndsWith("之家", StringComparison.Ordinal) || house.Text.EndsWith("公寓", StringComparison.Ordinal) ? house.Text : house.Text + "之家";

    /// <summary>A name is needed to go on.</summary>
    protected override void Tick()
    {
        var why = sheet switch { Sheet.You when you.Text.Trim() == "" => "先写个名字吧", Sheet.House when house.Text.Trim() == "" => "公寓名字不能为空噢", _ => null };
        if (next.Why != why) next.Why = why;
        Fit(you);
        Fit(house);
    }

    /// <summary>A long name is seen whole, and the caret behind it.</summary>
    static void Fit(TextField name)
    {
        float size = Math.Min(Large, Large * (name.Width - 4) / TextLayout.WidthOf(name.Text, Large, bold: true));
        if (name.FontSize != size) name.FontSize = size;
    }

    /// <summary>Beside the place, as pages stand there.</summary>
    protected override void LateTick()
    {
        bool aside = Page.HasRoom;
        scene.Active = !aside;
        Position = aside ? new(Motion.Nearer(Position.X, View.Seen.Right - View.Width), -Higher) : default;
    }

    protected override float Spill => View.Seen.Height;

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        if (!Page.HasRoom) return;
        canvas.Save();
        canvas.Translate(0, Higher);
        paper.Draw(canvas, alpha);
        paper.DrawEdge(canvas, alpha);
        canvas.Restore();
    }

    protected override void OnTouchClick(Touch touch) => words.Complete();

    void Choose(int step)
    {
        fairy = (fairy + step + fairies.Count) % fairies.Count;
        mascot.Show(AgentType.Fairy, fairies[fairy]);
        mascotName.Text = mascot.Who?.Name ?? "";
        if (step != 0 && !Motion.Less) mascot.PunchScale(0.08f, 0.3f, 4);
    }

    /// <summary>Enter alone: whoever still reads on with the space bar has not seen the names.</summary>
    bool GoOn()
    {
        next.Press();
        return true;
    }

    public void Back() { if (sheet > Sheet.You) Show(sheet - 1); }

    void OnOther()
    {
        if (sheet == Sheet.You) you.Text = ConfigManager.Instance.GetRandomPlayerName();
        else if (sheet == Sheet.House) house.Text = ConfigManager.Instance.GetRandomHouseName();
        else Show(sheet == Sheet.Mascot ? Sheet.House : Sheet.You);
    }

    void OnNext()
    {
        (you.Text, house.Text) = (you.Text.Trim(), house.Text.Trim());
        switch (sheet)
        {
            case Sheet.You: GameManager.network.InfoSetName("", own: you.Text, done: () => Show(Sheet.House)); break;
            case Sheet.Card: Finish(); break;
            default: Show(sheet + 1); break;
        }
    }

    void Finish()
    {
        if (house.Text == "") { UIManager.ShowHint("公寓名字不能为空噢", 3); Show(Sheet.House); return; }
        var chosen = fairies[fairy];
        GameManager.network.InfoSetName(house.Text, IsNew ? chosen : "", ended: () =>
        {
            if (Own._nickName != house.Text) { Show(Sheet.House); return; }
            if (Own._visitFairy != chosen) GameManager.network.InfoSetElf(chosen);
            done();
        });
    }

    /// <summary>Can be dragged to the side.</summary>
    sealed class Swipe(Action<int> moved) : Element
    {
        protected override void OnTouchDragBegin(Touch touch) { }

        protected override void OnTouchDragEnd(Touch touch)
        {
            float way = (touch.Position - touch.Start).X;
            if (Math.Abs(way) > Far) moved(way > 0 ? -1 : 1);
        }
    }
}
