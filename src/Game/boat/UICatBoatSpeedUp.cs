using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>How long until the boat comes, and whistles that call it sooner. The pier can be made longer here too.</summary>
public sealed class UICatBoatSpeedUp : Panel<UICatBoatSpeedUp>
{
    const string AdvertType = "ADT006";
    /// <summary>The whistle that the mall sells.</summary>
    const string Whistle = "G923008";

    readonly Label _timeTxt = new("", Ink.Big, true) { Align = Place.Centre };
    readonly Note _what = new("猫船还有这么久靠岸") { Align = Place.Centre };
    readonly Picture _pier = new Picture().Sized(620, 360);
    readonly Empty _empty = new("一只汽笛也没有", "每日任务和猫船会带来一些");
    GridView<Whistles> _items = null!;
    Button _store = null!, _now = null!, _upgrade = null!, _advert = null!, _okBtn = null!;
    Row _ways = null!;
    List<PropData> _data = [];
    /// <summary>Whistles that are to be blown.</summary>
    readonly Dictionary<string, int> _itemNum = [];

    static CatBoatData Boat => GameManager.selfGame.catBoat;

    protected override Element View() => new Window("猫船", height: 1200)
    {
        _pier.Centred(),
        _what.Centred(),
        _timeTxt.Centred(),
        new Row { new Strong("吹汽笛，叫它快一点"), new Space(), (_store = new Button("买汽笛", OnStoreClick)).Sized(180, 68) },
        (_items = new GridView<Whistles>(4, () => new Whistles(AddNum, Delete)) { OnFill = (cell, i) => cell.Show(_data[i], _itemNum.GetValueOrDefault(_data[i].itemType)) }),
        _empty,
        (_okBtn = new Button("", OnOkClick, Kind.Main) { Costs = true }).Sized(420, 112).Centred(),
        (_ways = new Row(20, equal: true)
        {
            (_upgrade = new Button("加长码头", Extend, icon: "signs/building")).Sized(0, 112),
            (_advert = new AdvertButton("看短片", OnAdvertClick)).Sized(0, 112),
            (_now = new Button("马上来", OnNowClick, icon: "icons/M2")).Sized(0, 112),
        }),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnBoatUpdate, EnumEvent.OnPropChange, EnumEvent.OnAdAll);
        EverySecond(ShowTime);
    }

    protected override void Begin() => _itemNum.Clear();

    public override void Refresh()
    {
        _pier.Source = Boat.Row?.station ?? "";
        _data = [.. GameManager.selfGame._bag.GetTypeProps(PropType.BoatTicket)];
        _items.Reload(_data.Count);
        (_okBtn.Active, _ways.Active, _okBtn.Text) = (Minutes > 0, Minutes == 0, $"吹响 -{Minutes}分");
        _empty.Active = _data.Count == 0;
        _store.Active = GameManager.selfGame.IsTutorialDone(EnumTutorial.BaseFinish);
        _upgrade.Active = Boat.Next != null;
        _now.Active = Boat._speedupRemain > 0;
        _advert.Text = AdManager.Word;
        _advert.Active = GameManager.selfGame.IsAdAvailable(AdvertType);
        ShowTime();
    }

    void ShowTime()
    {
        // It has come: whoever waits here wants to go on board.
        if (Boat.IsAppear && this is { Active: true, Leaves: false } && !IsAsked) { Close(); UICatBoat.Enter(); return; }
        _timeTxt.Text = Numbers.Left(Math.Max(0, Boat._intervalTime));
    }

    /// <summary>The player decides something that lies over this.</summary>
    bool IsAsked => UIMessageBox.Shown is { Leaves: false } || Parent!.Children.OfType<UIBase>().Last(panel => panel is { Active: true, Leaves: false }) != this;

    int Minutes => _itemNum.Sum(n => ConfigManager.Instance.GetCfgCatBoatTicket(n.Key)!.addMins * n.Value);

    /// <summary>One more, as long as the boat is not here by those that are chosen.</summary>
    void AddNum(string whistle)
    {
        int chosen = _itemNum.GetValueOrDefault(whistle);
        if (chosen >= GameManager.selfGame._bag.GetPropAmount(whistle) || Minutes * 60 >= Boat._intervalTime) return;
        _itemNum[whistle] = chosen + 1;
        Refresh();
    }

    void Delete(string whistle)
    {
        _itemNum.Remove(whistle);
        Refresh();
    }

    void OnOkClick()
    {
        int minutes = Minutes;
        double left = Boat._intervalTime / 60;
        foreach (var (whistle, count) in _itemNum.OrderByDescending(n => ConfigManager.Instance.GetCfgCatBoatTicket(n.Key)!.addMins))
        {
            if (left <= 0) break;
            GameManager.network.BoatSpeedup(whistle, count);
            left -= ConfigManager.Instance.GetCfgCatBoatTicket(whistle)!.addMins * count;
        }
        if (minutes * 60 >= Boat._intervalTime) UIManager.ShowHint("猫船听见汽笛，这就靠岸", 3);
        AudioManager.PlayAudioEffect(AudioNameEnum.Shengxiao);
        _itemNum.Clear();
        Refresh();
        // A paper boat hears it.
        var figure = new FigureView("boat-whistle").Box(0, -56, 620, 417);
        if (figure.Player?.Play(0, "daiji", loop: false) is not { } track) return;
        var sea = new Print(Sky.Outdoors("talks/harbour")) { figure }.Fill();
        _pier.Add(sea);
        track.Completed = sea.Destroy;
        sea.AtEnd(sea.Destroy);
        Add(new UINumAni(() => InView.MiddleOf(_pier) + new Vector2(0, 140), $"-{minutes}分"));
    }

    void OnNowClick()
    {
        var costs = Boat.Row!.speedupCostMapList;
        var (currency, price) = costs[^Boat._speedupRemain].First();
        MessageBox.Ask("", $"是否消耗<color=red>{price}</color>钻石让猫船快速抵达码头?\n剩余次数:{Boat._speedupRemain}/{costs.Count}", "马上来", () =>
        {
            // It may have come while the player thought about it.
            if (!Boat.IsAppear) GameManager.network.BoatSpeedupByCur();
        }, cost: new(currency, price), lacks: () => { if (!Boat.IsAppear) UIDiamondShortage.Show(null); });
    }

    void OnStoreClick()
    {
        Close();
        UIMall.Show(UIMall.Catergry.Package);
        UIStoreConfirm.Show(Whistle);
    }

    static void OnAdvertClick() => UIAdCatBoatSpeed.Show();

    public static void Extend()
    {
        if (Boat.Next is not { } next) return;
        UIUnlock.Show(new Upgrade("码头升级", next.rsrc, done => GameManager.network.BoatLevelup(done))
        {
            Desc = $"{next.Desc}^{next.Text("descLv")}",
            AptLevel = next.aptLevel,
            Cost = next.costCurMap,
            Act = "加长"
        });
    }

    /// <summary>Whistles of a kind, and how many of them are to be blown. A touch adds one, the minus takes them back.</summary>
    sealed class Whistles : Element
    {
        const float Side = 172;

        readonly UIProp prop = new UIProp { Repeats = true }.Box(0, 0, Side, Side);
        readonly Note minutes = new Note().Pin(Place.Bottom);
        readonly Round none;

        public Whistles(Action<string> add, Action<string> clear)
        {
            SizeDelta = new(Side, Side + 42);
            prop.Tapped = () => add(prop.Id);
            Add(prop);
            Add(minutes);
            Add(none = new Round(Sign.Minus, () => clear(prop.Id)) { Name = "less" }.Sized(48, 48).Pin(Place.TopRight, -6, 6));
        }

        public void Show(PropData whistle, int chosen)
        {
            prop.Show(whistle);
            if (chosen > 0) prop.Amount = Numbers.Part(chosen, whistle.itemNum);
            prop.Selected = none.Active = chosen > 0;
            minutes.Text = $"-{ConfigManager.Instance.GetCfgCatBoatTicket(whistle.itemType)?.addMins}分钟";
        }
    }
}
