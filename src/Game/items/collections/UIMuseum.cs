using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

static class Exhibits
{
    extension(CfgMuseum piece)
    {
        public bool Unlocked => GameManager.selfGame._switchData.IsTargetSwitchUnlocked(piece.id);
        public string Words => GameTexts.ToColoredString(string.Join('\n', ConfigManager.Instance.GetCfgCollectionTxt(piece.text).Select(t => t.Text("content"))));
    }

    extension(CfgMuseumType shelf)
    {
        public List<CfgMuseum> Pieces => [.. ConfigManager.Instance._cfgMuseum.Where(p => p.tid == shelf.id).OrderByDescending(p => p.Unlocked)];
    }
}

/// <summary>What the town keeps of this house: things, books, oddities and papers. Each great achievement adds a piece.</summary>
public sealed class UIMuseum : Panel<UIMuseum, string?>
{
    internal const int Books = 2, Oddities = 3, Papers = 4;
    const float Head = 384;
    static readonly Vector2[] stands = [new(150, 234), new(410, 234), new(670, 234), new(930, 234)], frames = [new(150, 166), new(390, 148), new(640, 164), new(890, 156)];

    readonly Picture _room = new Picture().Pin(Place.Top).Sized(1080, 420);
    /// <summary>The first finds stand in the picture of their room, too.</summary>
    readonly Picture[] _shown = [.. stands.Select(_ => new Picture())];
    readonly Note _count = new();
    readonly Foot _foot = new();
    Tabs _tabs = null!;
    GridView<Piece> _pieces = null!;
    ListView<Shelf> _shelves = null!;
    List<CfgMuseum> _data = [];
    List<CfgMuseumType> _types = [];

    int Kind => _tabs.Selected + 1;

    protected override Element View()
    {
        var page = new Page("");
        page.Add(_room);
        foreach (var find in _shown) _room.Add(find);
        page.Add(Round.ToLeave(Close));
        page.Add(new Plaque("博物馆").At(140, 34));
        page.Add(new Sheet(Head)
        {
            (_tabs = new Tabs("旧物", "书", "怪东西", "纸片") { OnSelect = _ => Refresh() }),
            _count,
            (_pieces = new GridView<Piece>(3) { OnFill = (cell, i) => cell.Show(_data[i]) }),
            (_shelves = new ListView<Shelf> { OnFill = (row, i) => row.Show(_types[i]) }),
            _foot,
        });
        return page;
    }

    protected override void Begin()
    {
        if (int.TryParse(What, out int kind)) _tabs.Selected = Math.Clamp(kind - 1, 0, 3);
        GameManager.selfGame._switchData.CheckRecipe(Opens.Exhibit, Refresh);
    }

    public override void Refresh()
    {
        bool shelves = Kind is Books or Papers;
        _data = [.. ConfigManager.Instance._cfgMuseum.Where(p => p.type == Kind).OrderByDescending(p => p.Unlocked)];
        // Where most is missing comes first.
        _types = [.. ConfigManager.Instance._cfgMuseumType.Where(t => t.type == Kind && t.Pieces.Count > 0).OrderBy(Status)];
        _foot.Topic = Kind == Books ? "books" : "museum";
        _room.Source = $"museum/room-{Kind}";
        for (int i = 0; i < _shown.Length; i++)
        {
            _shown[i].Active = Kind != Books && _data.ElementAtOrDefault(i)?.Unlocked == true;
            if (!_shown[i].Active) continue;
            _shown[i].Source = _data[i].rsrc;
            var (at, size) = Kind switch { Papers => (frames[i], 170), Oddities => (stands[i] + new Vector2(0, 20), 130), _ => (stands[i], 186) };
            _shown[i].Box(at.X - size / 2, at.Y - size / 2, size, size);
        }
        int found = _data.Count(p => p.Unlocked);
        _count.Text = $"已有 {found}/{_data.Count}" + (found < _data.Count ? "。做成一件大成就，这里就多一件。" : "，都找齐了");
        (_pieces.Active, _shelves.Active) = (!shelves, shelves);
        _pieces.Reload(_data.Count);
        _shelves.Reload(_types.Count);
    }

    static int Status(CfgMuseumType shelf) => shelf.Pieces.TrueForAll(p => p.Unlocked) ? 2 : shelf.Pieces.Exists(p => p.Unlocked) ? 1 : 0;

    /// <summary>A stand, covered as long as nobody has found the piece.</summary>
    public sealed class Piece : Plate
    {
        readonly Picture image = new Picture().Pin(Place.Top, 0, 22).Sized(220, 220);
        readonly Label name = new Label("", Ink.Body, true) { Align = Place.Centre, Least = 24 }.Pin(Place.Bottom, 0, -20);

        public Piece()
        {
            Add(image);
            Add(name);
        }

        public override string Says => name.Text;
        protected override Vector2 Natural => new(0, 320);

        public void Show(CfgMuseum piece)
        {
            bool here = piece.Unlocked;
            image.Source = here ? piece.rsrc : "museum/covered";
            (name.Text, name.Colour) = (here ? piece.Name : "???", here ? Pal.Ink : Pal.Muted);
            Tapped = here ? () => UIMuseumDetail.Show(piece.id) : null;
        }
    }

    /// <summary>A bundle of books or papers.</summary>
    public sealed class Shelf : Plate
    {
        readonly Picture image = new Picture().Box(24, 20, 200, 200);
        readonly Strong name = new Strong().At(256, 40);
        readonly Label desc = new Label("", Ink.Body) { Wrap = true, Align = Place.TopLeft }.Box(256, 96, 560, 90);
        readonly Note count = new Note().At(256, 182);
        readonly Stamp complete = new Stamp("齐了").Pin(Place.BottomRight, -32, -20);

        public Shelf()
        {
            foreach (var part in new Element[] { image, name, desc, count, complete }) Add(part);
        }

        public override string Says => name.Text;
        protected override Vector2 Natural => new(0, 240);

        public void Show(CfgMuseumType shelf)
        {
            int found = shelf.Pieces.Count(p => p.Unlocked);
            image.Source = found > 0 ? shelf.rsrc : "museum/covered";
            (name.Text, desc.Text, count.Text) = (found > 0 ? shelf.Name : "???", found > 0 ? shelf.desc : "", $"{found}/{shelf.Pieces.Count}");
            complete.Active = found == shelf.Pieces.Count;
            Tapped = found > 0 ? () => UIMuseumBook.Show(shelf.id) : null;
        }
    }
}

/// <summary>One piece from near.</summary>
public sealed class UIMuseumDetail : Panel<UIMuseumDetail, string>
{
    readonly Picture _image = new Picture().Sized(360, 360);
    readonly Paragraph _desc = new();
    Window _window = null!;

    protected override Element View() => _window = new Window("", 860) { _image.Centred(), _desc };

    public override void Refresh()
    {
        if (ConfigManager.Instance._cfgMuseum.Find(p => p.id == What) is not { } piece) { Gone(); return; }
        (_window.Title, _image.Source, _desc.Text) = (piece.Name, piece.rsrc, piece.Words);
    }
}

/// <summary>The pieces of one bundle, page by page of its own paper. What is still missing is skipped.</summary>
public sealed class UIMuseumBook : Panel<UIMuseumBook, string>
{
    /// <summary>Writing that keeps to the lines of the paper.</summary>
    const float Letters = 43.4f;

    readonly Print _bookBg = new();
    readonly Picture _image = new Picture().Box(130, 44, 270, 270);
    readonly Column _words = new(0);
    readonly Label _name = new("", Letters, true);
    readonly Paragraph _text = new("", Letters);
    readonly Row _pages = new(12);
    Window _window = null!;
    List<CfgMuseum> _data = [];
    int _pageIndex;

    protected override Element View()
    {
        _words.Add(_name);
        _words.Add(_text);
        _bookBg.Add(_image);
        _bookBg.Add(_words);
        return _window = new Window("", 940)
        {
            _bookBg.Sized(756, 1344).Centred(),
            new Row { new Round(Sign.Back, () => Leaf(-1)) { Name = "previous", Sound = "page" }, new Space(), _pages, new Space(), new Round(Sign.Next, () => Leaf(1)) { Name = "next", Sound = "page" } },
        };
    }

    protected override void Begin() => _pageIndex = 0;

    public override void Refresh()
    {
        if (ConfigManager.Instance._cfgMuseumType.Find(t => t.id == What) is not { } shelf) { Gone(); return; }
        (_window.Title, _bookBg.Source, _data) = (shelf.Name, shelf.bg, shelf.Pieces);
        // Letters have their first line higher up, and no rings.
        _words.Box(shelf.type == UIMuseum.Papers ? 96 : 138, shelf.type == UIMuseum.Papers ? 330 : 365, 545, 0);
        var piece = _data[_pageIndex];
        (_image.Source, _name.Text, _text.Text) = (piece.rsrc, piece.Name, piece.Words);
        _pages.Refill();
        for (int i = 0; i < _data.Count; i++)
        {
            int page = i;
            _pages.Add(new Button($"{i + 1}", () => GoTo(page), i == _pageIndex ? Kind.Main : Kind.Plain) { Why = _data[i].Unlocked ? null : "这一页还没找到" }.Sized(88, 68));
        }
    }

    void GoTo(int page)
    {
        _pageIndex = page;
        Refresh();
    }

    void Leaf(int by)
    {
        int page = _pageIndex;
        do page = (page + by + _data.Count) % _data.Count; while (page != _pageIndex && !_data[page].Unlocked);
        GoTo(page);
    }
}
