using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>One wish with all that it takes. The others of the same lodger are a page away.</summary>
public sealed class UIWishDetail : Panel<UIWishDetail, string>
{
    const int MostNeeds = 4;

    readonly UIAgentInfo _lodger = new UIAgentInfo().Sized(190, 290), _target = new UIAgentInfo().Sized(190, 290);
    readonly Picture _between = new Picture("signs/heart-full").Sized(72, 72);
    readonly UIProp _result = new UIProp().Sized(140, 140);
    readonly Paragraph _desc = new() { Align = Place.Top };
    readonly Note _words = new() { Align = Place.Top, Wrap = true };
    readonly Need[] _needs = [.. Enumerable.Range(0, MostNeeds).Select(_ => new Need())];
    Window _window = null!;
    Heading _head = null!;
    Round _left = null!, _right = null!;
    Button _ok = null!;

    static GameData Game => GameManager.game;
    WishTaskData? Wish => Game.Wishes.Find(w => w.Key == What);
    List<WishTaskData> All => Wish is { } wish ? Game.Wishes.FindAll(w => w.lid == wish.lid && w.st == WishTaskData.Open) : [];

    protected override Element View()
    {
        var needs = new Row(24);
        foreach (var need in _needs) needs.Add(need);
        _result.Tapped = _result.ShowPropDetail;
        return _window = new Dialog("", new Button("再等等", Close), _ok = new Button("", OnOkClick, Kind.Main) { Costs = true })
        {
            new Row(20) { (_left = new Round(Sign.Back, () => Leaf(-1)) { Name = "previous", Sound = "page" }), new Space(), _lodger,
                _between, _result, _target, new Space(), (_right = new Round(Sign.Next, () => Leaf(1)) { Name = "next", Sound = "page" }) },
            _desc,
            _words,
            (_head = new Heading("")),
            needs.Centred(),
        };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnPropChange, EnumEvent.OnWishTaskDelete, EnumEvent.OnTreatEat);
    }

    void Leaf(int by)
    {
        var all = All;
        What = all[Math.Clamp(all.FindIndex(w => w.Key == What) + by, 0, all.Count - 1)].Key;
        Refresh();
    }

    public override void Refresh()
    {
        if (Wish is not { st: WishTaskData.Open } wish) { Gone(); return; }
        var all = All;
        (_left.Enabled, _right.Enabled) = (wish != all[0], wish != all[^1]);
        (_left.Alpha, _right.Alpha) = (_left.Enabled ? 1 : 0, _right.Enabled ? 1 : 0);
        _lodger.Show(AgentType.Lodger, wish.lid);
        _target.Active = wish.tid != "";
        if (_target.Active) _target.Show(AgentType.Lodger, wish.tid);
        // What they will eat, or what he makes.
        string result = wish.Dish?.foodId ?? wish.Row.giveItemMap.Keys.FirstOrDefault("");
        _result.Active = result != "";
        if (_result.Active) _result.Show(new PropData(result, wish.Row.giveItemMap.GetValueOrDefault(result)), among: false);
        _between.Active = _target.Active && !_result.Active;
        _window.Title = $"{ConfigManager.Instance.GetCfgLodger(wish.lid)?.Name}的心愿";
        (_desc.Text, _words.Text) = (wish.Sentence, wish.Words);
        _head.Text = wish.IsMeal ? "这道菜要用" : "需要";
        var needs = wish.Needs.ToList();
        for (int i = 0; i < MostNeeds; i++)
        {
            _needs[i].Active = i < needs.Count;
            if (i < needs.Count) _needs[i].Show(needs[i].Key, needs[i].Value);
        }
        if (wish.IsProposal) _needs[0].ShowRing();
        _ok.Text = wish.IsProposal ? "去求婚" : wish.IsMeal ? "请他们吃" : wish.Row.giveItemMap.Count > 0 ? "一起做" : $"送给{ConfigManager.Instance.GetCfgLodger(wish.lid)?.Pronoun}";
        _ok.Why = !wish.IsEnough ? "东西还没有凑齐" : wish.IsMeal && Game.Apartment.IsServeAvaliable ? "食堂里还有人在吃饭" : null;
    }

    void OnOkClick()
    {
        if (Wish is not { } wish) return;
        if (!wish.IsProposal && !HaveTime(wish)) return;
        Close();
        UIWish.Dismiss();
        if (wish.IsProposal) WeddingTalks.Ask();
        else if (wish.IsMeal) UICookServeSelect.Serve(wish.Dish!.foodId, [wish.lid, wish.tid]);
        else GameManager.network.WishTaskFinish(wish.Key);
    }

    /// <summary>Nobody is called home for a present.</summary>
    internal static bool HaveTime(WishTaskData wish)
    {
        // A meal may still keep somebody who has packed.
        bool calls = wish is { IsMeal: false, tid: not "" };
        var away = new[] { wish.lid, wish.tid }.Where(id => id != "").Select(id => Game.Apartment.LodgerGet(id, true)).FirstOrDefault(l => l == null || !l.CanCome || calls && Game.Apartment._leaving.Contains(l.template));
        if (away != null) UIManager.ShowHint($"{away.Name}{(away.IsOut ? "不在公寓" : "现在不方便")}，过一会再来吧", 3);
        return away == null;
    }

    /// <summary>A thing, and how much of it is there.</summary>
    sealed class Need : Column
    {
        readonly UIProp thing = new();
        readonly WishCount amount = new(Ink.Strong);
        readonly Label name = new("", Ink.Note) { Align = Place.Centre };

        public Need() : base(8)
        {
            thing.Tapped = thing.ShowPropDetail;
            Add(thing.Sized(168, 168));
            Add(name.Sized(168, 34));
            Add(amount.Sized(168, 44));
        }

        public void ShowRing()
        {
            Active = true;
            thing.Show("");
            thing.Picture = WeddingTalks.RingPicture;
            name.Text = "戒指";
            amount.Show(1, 1);
        }

        public void Show(string id, int need)
        {
            thing.Show(id);
            thing.Amount = "";
            name.Text = ConfigManager.Instance.GetCfgProp(id)?.Name ?? "";
            amount.Show(UIProp.Owned(id), need);
        }
    }
}
