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

    NoticeHint(StorageData.NoticeData notice)
    {
        TakesTouch = false;
        (title.Text, text.Text) = (notice.simple, notice.notice);
        var picture = new NoticePicture().Box(20, 20, 128, 128);
        Add(picture);
        picture.Show(notice);
        Add(title.Box(176, text.Text == "" ? 58 : 34, 520, 48));
        Add(text.Box(176, 90, 520, 44));
    }

    public override string Says => title.Text;
    protected override Vector2 Natural => new(Wide, High);
    protected override float Spill => Ink.Reach(8);

    public static void Show(CfgLodger lodger, string title, string text = "") => Tell(new() { simple = title, notice = text, lodger = lodger.id });

    /// <summary>Somebody has found out how to make it.</summary>
    public static void Show(CfgRecipe recipe) => Tell(new()
    {
        simple = $"获得了新的{recipe.recipeType switch { 1 => "服装", 2 => "家具", 3 => "设施", _ => "" }}配方",
        notice = ConfigManager.Instance.GetCfgProp(recipe.rewardId)?.Name ?? "",
        thing = recipe.rewardId,
    });

    static void Tell(StorageData.NoticeData notice)
    {
        GameManager.storage.AddNotice(notice);
        App.Current.Single<Notes>().Add(new(notice));
    }

    /// <summary>Where a note would lie over what the player does, it waits until he is back in the house. Of many the last ones come.</summary>
    sealed class Notes : Node
    {
        const int Most = 3;
        readonly List<NoticeHint> waiting = [], shown = [];

        public static bool Busy => GameManager.Instance.smallGaming || UIManager.GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message, CanvasLayer.Network) > 0;

        public void Add(NoticeHint note)
        {
            if (Parent == null) App.Current.Root.Add(this);
            waiting.Add(note);
            if (waiting.Count > Most) waiting.RemoveAt(0);
        }

        protected override void Tick()
        {
            if (waiting.Count == 0 || Busy) return;
            AudioManager.PlayCustomAudioEffect("Audio/Common/wish");
            foreach (var note in waiting) Come(note);
            waiting.Clear();
        }

        void Come(NoticeHint note)
        {
            shown.RemoveAll(n => !n.Exists);
            // The first place that is free.
            int place = Enumerable.Range(0, shown.Count + 1).First(i => !shown.Exists(n => n.Position.Y == Top + i * Step));
            shown.Add(note);
            App.Current.Canvas(CanvasLayer.Message).Add(note.At(Engine.View.Seen.Right, Top + place * Step));
            note.MoveToX((Engine.View.Width - Wide) / 2, 0.5f, Ease.OutCubic).Then(() => note.Call(note.Leave, Stays));
        }
    }

    /// <summary>Somebody has opened a panel meanwhile.</summary>
    protected override void Tick() => Alpha = Notes.Busy ? 0 : 1;

    void Leave()
    {
        this.MoveToX(Engine.View.Seen.Left - Wide, 0.5f, Ease.InCubic).Then(Destroy);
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
    readonly LodgerPicture lodger = new LodgerPicture().Fill();
    readonly UIProp thing = new UIProp { TakesTouch = false }.Fill();

    public NoticePicture()
    {
        Add(lodger);
        Add(thing);
    }

    public void Show(StorageData.NoticeData notice)
    {
        var who = ConfigManager.Instance.GetCfgLodger(notice.lodger);
        (lodger.Active, thing.Active) = (who != null, notice.thing != "");
        if (who != null) lodger.Show(who);
        if (thing.Active) thing.Show(new PropData(notice.thing, 0, recipe: ConfigManager.Instance.GetCfgRecipeByReward(notice.thing) != null));
    }
}

partial class StorageData
{
    const int MostNotices = 6;

    /// <summary>What happened in the house lately, the oldest first.</summary>
    public sealed class NoticeData
    {
        public string notice = "", simple = "";
        /// <summary>Whom or what it is about.</summary>
        public string lodger = "", thing = "";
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

/// <summary>The notice board of the house: the latest news of its lodgers, the newest first.</summary>
public sealed class UINotice : Panel<UINotice>
{
    ListView<News> _list = null!;
    Empty _empty = null!;
    List<StorageData.NoticeData> _notices = [];

    protected override Element View() => new Window("楼里的事")
    {
        (_list = new ListView<News> { OnFill = (row, i) => row.Show(_notices[i]) }),
        (_empty = new Empty("今天还很安静", "住客有了新鲜事，会记在这里")),
        new Foot("papers"),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnNoticeChange, Refresh);
    }

    public override void Refresh()
    {
        _notices = [.. Enumerable.Reverse(GameManager.storage._notices)];
        (_list.Active, _empty.Active) = (_notices.Count > 0, _notices.Count == 0);
        _list.Reload(_notices.Count);
        GameManager.storage.ReadNotices();
    }

    public sealed class News : Part
    {
        readonly NoticePicture picture = new NoticePicture().Box(20, 20, 128, 128);
        readonly Label title = new Label("", Ink.Body, true) { Least = 26 }.Box(176, 34, 700, 48), text = new Label("", Ink.Note) { Colour = Pal.Muted, Cuts = true }.Box(176, 90, 700, 44);

        public News()
        {
            foreach (var part in new Element[] { picture, title, text }) Add(part);
        }

        public override string Says => title.Text;
        protected override Vector2 Natural => new(0, 168);

        public void Show(StorageData.NoticeData notice)
        {
            picture.Show(notice);
            (title.Text, text.Text) = (notice.simple, notice.notice);
        }

        protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 26, Pal.Sand.Light);
    }
}
