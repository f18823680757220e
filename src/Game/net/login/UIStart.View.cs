using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

partial class UIStart
{
    Dropdown _dropUpdate = null!;
    Field _server = null!;
    Label _invitation = null!, _whose = null!, _version = null!;
    Aside _afresh = null!;
    /// <summary>They lie over the same ones in the picture.</summary>
    readonly Picture _sleeper = new("opening/sleeper") { TakesTouch = false }, _window = new("opening/lit-window") { TakesTouch = false };

    protected override Element View() => new Element
    {
        new Door { Tapped = OnTapClick, Name = "door", TakesTouch = true }.Fill(),
        _sleeper.Around(Place.Bottom).Box(486, 658, 200, 160),
        _window.Box(515, 901, 170, 142),
        new Picture("pictures/title-name").Box(40, 160, 1000, 280),
        (_invitation = new Label("轻点一下，推门回家", 46, bold: true) { Colour = Pal.Cream.Light, Rim = Pal.Plum.Dark }.Pin(Place.Bottom, 0, -142)),
        (_whose = new Label("", Ink.Note, bold: true) { Colour = Pal.Cream.Light, Rim = Pal.Plum.Dark }.Pin(Place.Bottom, 0, -98)),
        new FullWindow
        {
            new Round("signs/settings", OnSettingClick) { Name = "settings" }.Sized(96, 96).Pin(Place.TopRight, -32, 36),
            (_version = new Label("", Ink.Note) { Colour = Pal.Plum.Light }.Pin(Place.BottomLeft, 32, -32)),
            (_dropUpdate = new Dropdown(Enum.GetNames<UpdatePath>()) { Name = "channel", OnSelect = OnChannelChange }).Pin(Place.TopLeft, 32, 40),
            (_server = new Field("服务器地址") { Name = "server", OnEnd = OnServerChange }).Sized(480, 0).Pin(Place.TopLeft, 32, 140),
            new Aside("signs/address-book", "去朋友的镇上", TownDialog.Show) { Active = GameManager.Instance.Travel != null }.Pin(Place.BottomLeft, 32, -76),
            (_afresh = new Aside("signs/refresh", "重新开始", OnResetUserClick).Pin(Place.BottomRight, -32, -24)),
        },
    }.Fill();

    /// <summary>The whole picture is the button.</summary>
    sealed class Door : Element
    {
        public Action? Tapped;

        // The house is not there yet: a page at the side stands beside this picture.
        protected override bool Opaque => true;
        protected override void OnCreated() => Add(new WidePicture("pictures/title"));
        protected override void OnTouchClick(Touch touch) => Tapped?.Invoke();
    }

    /// <summary>Small on purpose: nobody should come upon it by chance.</summary>
    sealed class Aside : Control
    {
        readonly string word;

        public Aside(string icon, string word, Action tapped)
        {
            (this.word, Tapped) = (word, tapped);
            Add(new Picture(icon).Box(0, 10, 36, 36));
        }

        public override string Says => word;
        protected override Vector2 Natural => new(48 + Ink.Width(word, Ink.Note, true), 56);
        protected override void Paint(SKCanvas c) => Ink.Text(c, word, 48, 28, Ink.Note, Pal.Mix(Pal.Cream.Light, Pal.Honey.Light, Risen), true);
    }
}
