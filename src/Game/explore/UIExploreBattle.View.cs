using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

partial class UIExploreBattle
{
    const float Feet = 1420, Foot = 1676;
    /// <summary>How broad the picture of a blow is.</summary>
    const float Effect = 300, BossEffect = 420;

    readonly TravelStage _scene = new TravelStage(Feet, goesOn: true).Fill();
    readonly UIAgentInfo _enemy = new UIAgentInfo().Box(640, Feet - 400, 420, 420);
    readonly Element _effects = new Element { Touchable = false }.Fill();
    readonly Side _ours = new(false), _theirs = new(true);
    readonly Element _sides = new Element { Touchable = false }.Fill();
    readonly Written _aside = new(size: Ink.Strong) { Align = Place.Centre };
    readonly Caption _skill = new(), _words = new();
    Button _btnSpeed = null!, _btnPass = null!;

    protected override Element View()
    {
        TakesTouch = true;
        var page = new Element().Fill();
        page.Add(new Desk(goesOn: true) { TakesTouch = false });
        page.Add(_scene);
        page.Add(_enemy);
        _enemy.View.Shadow = true;
        page.Add(_effects);
        page.Add(_sides);
        foreach (var part in new Element[] { _ours.Box(16, 36, 512, 144), _theirs.Box(552, 36, 512, 144), new Picture("signs/fight-attack").Box(506, 76, 68, 68) }) _sides.Add(part);
        page.Add(_skill.Pin(Place.Top, 0, 770));
        page.Add(new Sheet(Foot));
        page.Add(new Row(24, equal: true)
        {
            (_btnSpeed = new Button("", OnSpeedClick)).Sized(0, 112),
            (_btnPass = new Button("跳过", OnPassClick, icon: "signs/skip")).Sized(0, 112),
        }.Box(46, Foot + 64, 988, 112));
        page.Add(_aside.Box(90, Foot + 46, 900, 150));
        page.Add(_words.Pin(Place.Bottom, 0, -92));
        return page;
    }

    /// <summary>Who it is and how much life is left.</summary>
    sealed class Side : Part
    {
        readonly bool right;
        readonly Avatar face = new();
        readonly Bar bar;
        readonly Label life = new Label("", Ink.Note, true) { Align = Place.Centre };
        string name = "";

        public Side(bool right)
        {
            this.right = right;
            Add(bar = new Bar(1, right ? Pal.Coral : Pal.Leaf));
            Add(life);
            Add(face);
            face.Box(right ? 366 : 2, 0, 144, 144);
            bar.Box(right ? 30 : 164, 74, 318, 30);
            life.Box(right ? 30 : 164, 68, 318, 40);
        }

        public override string Says => name;

        public int Most { get; set; }
        public int Life { get; set { field = Math.Max(0, value); ShowLife(); } }

        void ShowLife()
        {
            bar.Value = Most > 0 ? Life / (double)Most : 0;
            life.Text = $"{Numbers.Of(Life)}/{Numbers.Of(Most)}";
        }

        public void Show(string who, Portrait? portrait)
        {
            name = who;
            if (portrait != null) face.Face = portrait.Face;
            Repaint();
        }

        protected override float Spill => Ink.Reach(6);

        protected override void Paint(SKCanvas c)
        {
            var r = new SKRect(right ? 0 : 60, 6, right ? Width - 60 : Width, Height - 6);
            Ink.Shadow(c, r, 56, 6);
            Ink.Fill(c, r, 56, Pal.Cream.Base);
            Ink.Fitted(c, name, right ? 348 : 164, 42, Ink.Body, 300, Pal.Ink, true, right ? SKTextAlign.Right : SKTextAlign.Left);
        }
    }

    /// <summary>How much a blow has done; that of a skill has a colour of its own.</summary>
    sealed class Blow(string text, bool critical, Tone tone) : Part
    {
        public Vector2 From { get; init; }
        protected override Vector2 Natural => new(420, 170);
        protected override float Spill => 12;

        protected override void Paint(SKCanvas c)
        {
            if (critical) Ink.Rimmed(c, "暴击", Width / 2, 34, Ink.Title, Pal.Honey.Base);
            Ink.Rimmed(c, text, Width / 2, 104, critical ? 104 : 84, critical ? tone.Dark : tone.Base);
        }
    }

    /// <summary>A word on a dark band: the name of a skill, or how it ended.</summary>
    sealed class Caption : Part
    {
        readonly Picture sign = new Picture().Box(24, 10, 52, 52);
        readonly Label words = new("", Ink.Strong, true) { Colour = Pal.Cream.Light };

        public Caption()
        {
            Add(sign);
            Add(words);
            Active = false;
        }

        public override string Says => words.Says;
        protected override Vector2 Natural => new(words.Preferred.X + (sign.Source == "" ? 72 : 128), 72);

        public void Say(string text, string icon = "")
        {
            (words.Text, sign.Source, Active) = (Ink.OnDark(GameTexts.ToColoredString(text)), icon, true);
            words.Box(icon == "" ? 36 : 92, 0, words.Preferred.X, 72);
            Changed();
            if (icon == "") return;
            this.KillTweens();
            Alpha = 1;
            this.FadeTo(0, 0.3f).After(1.7f).Then(() => Active = false);
        }

        protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 36, Pal.Ink);
    }
}
