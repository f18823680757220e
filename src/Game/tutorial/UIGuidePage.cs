using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Some pages of the guide book, shown by a lesson one after the other: <c>UIGuidePage.Show([4, 5])</c>. Each is thrown away like a card.</summary>
public sealed class UIGuidePage : Panel<UIGuidePage, List<int>>
{
    const float Side = 620, Throw = 0.5f, Tilt = 25;

    readonly Picture _image = new Picture().Sized(Side, Side), _imageTo = new Picture().Sized(Side, Side).Around(Place.Centre);
    readonly Label _title = new("", Ink.Title, true);
    readonly Paragraph _words = new("", Ink.Strong) { Align = Place.Top };
    readonly Label _pages = new("", Ink.Body) { Colour = Pal.Muted };
    Round _btnLeft = null!, _btnRight = null!;
    Button _hide = null!;
    int _index;

    protected override Element View() => new Element
    {
        new Window("看一眼", 940, 1320)
        {
            _image.Centred(), _title.Centred(), _words, new Space(),
            new Row(24) { (_btnLeft = new Round(Sign.Back, () => Leaf(-1)) { Name = "previous", Sound = "page" }), new Space(),
                _pages, new Space(), (_btnRight = new Round(Sign.Next, OnRightClick) { Name = "next", Sound = "page" }) },
            (_hide = new Button("明白了", Close, Kind.Main)).Sized(420, 112).Centred(),
        },
        _imageTo,
    }.Fill();

    /// <summary>A page that the book does not have is left out.</summary>
    List<CfgGuide> Rows => [.. What.Select(uid => ConfigManager.Instance._cfgGuides.Find(row => row.uid == uid)).OfType<CfgGuide>()];

    protected override void Begin()
    {
        _index = 0;
        foreach (int uid in What.Except(Rows.Select(row => row.uid))) Log.Info($"missing guide : {uid}");
    }

    public override void Refresh()
    {
        var rows = Rows;
        _imageTo.KillTweens();
        _imageTo.Active = false;
        if (rows.ElementAtOrDefault(_index) is { } row)
            (_image.Source, _title.Text, _words.Text) = (row.icon, row.page > 0 ? row.Title : row.SubName, GameTexts.ToColoredString(row.Content));
        _pages.Text = rows.Count > 1 ? $"{_index + 1}/{rows.Count}" : "";
        (_btnLeft.Active, _btnRight.Active, _hide.Active) = (_index > 0, _index < rows.Count - 1, _index >= rows.Count - 1);
    }

    void Leaf(int way)
    {
        _index += way;
        Refresh();
    }

    void OnRightClick()
    {
        var (page, at) = (_image.Source, InView.MiddleOf(_image));
        Leaf(1);
        (_imageTo.Source, _imageTo.Active, _imageTo.Turn, _imageTo.Position) = (page, !Motion.Less, 0, at);
        _imageTo.TurnTo(-Tilt, Throw);
        _imageTo.MoveBy(-1208, 582, Throw).Then(() => _imageTo.Active = false);
    }
}
