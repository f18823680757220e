using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Feeds the statue with embers, as many at a time as the player likes; when it has enough, a dream wakes it.</summary>
public sealed class EmberDialog : Dialog
{
    const string Embers = Coins.Embers;

    readonly Strong _level = new();
    readonly Paragraph _words = new() { Align = Place.Centre };
    readonly Feeding _fire = new("icons/M15", Pal.Coral), _dream = new("", Pal.Plum);
    readonly Stepper _num = new();
    readonly Note _have = new();
    readonly Button _all;
    readonly Row _giving;
    readonly Card _needs;
    readonly Button _act;
    int _room;
    bool _dreams;

    public EmberDialog() : this(new Button("", kind: Kind.Main) { Costs = true }) { }

    EmberDialog(Button act) : base("打盹神像", act)
    {
        (_act = act).Tapped = () => (StatueLevels.Next == null ? Close : _room > 0 ? () => OnAdd?.Invoke(_num.Value) : _dreams ? OnWake : OnSeek)?.Invoke();
        _num.OnChange = _ => ShowEnds();
        Add(new FigureView("visitor-person", CfgNPC.Sweeper).Sized(280, 280).Centred());
        Add(_level.Centred());
        Add(_words);
        Add(_needs = new Card { new Column(20) { _fire, _dream } });
        Add(_giving = new Row(24) { _num.Sized(420, 0), _have, new Space(), (_all = new Button("放满", () => { _num.Value = _num.Most; ShowEnds(); })).Sized(0, 68) });
    }

    /// <summary>So many embers go into the fire.</summary>
    public Action<int>? OnAdd;
    /// <summary>All is there: it rises to its next level.</summary>
    public Action? OnWake;
    /// <summary>Where the dream is to be found.</summary>
    public Action? OnSeek;

    /// <param name="given">Embers that it has got since it last woke.</param>
    public void Show(int given)
    {
        _level.Text = $"神像 {StatueLevels.Level + 1} 级";
        _needs.Active = _giving.Active = StatueLevels.Next != null;
        if (StatueLevels.Next == null)
        {
            (_words.Text, _act.Text, _act.Why) = ("它已经站得最高了，让它好好睡吧。", "知道了", null);
            return;
        }
        var row = StatueLevels.Present;
        var (dream, count) = row.costItemMap.First();
        int have = UIProp.Owned(Embers), dreams = UIProp.Owned(dream);
        (_room, _dreams) = (Math.Max(0, row.need - given), dreams >= count);
        _words.Text = _room > 0 ? "火不用一次生旺。有几块，放几块。" : _dreams ? "火正好，梦也有了。轻一点叫它。" : "火够了，还少一个好梦。";
        _fire.Show("", "火种", given, row.need);
        _dream.Show(Ink.Icon(dream), ConfigManager.Instance.GetCfgProp(dream)!.Name, Math.Min(dreams, count), count);
        _giving.Active = _room > 0;
        _num.Most = Math.Max(1, Math.Min(_room, have));
        _have.Text = $"手上有 {Numbers.Of(have)}";
        _act.Text = _room > 0 ? "放进去" : _dreams ? "叫醒它" : "去找梦";
        _act.Why = _room > 0 && have < 1 ? "手上没有火种了，探险会带回来" : null;
        ShowEnds();
    }

    void ShowEnds() => _all.Why = _num.Value < _num.Most ? null : "已经是最多了";

    /// <summary>What it has of what it needs.</summary>
    sealed class Feeding : Row
    {
        readonly Picture _picture;
        readonly Label _name = new("", Ink.Body, true), _count = new("", Ink.Note, true);
        readonly Bar _bar = new();

        public Feeding(string picture, Tone tone) : base(20)
        {
            Add(_picture = new Picture(picture).Sized(80, 80));
            Add(new Column(8) { new Row { _name, new Space(), _count }, _bar });
            _bar.Tone = tone;
        }

        public void Show(string picture, string name, int has, int need)
        {
            if (picture != "") _picture.Source = picture;
            (_name.Text, _count.Text) = (name, Numbers.Part(has, need));
            _bar.Set(has, need);
        }
    }
}
