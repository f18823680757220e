using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A keepsake from close up, or the first one of a lodger. The arrows lead to the others of the same lodger.</summary>
public sealed class UILodgerCollectionDetail : Panel<UILodgerCollectionDetail, string>
{
    readonly Picture _img = new Picture().Sized(360, 360).Pin(Place.Centre);
    readonly Label _name = new("", Ink.Big, true);
    readonly Paragraph _desc = new("", 34) { Align = Place.Top };
    Round _btnLeft = null!, _btnRight = null!;
    Window _window = null!;
    List<CfgLodgerStoryProperty> _allCollections = [];
    int _index;

    protected override Element View() => _window = new Window("珍藏", 940)
    {
        new Element
        {
            new Halo().Sized(460, 460).Pin(Place.Centre),
            _img,
            (_btnLeft = new Round(Sign.Back, () => GoTo(_index - 1)) { Name = "previous", Sound = "page" }).Pin(Place.Left),
            (_btnRight = new Round(Sign.Next, () => GoTo(_index + 1)) { Name = "next", Sound = "page" }).Pin(Place.Right),
        }.Sized(0, 500),
        _name.Centred(),
        _desc,
    };

    protected override void Begin()
    {
        _allCollections = ConfigManager.Instance.GetCfgCollectionsByLodger(ConfigManager.Instance.GetLodgerStoryProperty(What)?.lodger ?? What).FindAll(Keepsakes.IsFound);
        if (_allCollections.Count > 0) GoTo(_allCollections.FindIndex(c => c.storyId == What));
        else
        {
            UIManager.ShowHint("住客暂无收集物", 3);
            Hide();
        }
    }

    void GoTo(int index)
    {
        _index = Math.Clamp(index, 0, _allCollections.Count - 1);
        (_btnLeft.Active, _btnRight.Active) = (_index > 0, _index < _allCollections.Count - 1);
        var thing = _allCollections[_index];
        var page = Keepsakes.PageOf(thing.storyId);
        _window.Title = ConfigManager.Instance.GetCfgLodger(thing.lodger)?.Name ?? "";
        (_img.Source, _name.Text, _desc.Text) = (page?.paperImg ?? "", page?.PaperTitle ?? "", GameTexts.ToColoredString(page?.Context ?? ""));
        GameManager.storage.DeleteLodgerCollection(thing.storyId);
    }

    sealed class Halo : Part
    {
        protected override void Paint(SkiaSharp.SKCanvas c)
        {
            Ink.Disc(c, Width / 2, Height / 2, Width / 2, Pal.Honey.Light);
            Ink.Disc(c, Width / 2, Height / 2, Width / 2 - 24, Pal.Cream.Light);
        }
    }
}

/// <summary>A lodger has just handed over a keepsake.</summary>
public sealed class UILodgerCollectionGet : PrizePanel<UILodgerCollectionGet, string>
{
    protected override Prize? PrizeFor(string id)
    {
        if (ConfigManager.Instance.GetLodgerStoryProperty(id) is not { } thing || Keepsakes.PageOf(thing.storyId) is not { } page) return null;
        AudioManager.PlayAudioEffect(AudioNameEnum.StoryUnlock);
        var news = new StorageData.NoticeData { simple = "{0}的珍藏增加了", name = ConfigManager.Instance.GetCfgLodger(thing.lodger)?.Key("name") ?? "", notice = page.Key("paperTitle"), lodger = thing.lodger };
        GameManager.storage.AddNotice(news);
        return new Prize("新珍藏", new Picture(page.paperImg), page.PaperTitle, news.Title, moment: Moment.Keepsake)
        {
            Extra = new Button("细看", OnDetailClick).Sized(260, 68),
        };
    }

    void OnDetailClick()
    {
        UILodgerCollectionDetail.Show(What);
        Hide();
    }
}
