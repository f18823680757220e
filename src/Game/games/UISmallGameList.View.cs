using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class UISmallGameList
{
    const float Ground = 380;

    readonly Tabs _tabs = new("单人游戏", "双人游戏", "多人游戏");
    readonly Earned _coinGold = new(Coins.GoldCoins), _coin = new(Coins.FairCoins);
    readonly Note _free = new();
    GridView<UISmallGameListItem> _goods = null!;
    Empty _empty = null!;
    Button _friendBtn = null!, _playBtn = null!;
    PracticeCard _practice = null!;

    protected override Element View()
    {
        _tabs.OnSelect = OnTabClick;
        var page = new Page("游园会", new Backdrop("areas/Playground"));
        page.Head.Add(new Purse(Coins.Bananas) { Own = true }.Sized(330, 64));
        page.Add(new Sheet(Ground)
        {
            _tabs,
            new Row(24, equal: true) { _coinGold, _coin },
            (_goods = new GridView<UISmallGameListItem>(2, () => new UISmallGameListItem(this)) { OnFill = (item, i) => item.Show(_data[i], _curGame), OnTap = OnGameItemClick }),
            (_empty = new Empty("这里的摊位还在搭", "先去别的摊位玩玩吧")),
            new Foot("fair"),
            (_practice = new PracticeCard(OnPracticeClick)),
            new Row(24)
            {
                new Column(10) { new Purse(Coins.FairTickets, OnTicketClick) { Own = true }.Sized(270, 64), _free },
                new Space(),
                (_friendBtn = new Button("邀请好友", OnFriendClick)).Sized(260, 112),
                (_playBtn = new Button("", OnPlayClick, Kind.Main, icon: "signs/play")).Sized(340, 112),
            },
        });
        return page;
    }

    void RefreshNum()
    {
        _coinGold.Refresh();
        _coin.Refresh();
    }

    void RefreshGame()
    {
        _goods.Active = _data.Count > 0;
        _empty.Active = !_goods.Active;
        _goods.Reload(_data.Count);
        (_playBtn.Text, _friendBtn.Active) = (Single ? "开始游戏" : "匹配对局", !Single && _data.Count > 0);
        _playBtn.Why = _friendBtn.Why = _curGame != "" ? null : _data.Exists(g => IsReady(g.id)) ? "这个还没研究，先点一个能玩的吧" : Own.IsFirstGame ? "先选一个游戏吧" : "先研究一个游戏吧";
        if (_practice.Active = !Single && _goods.Active) _practice.Show(_playBtn.Why);
        _free.Text = IsOnHouse(_curGame) ? "今天请你玩一局" : Own.IsFirstGame ? "第一个游戏免费，选一个吧" : FreeLeft > 0 ? $"今天还能免费玩{FreeLeft}次" : Tables.GetCfgSmallGame(_curGame) is { } game ? $"一局{game.currencyMap.FirstOrDefault().Value}张游园券" : "";
    }

    void RefreshAwait()
    {
        foreach (var item in _goods.All<UISmallGameListItem>().ToArray())
            if (item.RefreshAwait()) { Choose(); return; }
    }

    /// <summary>What the player has of a coin, and how much more he can win today.</summary>
    sealed class Earned : Card
    {
        readonly string coin;
        readonly Number owned = new();
        readonly Note today = new();
        readonly Bar bar = new();

        public Earned(string coin) : base(gap: 14, padding: 16)
        {
            this.coin = coin;
            Add(new Picture(Ink.Icon(coin)).Sized(76, 76));
            Add(new Column(6) { new Row(8) { owned, new Space(), today }, bar.Sized(0, 18) });
        }

        public void Refresh()
        {
            int won = Own._purse.GetCurrencyDay(coin), most = Tables._cfgConstant.GetSmallGameDayLimit(coin);
            (owned.Value, today.Text) = (Own.GetCurrency(coin), $"今天 {won}/{most}");
            bar.Set(won, most);
        }
    }
}

/// <summary>A game of the fair: ready, soon ready, or to be thought out.</summary>
public sealed class UISmallGameListItem : Plate
{
    const float Wide = 482, High = 334;

    readonly Print _image = new Print { Radius = 24 }.Box(10, 10, Wide - 20, 222);
    readonly Strong _name = new();
    readonly Note _most = new("最多");
    readonly Price _reward = new(), _devCost = new() { Due = true };
    readonly Bar _progress = new(0, Pal.Sky);
    readonly Countdown _waitTime = new() { Calm = true };
    readonly Tag _timeTxt = new("");
    readonly Button _research;
    readonly Round _btnHelp;

    public UISmallGameListItem() : this(null) { }

    public UISmallGameListItem(UISmallGameList? list)
    {
        this.Sized(Wide, High);
        Add(_image);
        Add(_timeTxt.At(26, 26));
        Add(_btnHelp = new Round("signs/info", () => UISmallGame.Show(Game.id)) { Name = "stages" }.Box(Wide - 92, 22, 68, 68));
        _research = new Button("研究", () => list?.OnGameItemResearchClick(Game)) { Costs = true }.Sized(128, 68);
        Add(new Row(8) { _name, new Space(), _most, _reward, _devCost, _progress.Sized(120, 24), _waitTime, _research }.Box(28, 244, Wide - 48, 76));
    }

    public CfgSmallGame Game { get; private set; } = new CfgSgSingle();
    public override string Says => Game.Name;

    public void Show(CfgSmallGame game, string selected)
    {
        (Game, Name) = (game, game.id);
        var known = GameManager.selfGame.GetSmallGame(game.id);
        bool ready = known != null && known.oms <= GameManager.selfGame._serverTimestamp, soon = known != null && !ready;
        _image.Source = game.icon;
        _image.Alpha = ready ? 1 : soon ? 0.75f : 0.5f;
        _name.Text = game.Name;
        _most.Active = _reward.Active = ready;
        _progress.Active = _waitTime.Active = soon;
        _research.Active = known == null;
        bool present = GameManager.selfGame.IsFirstGame;
        (_timeTxt.Active, _devCost.Active) = (!ready && !present, known == null && !present);
        _research.Text = present ? "选它" : "研究";
        var (coin, amount) = (game is CfgSgSingle ? game.coins[^1] : game.coins[0]).FirstOrDefault();
        (_reward.Currency, _reward.Amount) = (coin, amount);
        (_devCost.Currency, _devCost.Amount) = (game.devCostMap.FirstOrDefault().Key, game.DevNum);
        _btnHelp.Active = game is CfgSgSingle;
        _timeTxt.Text = $"研究时间  {Numbers.Left(game.devCostDur * 60)}";
        if (ready && game is CfgSmallGameMulti { minutes: > 0 and var minutes }) (_timeTxt.Active, _timeTxt.Text) = (true, $"一局约 {minutes} 分钟");
        if (UISmallGameList.IsOnHouse(game.id)) (_timeTxt.Active, _timeTxt.Text) = (true, "今天请你玩");
        Selected = game.id == selected;
        RefreshAwait();
    }

    /// <summary>True when it has just become ready.</summary>
    public bool RefreshAwait()
    {
        if (!_waitTime.Active || GameManager.selfGame.GetSmallGame(Game.id) is not { } known) return false;
        double left = (known.oms - GameManager.selfGame._serverTimestamp) / 1000.0;
        _waitTime.Left = left;
        _progress.Value = 1 - left / (Game.devCostDur * 60);
        return left <= 0;
    }
}
