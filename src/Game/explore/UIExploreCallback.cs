using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The ways home for a team that is out: back along the road, or at once for a ticket, and for diamonds when there is none.</summary>
public sealed class UIExploreCallback : Panel<UIExploreCallback, string>
{
    const string Ticket = Coins.JourneyTickets, Diamonds = Coins.Diamonds;

    readonly FigureView _car = new FigureView().Sized(360, 288);
    readonly Strong _name = new("");
    readonly Note _how = new(""), _num = new("");
    Button _btnTicket = null!, _btnDiamond = null!, _btnBack = null!;

    static int Price => ConfigManager.Instance._cfgConstant.advReturnCostDiamond;
    static GameData Game => GameManager.selfGame;

    protected override Element View() => new Dialog("确定要召回小队？",
        _btnBack = new Button("原路返回", OnCallbackClick),
        _btnTicket = new Button("马上回来", () => Return(AdvRecallWayEnum.ADV_RETURN_TICKET), Kind.Main, "icons/M8") { Costs = true },
        _btnDiamond = new Button("", OnDiamondClick, Kind.Main, "icons/M2") { Costs = true })
    {
        _car.Centred(),
        _name.Centred(),
        _how.Centred(),
        _num.Centred(),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnExploreLocateChange, EnumEvent.OnCurrencyChange);
    }

    protected override void Begin()
    {
        // The raft stands in no garage.
        if (Game._exploreData.IsCarExploring(What)) CarFigure.Show(_car, Game._exploreData.GetCarData(What) ?? new() { cid = What });
    }

    public override void Refresh()
    {
        if (Game._exploreData.GetCarByID(What) is not { IsOver: false } car) { Gone(); return; }
        int tickets = Game.GetCurrency(Ticket);
        _name.Text = car.Name;
        (_btnBack.Active, _btnTicket.Active, _btnDiamond.Active) = (car.status == ADV_OUT_Data.Out, tickets > 0, tickets == 0);
        _how.Text = _btnBack.Active ? "原路返回，走过的路要再走一遍；马上回来，剩下的路也算走完了。" : "它们已经在往回走了，不想等就让它们马上到家。";
        _btnDiamond.Text = $"{Price} 马上回来";
        _num.Colour = tickets > 0 || Game.MoneyCheck(Diamonds, Price) ? Pal.Muted : Pal.Brick.Dark;
        _num.Text = tickets > 0 ? $"还有 {Numbers.Of(tickets)} 张探险加速券" : $"没有探险加速券了，有 {Numbers.Of(Game.GetCurrency(Diamonds))} 钻石";
    }

    void OnCallbackClick()
    {
        GameManager.network.AdvOutRecall(What);
        Hide();
    }

    void OnDiamondClick()
    {
        if (Game.MoneyCheck(Diamonds, Price)) Return(AdvRecallWayEnum.ADV_RETURN_BY_DIAMOND);
        else if (UIMall.TakesMoney) UIMall.Show(UIMall.Catergry.Diamond);
        else UIDiamondShortage.Show(null);
    }

    void Return(AdvRecallWayEnum way)
    {
        var car = What;
        GameManager.network.AdvOutFinish(car, way, () =>
        {
            Hide();
            UIExploreCallbackAni.Show(car);
        });
    }
}

/// <summary>A team flies home; then what it has met is told.</summary>
public sealed class UIExploreCallbackAni : Panel<UIExploreCallbackAni, string>
{
    readonly FigureView _skel = new FigureView("ticket-return").Pin(Place.Centre).Sized(880, 420);

    protected override Element View()
    {
        var cover = new Element { TakesTouch = true }.Fill();
        cover.Add(_skel);
        return cover;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        OnBack(End);
    }

    public override void Refresh()
    {
        AudioManager.PlayAudioEffect(AudioNameEnum.Shengxiao);
        if (_skel.Player?.Play(0, "daiji", loop: false) is { } track) track.Completed = End;
        else End();
    }

    void End()
    {
        Hide();
        UIExploreReport.Show(What);
    }
}
