using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Fishing in a pond: arrows row, the large button casts, lifts and pulls.</summary>
public sealed class UIFish : Panel<UIFish, string>, INoticeBoard
{
    const string Shop = "S111";
    const float Paper = 1436;
    /// <summary>Seconds between the pulls of somebody who holds the button.</summary>
    const float LiftEvery = 0.15f;
    /// <summary>Under which a computer knows that somebody has caught a fish.</summary>
    const string Angler = "Angler";

    float _lifts, _lies, _spurned;
    int _oars;
    /// <summary>Held down, the button has lifted the hook: letting go of it does not cast again.</summary>
    bool _lifted;
    const float Patience = 3, Silence = 30;
    /// <summary>With it come new fish, as soon as none hangs on the line.</summary>
    bool _newDay;

    readonly FishingGame _game;
    readonly FishingView _view;
    readonly Strong _name = new("");
    readonly Note _fishNum = new("");
    readonly Pull _power = new();
    readonly Bar _hp = new Bar(1, Pal.Coral).Sized(180, 24);
    readonly List<(CfgFishItem Row, UIProp Icon, Button Buy)> _baits = [];
    readonly List<PropData> _caught = [];
    Button _action = null!;
    Round _btnLeft = null!, _btnRight = null!;

    public UIFish()
    {
        _game = new(GameManager.random, FishingView.RodTip);
        _view = new FishingView(_game).Fill();
        (_game.Caught, _game.Lost) = (OnCaught, OnLost);
    }

    static ConfigManager Tables => ConfigManager.Instance;
    FishAreaData? Pond => GameManager.selfGame.Pond(What);
    static int Owned(string bait) => GameManager.selfGame._bag.GetPropAmount(bait);

    protected override Element View()
    {
        var page = new Page("", goesOn: true);
        page.Add(_view);
        _view.ToBack();
        page.Add(new NamePlate { new Row(18) { _name, _fishNum, new Picture("signs/fishing").Sized(56, 56) }.Pin(Place.Left, 32) }.Box(140, 34, 640, 84));
        _view.Pelican.Tapped = OnRefreshClick;
        page.Head.Add(new Round("signs/handbook", OnFishClick) { Word = "鱼谱" });
        page.Head.Add(new Round("signs/help", OnHelpClick) { Word = "帮助" });
        page.Add(_hp.At(1, 1));
        page.Add(new Sheet(Paper));
        page.Add(_power.Box(46, Paper + 36, 988, 56));
        foreach (var row in Tables._cfgFishItems)
        {
            var icon = new UIProp();
            icon.Tapped = () => OnBaitSelect(row);
            var buy = new Button("", () => BuyBait(row.id), icon: "icons/M1");
            page.Add(icon.Box(46 + _baits.Count * 148, Paper + 144, 134, 134));
            page.Add(buy.Box(46 + _baits.Count * 148, Paper + 296, 134, 68));
            _baits.Add((row, icon, buy));
        }
        page.Add((_btnLeft = new Round(Sign.Back) { Name = "row-left", Sound = "" }).Box(498, Paper + 226, 124, 124));
        page.Add((_btnRight = new Round(Sign.Next) { Name = "row-right", Sound = "" }).Box(642, Paper + 226, 124, 124));
        page.Add((_action = new Button("抛竿", OnActionClick, Kind.Main, "signs/fishing") { Name = "fish-action", Hasty = true, WentDown = () => _lifted = false }).Box(796, Paper + 150, 238, 258));
        foreach (var arrow in new[] { _btnLeft, _btnRight }) arrow.WentDown = arrow.WentUp = Paddle;
        return page;
    }

    /// <summary>Two fingers may hold both arrows: the one that stays goes on.</summary>
    void Paddle() => _oars = (_btnRight.State == PressState.Pressed ? 1 : 0) - (_btnLeft.State == PressState.Pressed ? 1 : 0);

    /// <summary>The arrow keys row as well.</summary>
    int Keys
    {
        get
        {
            var input = App.Current.Input;
            int way = (input.IsLeft(Key.Right) ? 1 : 0) - (input.IsLeft(Key.Left) ? 1 : 0);
            return way == 0 || IsCovered ? 0 : way;
        }
    }

    /// <summary>In the sky, for the hook sinks down to the sheet.</summary>
    public float MessageAt(float high) => 148;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, ShowBaits);
        if (GameManager.selfGame._adAll == null) GameManager.network.Request("ADVERT_GET_ALL_INFO");
        this.Listen(EnumEvent.OnRealDateChange, () => _newDay = true);
        EverySecond(ShowPelican);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        _oars = 0;
        _game.Finish();
        ShowCatch();
    }

    void ShowCatch()
    {
        if (_caught.Count > 0 && !UIManager.InTutorial) UIManager.ShowReward(_caught.GroupBy(f => f.itemType).Select(f => new PropData(f.Key, f.Count())));
        _caught.Clear();
    }

    protected override void Begin()
    {
        _game.Curious = App.Current.Settings.Get(GameSaveLoad.Own(Angler), 0) == 0;
        _game.Take(Tables._cfgFishItems.Find(b => Owned(b.id) > 0) ?? Tables._cfgFishItems[0]);
        // The last pond may have been another one.
        _game.Fishes.Clear();
        _view.Show(What);
        Enter();
    }

    /// <summary>The fish that are in the pond now.</summary>
    void Enter() => GameManager.network.FishGetAreaList([What], () =>
    {
        if (Pond is not { } pond) return;
        _game.Stock(pond);
        // The server's midnight may come a moment later.
        _newDay = pond.Left <= 0;
        _view.Show(What);
        Refresh();
    });

    public override void Refresh()
    {
        _name.Text = Tables.GetCfgFishArea(What)!.Name;
        ShowBaits();
        ShowPelican();
    }

    void ShowPelican()
    {
        if (Pond is not { } pond) return;
        bool brings = pond.free > 0 || UIFishRefresh.IsPossible(pond);
        _fishNum.Text = pond.Stock("条");
        _view.Pelican.Show(brings, pond.free > 0 ? "免费换一池" : brings ? "立刻刷新" : Numbers.Left(pond.Left));
    }

    /// <summary>The pelican has brought new fish.</summary>
    internal void Pour()
    {
        _view.Pelican.Pour(() =>
        {
            // The basket is emptied for them.
            ShowCatch();
            Enter();
        });
        UIManager.ShowHint("鱼塘已刷新", 3);
    }

    void ShowBaits()
    {
        foreach (var (row, icon, buy) in _baits)
        {
            icon.Show(row.id);
            // Here none is a number, too.
            icon.Amount = Numbers.InCell(Owned(row.id));
            icon.Selected = _game.Bait == row;
            buy.Text = Numbers.Of(GoodsOf(row.id)?.needCurrencyMap.GetValueOrDefault(Coins.Bananas) ?? 0);
        }
        _view.ShowBait(_game.Bait.id);
    }

    static CfgShopGoods? GoodsOf(string bait) => Tables._cfgShopGoods.Find(g => g.shopId == Shop && g.itemMap.ContainsKey(bait));
    static void BuyBait(string bait) { if (GoodsOf(bait) is { } goods) UIStoreConfirm.Show(goods.goodsId); }

    /// <summary>Help or a purchase lies over the pond.</summary>
    bool IsCovered => App.Current.HitTest(InView.MiddleOf(_action))?.Above<UIFish>() == null;

    protected override void Tick()
    {
        // No fish gets away with the bait unseen.
        if (_game.State != BoatState.Idle && IsCovered) return;
        if (_action.State == PressState.Pressed && _game.HookIsFree)
            for (_lifts += App.Current.Clock.Delta; _lifts > LiftEvery; _lifts -= LiftEvery)
            {
                _lifted = true;
                _game.Act();
            }
        _game.Rowing = _oars != 0 ? _oars : Keys;
        _game.Advance(App.Current.Clock.Delta);
        if (_newDay && _game.Hooked == null)
        {
            _newDay = false;
            Enter();
        }
        // Who has never caught anything may wait there for ever.
        bool lies = _game.Curious && _game.HookIsFree && _game.Hook.Y < FishingGame.Deepest + 0.3f;
        _lies = lies ? _lies + App.Current.Clock.Delta : 0;
        if (_lies > Patience)
        {
            _lies = -Patience;
            UIManager.ShowHint("钩子到底了，点提竿，让它停在鱼面前", 4);
        }
        if (_game.Proud is { } proud && (_spurned += App.Current.Clock.Delta) > Patience)
        {
            _spurned = -Silence;
            var likes = Tables._cfgFishItems.Find(b => b.IsAvaliable(proud.Row.level))?.id ?? "";
            UIManager.ShowHint($"「{Tables.GetCfgProp(proud.Row.id)?.Name}」不吃这个，换{Tables.GetCfgProp(likes)?.Name}试试", 4);
        }
        bool pulls = _game.State == BoatState.Catch;
        if (pulls && !_hp.Active) AudioManager.PlayAudioEffect(AudioNameEnum.Fish_Bite);
        _power.Value = pulls ? _game.Power : 0;
        _hp.Active = pulls;
        if (pulls)
        {
            _hp.Value = _game.Hooked!.Strength / _game.Hooked.Row.sp;
            _hp.Position = FishingView.OnScreen(_game.Hook) - new Vector2(90, 110);
        }
        _action.Text = _game.State switch { BoatState.Idle => "抛竿", BoatState.Catch => "拉！", _ => "提竿" };
    }

    void OnBaitSelect(CfgFishItem bait)
    {
        if (_game.State != BoatState.Idle) { UIManager.ShowHint("要先收竿再换鱼饵，按住提竿"); return; }
        _game.Take(bait);
        ShowBaits();
    }

    void OnActionClick()
    {
        bool held = _lifted;
        _lifted = false;
        if (_game.State == BoatState.Idle)
        {
            if (held) return;
            if (Owned(_game.Bait.id) < 1)
            {
                UIManager.ShowHint("鱼饵已用尽");
                BuyBait(_game.Bait.id);
                return;
            }
            AudioManager.PlayAudioEffect(AudioNameEnum.Fish_Throw);
        }
        _game.Act();
    }

    void OnCaught(FishingGame.Fish fish)
    {
        _game.Curious = false;
        App.Current.Settings.Set(GameSaveLoad.Own(Angler), 1);
        GameManager.network.FishResult(What, _game.Bait.id, fish.Row.id, fish.Depth + 1, () =>
        {
            _caught.Add(new(fish.Row.id, 1));
            if (!IsActive) { ShowCatch(); return; }
            Refresh();
            UIManager.ShowHint($"钓到了{Tables.GetCfgProp(fish.Row.id)?.Name}");
        });
        AudioManager.PlayAudioEffect(AudioNameEnum.Fish_Catch);
        _view.Feel(glad: true);
    }

    void OnLost(FishingGame.Fish fish)
    {
        GameManager.network.FishResult(What, _game.Bait.id);
        UIManager.ShowHint("鱼咬掉饵跑路了...");
        _view.Feel(glad: false);
    }

    void OnFishClick() => UIFishAreaRewards.Show(What);
    static void OnHelpClick() => UIFishHelp.Show();

    void OnRefreshClick()
    {
        if (Pond is not { } pond) return;
        if (_game.State != BoatState.Idle) { UIManager.ShowHint("要先收竿再换鱼，按住提竿"); return; }
        AudioManager.PlaySmall("click");
        if (pond.free > 0) GameManager.network.FishRefresh(What, Pour);
        else if (UIFishRefresh.IsPossible(pond)) UIFishRefresh.Show(What);
        else UIManager.ShowHint("今天的鱼都来过了，明天再换");
    }

    sealed class NamePlate : Part
    {
        protected override float Spill => Ink.Reach(6);
        protected override void Paint(SKCanvas c) { Ink.Shadow(c, Rect, 42, 6); Ink.Fill(c, Rect, 42, Pal.Cream.Base); }
    }

    /// <summary>How hard the line pulls: green is good.</summary>
    sealed class Pull : Part
    {
        const float Left = 90;

        public float Value { get; set => Show(ref field, value); }

        protected override void Paint(SKCanvas c)
        {
            var rules = Tables._cfgConstant;
            float At(float power) => Left + (Width - Left) * power / FishingGame.Full;
            Ink.Text(c, "拉力", 0, 28, Ink.Strong, Pal.Ink, true);
            Ink.Fill(c, new(Left, 6, Width, 50), 22, Pal.Coral.Light);
            Ink.Fill(c, new(At(rules.fishPowerRange[0]), 6, At(rules.fishPowerRange[1]), 50), 0, Pal.Leaf.Light);
            bool good = Value > rules.fishPowerRange[0] && Value <= rules.fishPowerRange[1];
            if (Value > 0) Ink.Fill(c, new(Left + 6, 12, At(Value), 44), 16, Pal.Mix(Pal.Leaf.Base, Pal.Coral.Base, Math.Abs(2 * Value / FishingGame.Full - 1)));
            // Not everybody can tell green from red.
            foreach (int end in rules.fishPowerRange) Ink.Stroke(c, FormattableString.Invariant($"M{At(end)} 4V52"), Pal.Ink, 5);
            if (Value <= 0) return;
            Ink.Disc(c, At(Value), 28, 28, Pal.Ink);
            Ink.Disc(c, At(Value), 28, 24, Pal.Cream.Light);
            Ink.Disc(c, At(Value), 28, 11, good ? Pal.Leaf.Dark : Pal.Coral.Dark);
        }
    }
}
