using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

partial class UILevel
{
    const float Wide = 924, Paper = 988;

    readonly Standing _standing = new();
    readonly Scroll _levelItemScroll = new Scroll(horizontal: true, vertical: false).Box((Wide - Paper) / 2, 0, Paper, UILevelItem.High);
    readonly List<UILevelItem> _levelItems = [];
    readonly UIPanelReward _rewardPanel = new UIPanelReward().Sized(Wide, 0);
    readonly Picture _chapterIcon = new Picture().Sized(72, 72);
    readonly Strong _chapterName = new();
    readonly Strong _chapterCount = new();
    readonly Bar _chapterBar = new();
    readonly Heading _chapterGift = new("完成后得到");
    readonly UIProp[] _prizes = [.. Enumerable.Range(0, 5).Select(_ => new UIProp().Sized(124, 124))];
    readonly Paragraph _chapterWords = new("", Ink.Note) { Colour = Pal.Muted };
    Tabs _tabs = null!;
    Chips _pages = null!;
    Row _chapterHead = null!, _chapterFoot = null!, _allRow = null!;
    Button _chapterBtn = null!, _btnGetAll = null!;
    Empty _emptyObj = null!;
    ListView<UIArchiveItem> _scroll = null!;

    protected override Element View()
    {
        _chapterFoot = new Row(14);
        foreach (var prize in _prizes) _chapterFoot.Add(prize);
        _chapterFoot.Add(new Space());
        _chapterFoot.Add(_chapterBtn = new Button("领取", OnQuestFinishClick, Kind.Main).Sized(220, 112));
        var window = new Window("公寓等级", gap: 20)
        {
            _standing,
            new Element { _levelItemScroll }.Sized(Wide, UILevelItem.High),
            _rewardPanel,
            (_tabs = new Tabs("每日任务", "成就") { OnSelect = _ => ShowTasks(fresh: true) }),
            (_pages = new Chips([.. TaskLists.Pages.Select(p => p.Name)]) { OnSelect = _ => ShowTasks(fresh: true) }),
            (_chapterHead = new Row(16) { _chapterIcon, _chapterName, new Space(), _chapterCount }),
            _chapterBar,
            _chapterWords,
            (_emptyObj = new Empty("今天的事都做完了", "明天再来看看吧")),
            (_scroll = new ListView<UIArchiveItem>(make: () => new() { Claimed = OnArchiveFinishClick }) { OnFill = OnFill }),
            (_allRow = new Row(equal: true) { (_btnGetAll = new Button("全部领取", OnGetAllClick, Kind.Main, "signs/gift-box")).Sized(0, 112) }),
            _chapterGift,
            _chapterFoot,
        };
        window.Help = () => UITips.Show();
        return window;
    }

    /// <summary>The level of the house, and how far the next one is.</summary>
    sealed class Standing : Part
    {
        int level = 1, have;
        int? need;

        /// <summary>White over the bar, from 0 to 1.</summary>
        public float Flash { get; set => Show(ref field, value); }

        public void Set(int level, int have, int? need)
        {
            if ((this.level, this.have, this.need) == (level, have, need)) return;
            (this.level, this.have, this.need) = (level, have, need);
            Changed();
        }

        public override string Says => Words;
        string Words => need is { } goal ? $"再攒 {Numbers.Of(Math.Max(0, goal - have))} 点，升到 {level + 1} 级" : "已经是最高的一级了";
        protected override Vector2 Natural => new(0, 124);

        protected override void Paint(SKCanvas c)
        {
            LevelMedal.Paint(c, 62, level);
            Ink.Text(c, Words, 152, 32, Ink.Body, Pal.Ink, true);
            Ink.Text(c, need is { } goal ? Numbers.Part(have, goal) : "满级", Width, 32, Ink.Body, Pal.Muted, true, SKTextAlign.Right);
            var track = new SKRect(152, 68, Width, 104);
            Ink.Bar(c, track, need is > 0 and var all ? Math.Min(1, have / (float)all) : 1, Pal.Leaf);
            if (Flash > 0) Ink.Fill(c, track, 18, SKColors.White.WithAlpha((byte)(255 * Flash)));
        }
    }
}
