using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>All stories of the house as books on shelves, one for each lodger who has some. Who has not told any yet has a book without a name.</summary>
public sealed class StoryAlbum : Window
{
    readonly GridView<StoryBook> _books;
    readonly Note _count = new();
    List<CfgLodgerStoryPackage> _packages = [];

    public StoryAlbum() : base("故事集")
    {
        Add(new Row { new Note("每位住客都有一本，读一篇，厚一点"), new Space(), _count });
        Add(_books = new GridView<StoryBook>(3) { Gap = 24, OnFill = (book, i) => book.Show(_packages[i]), OnTap = Open });
        Add(new Foot("books"));
    }

    /// <summary>Told whose stories are to be read.</summary>
    public Action<string>? OnOpen;

    void Open(StoryBook book)
    {
        if (book.Lodger != "") OnOpen?.Invoke(book.Lodger);
        else UIManager.ShowHint($"故事包{book.Says}未解锁", 3);
    }

    public void Show()
    {
        // What can be read comes first, the fullest book before all.
        _packages = [.. ConfigManager.Instance._cfgLodgerStoryPackages.Where(p => StoryBook.StoriesOf(p).Count > 0).OrderByDescending(StoryBook.Read)];
        _count.Text = $"读过 {_packages.Sum(StoryBook.Read)}/{_packages.Sum(p => StoryBook.StoriesOf(p).Count)}";
        _books.Reload(_packages.Count);
    }
}

public sealed class StoryBook : Plate
{
    readonly Cover _cover = new Cover().Fill(6, 6, 6, 6);
    readonly Picture _picture = new Picture().Box(98, 34, 124, 124);
    readonly Label _name = new Label("", Ink.Strong, true) { Align = Place.Centre, Least = 26 }.Box(56, 194, 208, 56);
    readonly Label _whose = new Label("", Ink.Note) { Align = Place.Centre, Colour = Pal.Muted }.Box(44, 246, 232, 40);
    readonly Label _count = new Label("", Ink.Note, true) { Align = Place.Centre, Colour = Pal.Good }.Box(44, 286, 232, 44);

    public StoryBook()
    {
        (Body, Radius) = (Body.Flat, 18);
        foreach (var part in new Element[] { _cover, _picture, _name, _whose, _count }) Add(part);
    }

    /// <summary>Empty while none of his stories is known.</summary>
    public string Lodger { get; private set; } = "";
    public override string Says => _name.Text;
    protected override System.Numerics.Vector2 Natural => new(296, 362);

    internal static List<CfgLodgerStoryProperty> StoriesOf(CfgLodgerStoryPackage package) =>
        [.. package.storiesId.Select(ConfigManager.Instance.GetLodgerStoryProperty).OfType<CfgLodgerStoryProperty>().Where(s => !s.IsCollection)];
    internal static int Read(CfgLodgerStoryPackage package) => StoriesOf(package).Count(StoryArchive.IsRead);

    public void Show(CfgLodgerStoryPackage package)
    {
        var who = ConfigManager.Instance.GetCfgLodgerByPackage(package.packageId);
        int read = Read(package), all = StoriesOf(package).Count;
        bool open = read > 0 && who != null;
        Lodger = open ? who!.id : "";
        (_cover.Tone, _cover.Open) = (open ? LodgerPicture.ToneOf(who!) : Pal.Sand, open);
        (_picture.Source, _picture.Alpha) = (open ? package.res : "signs/hint-question", open ? 1 : 0.25f);
        (_name.Text, _whose.Text, _count.Text) = (open ? package.Text("name") : "???", open ? who!.Name : "还没人讲过", $"{read}/{all}");
        _name.Colour = open ? Pal.Ink : Pal.Muted;
        Tip = open ? (package.Name, package.Desc) : null;
    }

    /// <summary>A cloth cover with its spine and a label.</summary>
    sealed class Cover : Part
    {
        public Tone Tone { get; set => Show(ref field, value); } = Pal.Sand;
        public bool Open { get; set => Show(ref field, value); }

        protected override void Paint(SKCanvas c)
        {
            Ink.Fill(c, Rect, 14, Tone.Base);
            Ink.Fill(c, new(0, 0, 26, Height), 14, Tone.Dark);
            Ink.Fill(c, new(16, 0, 26, Height), 0, Tone.Dark);
            Ink.Disc(c, (Width + 26) / 2, 90, 78, Tone.Light);
            Ink.Fill(c, new(42, 184, Width - 16, Height - 18), 14, Pal.Cream.Light);
            if (Open) Ink.Stroke(c, $"M40 12H{Width - 12}V{Height - 12}H40Z", Tone.Light, 2.5f, 10, 9);
        }
    }
}
