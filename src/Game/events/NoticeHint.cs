using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>News of a lodger, or of something new that can be made: a note with a picture slides in, rests and slides out. Touches pass through it; the notice board keeps what it said.</summary>
public sealed class NoticeHint : Part
{
    const float Wide = 720, High = 168, Step = 190, Top = 560, Stays = 1.4f;

    readonly Label title = new("", Ink.Body, true) { Least = 26 }, text = new("", Ink.Note) { Colour = Pal.Muted, Cuts = true };
    readonly StorageData.NoticeData notice;
    /// <summary>He has had time to read it, or it has come twice.</summary>
    bool told;

    NoticeHint(StorageData.NoticeData notice, bool again)
    {
        (this.notice, told) = (notice, again);
        TakesTouch = false;
        (title.Text, text.Text) = (notice.Title, notice.Text);
        Add(new NoticePicture(notice).Box(20, 20, 128, 128));
        Add(title.Box(176, text.Text == "" ? 58 : 34, 520, 48));
        Add(text.Box(176, 90, 520, 44));
    }

    public override string Says => title.Text;
    protected override Vector2 Natural => new(Wide, High);
    protected override float Spill => Ink.Reach(8);

    public static void Show(CfgLodger lodger, string title, string text = "") => Tell(new() { simple = title, name = lodger.Key("name"), notice = text, lodger = lodger.id });

    /// <summary>Somebody has found out how to make it.</summary>
    public static void Show(CfgRecipe recipe) => Tell(new()
    {
        simple = $"获得了新的{recipe.recipeType switch { 1 => "服装", 2 => "家具", 3 => "设施", _ => "" }}配方",
        notice = ConfigManager.Instance.GetCfgProp(recipe.rewardId)?.Key("name") ?? "",
        thing = recipe.rewardId,
    });

    static void Tell(StorageData.NoticeData notice)
    {
        GameManager.storage.AddNotice(notice);
        var canvas = App.Current.Canvas(CanvasLayer.Message);
        if (canvas.First<Notes>() is not { } notes) canvas.Add(notes = new());
        notes.Add(notice);
    }

    /// <summary>Where a note would lie over what the player does, it waits until he is back in the house. Of many the last ones come. Whoever leaves the house leaves them there.</summary>
    sealed class Notes : Node
    {
        const int Most = 3;
        readonly List<(StorageData.NoticeData Notice, bool Again)> waiting = [];
        readonly List<NoticeHint> shown = [];

        public static bool MustWait => GameManager.Instance.NewsWait || UIManager.IsBusy;

        public void Add(StorageData.NoticeData notice, bool again = false)
        {
            waiting.Add((notice, again));
            if (waiting.Count > Most) waiting.RemoveAt(0);
        }

        protected override void Tick()
        {
            if (waiting.Count == 0 || MustWait) return;
            AudioManager.PlayCustomAudioEffect("Audio/Common/wish");
            foreach (var (notice, again) in waiting) Come(new(notice, again));
            waiting.Clear();
        }

        void Come(NoticeHint note)
        {
            shown.RemoveAll(n => !n.Exists);
            // The first place that is free.
            int place = Enumerable.Range(0, shown.Count + 1).First(i => !shown.Exists(n => n.Position.Y == Top + i * Step));
            shown.Add(note);
            const float middle = (Engine.View.Width - Wide) / 2;
            App.Current.Canvas(CanvasLayer.Message).Add(note.At(Motion.Less ? middle : Engine.View.Seen.Right, Top + place * Step));
            (Motion.Less ? Motion.FadeIn(note, 0) : note.MoveToX(middle, 0.5f, Ease.OutCubic)).Then(() => note.Call(note.Leave, Stays));
        }
    }

    /// <summary>Somebody has opened a panel meanwhile: what he could not read comes again, but not each time that he is back for a moment.</summary>
    protected override void Tick()
    {
        if (!Notes.MustWait) return;
        if (!told && !GameManager.storage._noticesRead) App.Current.Canvas(CanvasLayer.Message).First<Notes>()?.Add(notice, again: true);
        Destroy();
    }

    void Leave()
    {
        told = true;
        (Motion.Less ? Motion.FadeOut(this, 0) : this.MoveToX(Engine.View.Seen.Left - Wide, 0.5f, Ease.InCubic)).Then(Destroy);
    }

    protected override void Paint(SKCanvas c)
    {
        Ink.Shadow(c, Rect, 30, 8);
        Ink.Fill(c, Rect, 30, Pal.Cream.Light);
        Ink.Rim(c, Rect, 30, Pal.Ink);
    }
}

/// <summary>Whom or what the news is about.</summary>
sealed class NoticePicture : Element
{
    /// <param name="large">From head to foot.</param>
    public NoticePicture(StorageData.NoticeData notice, bool large = false)
    {
        if (ConfigManager.Instance.GetCfgLodger(notice.lodger) is { } who)
        {
            var lodger = new LodgerPicture(large ? 36 : 20, stage: large);
            lodger.Show(who);
            Add(lodger.Fill());
        }
        if (notice.thing == "") return;
        float side = large ? 320 : 128;
        var thing = new UIProp { TakesTouch = false }.Sized(side, side).Pin(Place.Centre);
        thing.Show(new PropData(notice.thing, 0, recipe: ConfigManager.Instance.GetCfgRecipeByReward(notice.thing) != null));
        Add(thing);
    }
}

partial class StorageData
{
    const int MostNotices = 6;

    /// <summary>What happened in the house lately, the oldest first.</summary>
    public sealed class NoticeData
    {
        /// <summary>Words, or the key of a text of the tables. The short ones say {0} for the name.</summary>
        public string notice = "", simple = "", name = "";
        /// <summary>Whom or what it is about.</summary>
        public string lodger = "", thing = "";

        static LocalizationManager Texts => App.Current.Single<LocalizationManager>();
        public string Title => simple.Replace("{0}", Texts.GetStringByKey(name));
        public string Text => Texts.GetStringByKey(notice).Replace("[", "").Replace("]", "");
    }

    public List<NoticeData> _notices = [];
    public bool _noticesRead;
    /// <summary>So many have come since the player has read them.</summary>
    public int _newNotices;

    public void AddNotice(NoticeData notice)
    {
        _newNotices = _noticesRead ? 1 : _newNotices + 1;
        if (_notices.Count >= MostNotices) _notices.RemoveAt(0);
        _notices.Add(notice);
        _noticesRead = false;
        Save();
        EventController.Invoke(EnumEvent.OnNoticeChange);
    }

    public void ReadNotices()
    {
        if (_noticesRead) return;
        _noticesRead = true;
        Save();
        EventController.Invoke(EnumEvent.OnNoticeChange);
    }
}

/// <summary>The notice board of the house: a page for each of the latest news, the newest first.</summary>
public sealed class UINotice : Panel<UINotice>
{
    const float Wide = 924, High = 800;

    readonly Scroll _scroll = new Scroll(horizontal: true, vertical: false) { PageLength = Wide }.Sized(Wide, High);
    readonly Dots _points = new();
    readonly Empty _empty = new("今天还很安静", "住客有了新鲜事，会记在这里");

    protected override Element View()
    {
        _points.OnSelect = i => _scroll.Page = i;
        return new Window("楼里的事") { _scroll, _points.Centred(), _empty, new Foot("papers") };
    }

    /// <summary>What comes while somebody reads waits until he opens it again: the pages would move on under his eyes.</summary>
    protected override void Begin()
    {
        _scroll.Offset = default;
        var notices = GameManager.storage._notices;
        _scroll.Active = _points.Active = notices.Count > 0;
        _empty.Active = notices.Count == 0;
        _points.Count = notices.Count;
        _scroll.Content.Refill(Enumerable.Reverse(notices).Select((notice, i) => new News(notice).Box(i * Wide, 0, Wide, High)));
        _scroll.Content.Size = new(notices.Count * Wide, High);
        GameManager.storage.ReadNotices();
    }

    protected override void Tick() => _points.On = _scroll.Page;

    sealed class News : Element
    {
        const float Picture = 560;

        public News(StorageData.NoticeData notice)
        {
            Add(new NoticePicture(notice, large: true).Box(0, 0, Wide, Picture));
            Add(new Strong(notice.Title) { Align = Place.Centre }.Box(0, Picture + 32, Wide, 60));
            Add(new Paragraph(notice.Text) { Align = Place.Top }.Box(40, Picture + 108, Wide - 80, High - Picture - 108));
        }
    }
}
