using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Gives a post of the house to one of the player's own clerks: who has it now, how much strength he has left, and who could come.</summary>
public sealed class PostWindow : Window
{
    const int Few = 9;

    readonly PostCard _post;
    readonly ClerkList _clerks;
    readonly Strong _who = new();
    readonly Note _then = new();
    readonly Button _act;
    WorkType _work;
    AgentClerkData? _next;

    public PostWindow() : base("安排工作")
    {
        Add(_post = new PostCard { OnRest = () => OnRest?.Invoke(_work) });
        _clerks = new ClerkList(Choose) { Chosen = c => c == _next, WordOf = WordOf };
        foreach (var part in _clerks.Parts) Add(part);
        Add(new Foot("clerks"));
        Add(new Row(24) { new Column(6) { _who, _then }, new Space(), (_act = new Button("", OnActClick, Kind.Main)).Sized(340, 112) });
    }

    /// <summary>The player wants him there. Where both have a post they change places.</summary>
    public Action<WorkType, AgentClerkData>? OnGive;
    /// <summary>The one who has it may go home.</summary>
    public Action<WorkType>? OnRest;

    static ApartmentData House => GameManager.game.Apartment;
    AgentClerkData? Holder => GameManager.game._work.HolderOf(_work);

    public void Show(WorkType work)
    {
        _work = work;
        _clerks.Init();
        // The best of those who have time is proposed: a single touch is enough.
        _next = House._clerks.Values.Where(c => c.IsFree && !c.IsHungry).MaxBy(c => c.GainAt(work));
        Refresh();
    }

    /// <summary>Why the chosen one can't have it.</summary>
    internal string? Obstacle => _act.Why;

    /// <summary>Whoever has just got the post is glad.</summary>
    public void Welcome() => _post.Jump();

    void Choose(AgentClerkData clerk)
    {
        _next = clerk;
        Refresh();
    }

    public void Refresh()
    {
        _next = (AgentClerkData?)_next?.Present;
        var holder = Holder;
        _post.Show(_work, holder, holder?.GainAt(_work) ?? 0);
        _clerks.RefreshClerks();
        // A few are found without being sorted.
        _clerks.Parts[0].Active = House._clerks.Count > Few;
        bool stays = _next != null && _next == holder, swaps = !stays && holder != null && _next is { HasPost: true };
        _who.Text = _next?.Name ?? "谁来接班？";
        _then.Text = _next == null ? "点一只毛球" : stays ? "正在这里上班" : swaps ? $"和{holder!.Name}换岗" : holder == null ? $"去{NameOf(_work)}上班" : $"来接{holder.Name}的班";
        _act.Text = swaps ? "交换" : holder == null ? "安排" : "替换";
        _act.Why = _next == null ? "先点一只毛球" : _next == holder ? $"{_next.Name}已经在这里了" : !_next.HasPost && _next.BusyStr != "" ? $"{_next.Name}{_next.BusyStr}，等它回来吧"
            : _next.IsHungry ? $"{_next.Name}站着都能睡着，先让它歇歇" : null;
    }

    /// <summary>What goes better with somebody at a post, and by how much.</summary>
    internal static string GainOf(WorkType work, int percent) => work switch
    {
        WorkType.collect => "装得多",
        WorkType.plant => "长得快",
        WorkType.scheme => "玩得亲",
        WorkType.patrol => "射得狠",
        WorkType.clean => "扫得多",
        WorkType.build => "盖得快",
        _ => "好得快",
    } + $" +{percent}%";

    internal static string NameOf(WorkType work) => StaticData.GetWorkNameStr(work);
    /// <summary>Who has a post already says which.</summary>
    string WordOf(AgentClerkData clerk) => clerk.HasPost ? NameOf(clerk._work) : $"+{clerk.GainAt(_work)}%";

    void OnActClick() { if (_next != null) OnGive?.Invoke(_work, _next); }
}

/// <summary>A post with the clerk who holds it, and his strength.</summary>
sealed class PostCard : Element
{
    const float High = 252;

    readonly UIAgentInfo _agent = new UIAgentInfo().Box(28, 8, 216, 216);
    readonly Strong _name = new();
    readonly Tag _level = new("", Pal.Honey);
    readonly Label _who = new();
    readonly Tag _gain = new("", Pal.Leaf);
    readonly Bar _sp = new Bar().Sized(300, 24);
    readonly Note _spText = new();
    readonly Row _strength;
    readonly Button _rest;
    string _holder = "";

    public PostCard()
    {
        SizeDelta = new(0, High);
        Add(new Podium(136, 122, 104, feet: 220).Fill());
        Add(_agent);
        Add(new Pressable { Tapped = () => { if (_holder != "") UIClerkDetail.Show(_holder); } }.Box(28, 8, 216, 216));
        Add(new Column(14) { new Row(12) { _name, _level }, new Row(12) { _who, _gain }.Sized(580, 0), (_strength = new Row(16) { _sp, _spText }) }.At(288, 44));
        Add((_rest = new Button("歇着去", () => OnRest?.Invoke()).Sized(0, 68)).Pin(Place.TopRight, -28, 28));
    }

    public Action? OnRest;

    public void Jump() => _agent.PlaySkelOnce("zhengchang/tiao");

    /// <param name="holder">Null while the apprentice of the house stands in.</param>
    /// <param name="gain">What he brings to it, in percent.</param>
    public void Show(WorkType work, AgentClerkData? holder, int gain)
    {
        _holder = holder?.gID ?? "";
        _agent.Show(AgentType.Clerk, holder?.gID ?? $"{work}");
        (_name.Text, _level.Text) = (PostWindow.NameOf(work), $"{GameManager.game._work.GetWorkLevel(work)}级");
        _who.Text = holder == null ? "学徒先顶着，位子给你留着" : $"在岗：{holder.Name}";
        _strength.Active = _rest.Active = _gain.Active = holder != null;
        _gain.Text = PostWindow.GainOf(work, gain);
        if (holder == null) return;
        double rested = holder._sp / (double)Math.Max(1, holder._spMax);
        (_sp.Value, _sp.Tone, _spText.Text) = (rested, ClerkKinds.ToneOf(rested), $"体力 {Numbers.Part(holder._sp, holder._spMax)}");
    }
}

/// <summary>The question before two clerks change their posts: both stand there, each over what he will do.</summary>
public sealed class PostSwap : Dialog
{
    readonly Half _first = new(), _second = new();

    public PostSwap() : this(new Button("再想想"), new Button("交换", kind: Kind.Main)) { }

    PostSwap(Button no, Button yes) : base("换岗", no, yes)
    {
        no.Tapped = Close;
        yes.Tapped = () => { Close(); Done?.Invoke(); };
        Add(new Row(24) { _first, new Picture("signs/swap").Sized(92, 92), _second }.Centred());
        Add(new Label("确定要交换两只毛球的工作吗？", Ink.Strong, true).Centred());
    }

    public Action? Done;

    public PostSwap Show(AgentClerkData one, AgentClerkData other)
    {
        _first.Show(one, other._work);
        _second.Show(other, one._work);
        return this;
    }

    sealed class Half : Column
    {
        readonly Disc _disc = new Disc().Sized(300, 300);
        readonly UIAgentInfo _agent = new UIAgentInfo().Box(22, 12, 256, 256);
        readonly Label _name = new Label("", Ink.Strong, true) { Align = Place.Centre, Least = 24 }.Sized(340, 0);
        readonly Tag _post = new("", Pal.Honey);

        public Half() : base(14)
        {
            _disc.Add(_agent);
            Add(_disc);
            Add(_name.Centred());
            Add(_post.Centred());
        }

        public void Show(AgentClerkData clerk, WorkType then)
        {
            _agent.Show(AgentType.Clerk, clerk.gID);
            (_name.Text, _post.Text) = (clerk.Name, $"去{PostWindow.NameOf(then)}");
        }

        sealed class Disc : Part
        {
            protected override void Paint(SKCanvas c)
            {
                Ink.Disc(c, 150, 150, 150, Pal.Mint.Light);
                LodgerPicture.Shade(c, 150, 264, 78);
            }
        }
    }
}
