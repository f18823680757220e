using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the lodgers wish for: small favours of the day, and what has grown on the tree. A face above shows only that lodger's wishes.</summary>
public sealed class UIWish : Panel<UIWish>
{
    const float Across = 135;
    const int Daily = 0, Roof = 1;

    readonly Foot _foot = new();
    Tabs _tabs = null!;
    Scroll _lodgers = null!;
    ListView<UILodgerWishItem> _scrollWishDaily = null!;
    ListView<UIWishItem> _scrollWishRoof = null!;
    Empty _empty = null!;
    Row _buttons = null!;
    Button _btnDustbin = null!, _btnClear = null!, _btnGetAll = null!;

    List<MissionData> _missions = [];
    List<WishTaskData> _wishes = [];
    string? _lodgerSelected;
    bool _isShowItemDeleteBtn;

    static List<MissionData> All => GameManager.game.Apartment._missions;
    static List<WishTaskData> Grown => GameManager.game.Wishes;
    bool IsRoof => _tabs.Selected == Roof;
    /// <summary>Those who wish for something on the open page.</summary>
    IEnumerable<string> Wishing => (IsRoof ? Grown.Select(w => w.lid) : All.Select(m => m.id1)).Distinct();

    protected override Element View() => new Window("心愿")
    {
        (_tabs = new Tabs("每天的", "天台的") { OnSelect = OnTabClick }),
        (_lodgers = new Scroll(horizontal: true, vertical: false).Sized(0, 132)),
        (_scrollWishDaily = new ListView<UILodgerWishItem> { OnFill = (item, i) => item.Show(_missions[i], _isShowItemDeleteBtn) }),
        (_scrollWishRoof = new ListView<UIWishItem> { OnFill = (item, i) => item.Show(_wishes[i], _isShowItemDeleteBtn) }),
        (_empty = new Empty("")),
        _foot,
        (_buttons = new Row(24)
        {
            (_btnDustbin = new Button("", OnDustbinClick, icon: "signs/delete") { Name = "dustbin" }.Sized(112, 112)),
            new Space(),
            (_btnClear = new Button("清掉过期的", OnClearClick).Sized(330, 112)),
            (_btnGetAll = new Button("全部领取", OnGetAllClick, Kind.Main, "signs/gift-box").Sized(410, 112)),
        }),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnMissionChange, EnumEvent.OnWishTaskDelete, EnumEvent.OnPropChange, EnumEvent.OnWeddingChange);
    }

    protected override void Begin()
    {
        if (UIManager.IsTutorial(EnumTutorial.WishTree) || All.Count == 0 && Grown.Any()) _tabs.Selected = Roof;
        // The dot beside the map means these.
        else if (!Grown.Any() || All.Exists(m => m.st == MissionData.Done)) _tabs.Selected = Daily;
        _lodgerSelected = null;
        ToStart();
    }

    /// <summary>Somebody looks for the wishes of the tree.</summary>
    internal const string OfRoof = "wish_roof";

    protected override void OnTutorialQuestHint(string hint) { if (hint == OfRoof) _tabs.Select(Roof); }

    /// <summary>From the first wish on.</summary>
    void ToStart()
    {
        SetDeleting(false);
        _scrollWishDaily.ScrollTo(0);
        _scrollWishRoof.ScrollTo(0);
    }

    /// <summary>Whoever looks at the wishes of one lodger sees those on the other page, too.</summary>
    void OnTabClick(int tab)
    {
        ToStart();
        Refresh();
    }

    public override void Refresh()
    {
        if (!Wishing.Contains(_lodgerSelected)) _lodgerSelected = null;
        _missions = [.. All.Where(m => !IsRoof && (_lodgerSelected == null || m.id1 == _lodgerSelected))
            .OrderBy(m => m.st != MissionData.Done).ThenBy(m => m.st).ThenByDescending(m => m.CanJump).ThenBy(m => m.key, StringComparer.Ordinal)];
        _wishes = [.. Grown.Where(w => IsRoof && (_lodgerSelected == null || w.lid == _lodgerSelected))];
        (_scrollWishDaily.Active, _scrollWishRoof.Active) = (_missions.Count > 0, _wishes.Count > 0);
        _buttons.Active = _missions.Count + _wishes.Count > 0;
        _empty.Active = !_buttons.Active;
        _foot.Topic = IsRoof ? "roof-wishes" : "wishes";
        _empty.Text = IsRoof && All.Count > 0 ? "天台上暂时没有心愿" : "大家暂时没有心愿";
        _empty.Hint = !IsRoof ? "去和住客聊聊天吧"
            : GameManager.game._wishTreeData.Exists(seed => seed.ems <= GameManager.game._serverTimestamp) ? "天台的心愿树上有花开了，去摘来看看"
            : GameManager.game._wishTreeData.Count > 0 ? "天台的种子还在长，开了花就知道是谁的心愿"
            : GameManager.selfGame.Apartment.IsAreaUnlocked(EnumArea.Roof) ? "在天台的心愿树上种一颗种子吧" : "等天台开放了，那里的心愿树会结出愿望";
        // A proposal is not given up.
        _btnDustbin.Active = !IsRoof || _wishes.Exists(w => w.st == WishTaskData.Open && !w.IsProposal);
        _btnClear.Active = _missions.Exists(m => m.st == MissionData.Expired);
        _btnGetAll.Active = _missions.Exists(m => m.st == MissionData.Done);
        _tabs[Daily].Dot = All.Exists(m => m.st == MissionData.Done);
        _scrollWishDaily.Reload(_missions.Count);
        _scrollWishRoof.Reload(_wishes.Count);
        RefreshLodgerItems();
    }

    void RefreshLodgerItems()
    {
        _lodgers.Content.Refill();
        var lodgers = Wishing.Select(ConfigManager.Instance.GetCfgLodger).OfType<CfgLodger>().OrderBy(l => l.ID).ToList();
        _lodgers.Active = lodgers.Count > 0;
        _lodgers.Content.Size = new(lodgers.Count * Across, 132);
        for (int i = 0; i < lodgers.Count; i++)
        {
            var row = lodgers[i];
            var portrait = Portrait.Of(row);
            _lodgers.Add(new Avatar(new Face(portrait.Figure, portrait.Skins), LodgerPicture.ToneOf(row))
            {
                Name = row.id,
                Tapped = () => OnLodgerClick(row.id),
                Dot = !IsRoof && All.Exists(m => m.id1 == row.id && m.st == MissionData.Done),
                Alpha = _lodgerSelected == null || _lodgerSelected == row.id ? 1 : 0.4f,
            }.Box(i * Across, 16, 112, 112));
        }
    }

    void OnLodgerClick(string lodger)
    {
        _lodgerSelected = _lodgerSelected == lodger ? null : lodger;
        ToStart();
        Refresh();
    }

    void SetDeleting(bool on) => (_isShowItemDeleteBtn, _btnDustbin.Icon) = (on, on ? "signs/undo" : "signs/delete");

    void OnDustbinClick()
    {
        SetDeleting(!_isShowItemDeleteBtn);
        _scrollWishDaily.Refresh();
        _scrollWishRoof.Refresh();
    }

    List<string> KeysOf(int status) => [.. _missions.Where(m => m.st == status).Select(m => m.key)];

    void OnGetAllClick() => GameManager.network.MissionGetReward(KeysOf(MissionData.Done));

    void OnClearClick()
    {
        var keys = KeysOf(MissionData.Expired);
        MessageBox.Ask("", "是否清空所有失效任务", "清空", () => GameManager.network.MissionDelMulti(keys, () => UIManager.ShowHint("失效心愿已清除", 3)), Kind.Danger);
    }
}
