using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

partial class UIOp
{
    /// <summary>They come when the page that has been loading is gone.</summary>
    readonly FullWindow _ways = new() { Active = false };
    readonly Element _content = new Element().Sized(View.Width, View.Height);
    readonly Iris _black = new() { Active = false };
    readonly Paper _wordsPanel = new Paper { Radius = 44, Active = false }.Box(40, 1630, 1000, 240);
    readonly Written _wordsTxt = new Written(size: 40).Fill(60, 40, 60, 40);
    readonly Onward _wordsArrow = new Onward { Active = false }.Sized(68, 68).Pin(Place.BottomRight, -26, -22);
    readonly Pressable _click = new Pressable { Active = false }.Sized(300, 300).Around(Place.Centre);
    readonly Hand _hand = new() { Active = false };

    public UIOp(IReadOnlyList<TutorialDialog> dialogs) => _dialogs = dialogs;

    protected override void OnCreated()
    {
        this.Fill();
        TakesTouch = true;
        Add(_content);
        Add(_black);
        _wordsPanel.Add(_wordsTxt);
        _wordsPanel.Add(_wordsArrow);
        Add(_wordsPanel);
        _click.WentDown = OnClick;
        _click.Add(_hand.Target = new Element().Sized(80, 60).Pin(Place.Centre));
        Add(_click);
        Add(_hand);
        _ways.Add(UIAccountChange.WayBack());
        _ways.Add(Round.ToSkip(OnSkipClick));
        Add(_ways);
        App.Current.Pictures.Prepare("signs/skip");
    }
}
