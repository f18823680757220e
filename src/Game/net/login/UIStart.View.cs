using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UIStart
{
    Label _invitation = null!;

    protected override Element View() => new Element
    {
        new TapPicture("pictures/title") { Tapped = OnTapClick, Name = "door" }.Fill(),
        new Picture("pictures/title-name").Box(40, 160, 1000, 280),
        (_invitation = new Label("轻点一下，推门回家", 46, bold: true) { Colour = Pal.Cream.Light, Rim = Pal.Plum.Dark }.Pin(Place.Bottom, 0, -142)),
        new Round("signs/settings", OnSettingClick).Sized(96, 96).Pin(Place.TopRight, -32, 36),
        new Label(typeof(UIStart).Assembly.GetName().Version!.ToString(3), 26) { Colour = Pal.Plum.Light }.Pin(Place.BottomLeft, 32, -32),
    }.Fill();

    /// <summary>The whole picture is the button.</summary>
    sealed class TapPicture(string source) : Element
    {
        readonly Picture picture = new(source);
        public Action? Tapped;

        protected override void OnCreated() => Add(picture.Fill());
        protected override void OnTouchClick(Touch touch) => Tapped?.Invoke();
    }
}
