using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

partial class UIClerkDetail
{
    const int MostSkills = 3;
    const float Paper = 736, Foot = 1544;

    readonly Halo _halo = new Halo().Box(80, 210, 420, 420);
    readonly UIAgentInfo _clerk = new UIAgentInfo().Box(100, 244, 380, 364);
    readonly Grade _rare = new Grade().Box(60, 160, 100, 40);
    readonly Rating _stars = new Rating(size: 44).At(152, 158);
    readonly Bar _sp = new Bar().Box(64, 21, 186, 22);
    readonly Label _spText = new Label("", Ink.Note, true) { Align = Place.Right }.Box(250, 0, 122, 64);
    readonly Label _sex = new("", Ink.Strong, true);
    readonly ClerkAbility _clerkAbility = new ClerkAbility().Box(604, 176, 452, 530);
    readonly ClerkSkill[] _skills = [.. Enumerable.Range(0, MostSkills).Select(i => new ClerkSkill().Box(46 + i * 335, 40, 318, 104))];
    readonly Label _num = new("", Ink.Body, true) { Colour = Pal.Muted };
    readonly Note _fragEmpty = new Note("还没有绒毛，罐头里会有，营地小店也卖") { Align = Place.Centre }.Box(0, 1640, Engine.View.Width, 184);
    Field _clerkName = null!;
    Round _btnLeft = null!, _btnRight = null!, _btnFire = null!, _btnFragGet = null!;
    ClerkFeeding _levelDetail = null!;
    ClerkStar _starDetail = null!;
    Chips _strips = null!;
    ClerkStrip _clerkScroll = null!;
    ListView<Cell> _fragScroll = null!;

    protected override Element View()
    {
        var page = new Page("");
        page.Add(new Scene().Fill(0, 0, 0, Engine.View.Height - Paper - 40));
        page.Children[^1].ToBack();

        page.Add((_clerkName = new Field("名字", longest: 12) { OnEnd = OnNameChange, Name = "clerkName" }).Box(140, 34, 360, 84));
        _clerkName.Input.IsName = true;
        _clerkName.Add(_sex);
        _clerkName.Add(new Picture("signs/edit").Sized(48, 48));
        page.Head.Add(new Round("signs/training", OnTrainClick) { Word = "训练" });
        page.Head.Add(_btnFire = new Round("signs/hint-move-out", OnFireClick) { Word = "解雇" });
        page.Head.Add(_btnFragGet = new Round("icons/M9", OnFragGetClick) { Word = "开罐头" });
        foreach (var part in new Element[] { _halo, _clerk, _rare, _stars, _clerkAbility }) page.Add(part);
        page.Add(new Pressable { Tapped = OnClerkAnimClick }.Box(140, 230, 300, 370));
        page.Add((_btnLeft = new Round(Sign.Back, OnLeftClick) { Name = "clerkLeft", Sound = "page" }).At(20, 378));
        page.Add((_btnRight = new Round(Sign.Next, OnRightClick) { Name = "clerkRight", Sound = "page" }).At(498, 378));
        page.Add(new Pill { new Picture("signs/fight-speed").Box(14, 10, 44, 44), _sp, _spText }.Box(96, 622, 392, 64));

        var sheet = new Sheet(Paper);
        foreach (var skill in _skills) { sheet.Add(skill); skill.Tapped = () => OnSkillClick(skill); }
        sheet.Add((_levelDetail = new ClerkFeeding(RefreshLevelAbility)).Box(46, 180, 988, 590));
        sheet.Add((_starDetail = new ClerkStar()).Box(46, 180, 988, 590));
        page.Add(sheet);

        page.Add(new Shelf().Fill(0, Foot));
        page.Add((_strips = new Chips("毛球", "绒毛") { OnSelect = _ => RefreshStrip() }).At(46, Foot + 22));
        page.Add(new Row { _num, new Button("全部", OnAllClick).Sized(154, 68) }.Pin(Place.TopRight, -46, Foot + 18));
        page.Add((_clerkScroll = new ClerkStrip(c => ShowClerk(c.gID))).Box(0, 1646, Engine.View.Width, 220));
        page.Add((_fragScroll = new ListView<Cell>(sideways: true) { OnFill = ShowFrag, OnTap = cell => OnFragClick(cell.Id), Padding = 24 }).Box(22, 1646, Engine.View.Width - 22, 220));
        page.Add(_fragEmpty);
        return page;
    }

    /// <summary>The cats' house, pale so that the clerk leads.</summary>
    sealed class Scene : Element
    {
        public Scene()
        {
            Clips = true;
            Add(new Backdrop("areas/cathouse", indoors: true).Box(-960, -470, 3240 * 0.86f, 1920 * 0.86f));
            Add(new Mist().Fill());
        }

        sealed class Mist : Part { protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 0, Pal.Cream.Base.WithAlpha(110)); }
    }

    sealed class Halo : Part
    {
        public Quality Quality { get; set => Show(ref field, value); }

        protected override void Paint(SKCanvas c)
        {
            float r = Width / 2;
            Ink.Disc(c, r, r, r, Cell.ToneOf(Quality).Light.WithAlpha(170));
            Ink.Disc(c, r, r, r * 0.76f, Pal.Cream.Light.WithAlpha(130));
            LodgerPicture.Shade(c, r, r * 1.82f, r * 0.56f);
        }
    }

    sealed class Pill : Part { protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, Height / 2, Pal.Cream.Light.WithAlpha(235)); }

    sealed class Shelf : Part { protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 0, Pal.Sand.Light); }
}
