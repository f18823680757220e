using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The wheel at the crossing, with some free turns a day.</summary>
public sealed class UIAdTurntable : Panel<UIAdTurntable>
{
    const string _adType = "ADT007", _adId = CfgAd.Wheel, Over = "活动已过期，请重试。";
    const int Fields = 8, Rounds = 5, Ten = 10;
    const float Step = 360f / Fields, Spin = 3.2f, Side = 900;
    /// <summary>So far from the middle of a field it may stop.</summary>
    const float Aside = 0.3f * Step;

    readonly Element _wheel = new Element().Around(Place.Centre).At(Engine.View.Width / 2, 830).Sized(Side, Side);
    readonly Picture _lights = new Picture().Around(Place.Centre).At(Engine.View.Width / 2, 830).Sized(Side, Side);
    readonly Picture _won = new Picture("prizes/wheel-field").Around(Place.Centre).At(Engine.View.Width / 2, 830).Sized(Side, Side);
    readonly Tag _tenRewardTips = new("下一次奖品变成十倍", Pal.Coral);
    readonly Note _timeTxt = new();
    readonly Label _freeTxt = new Label("", Ink.Body, true) { Align = Place.Centre }.Box(372, 1304, 336, 116);
    List<CfgDraw> _fields = [];
    Button _btnFreeDraw = null!, _btnAdDraw = null!;
    bool _isTurning;

    static GameData Game => GameManager.selfGame;
    static AdvertDrawData? Record => Game._adAll?.ad;
    static int FreeTurns => ConfigManager.Instance.GetCfgDrawPool(Record?.pool ?? "")?.freeNum ?? 0;

    /// <summary>It can be turned for nothing today.</summary>
    public static bool IsFree => Record is { } wheel && wheel.num < FreeTurns;

    protected override Element View()
    {
        var page = new Page("路口转盘", "prizes/ground-wheel") { OnClose = OnClickClose };
        page.Add(new Picture("prizes/wheel-stand").At((Engine.View.Width - Side) / 2, 830 - Side / 2 + 780).Sized(900, 420));
        _wheel.Add(new Picture("prizes/wheel").Fill());
        foreach (var part in new Element[] { _freeTxt, _wheel, _won, _lights }) page.Add(part);
        page.Add(new Picture("prizes/wheel-hub").Around(Place.Centre).At(Engine.View.Width / 2, 830).Sized(240, 240));
        page.Add(new Picture("prizes/wheel-pointer").At(Engine.View.Width / 2 - 75, 830 - Side / 2 - 100).Sized(150, 190));
        page.Add(new Sheet(1480)
        {
            _tenRewardTips.Centred(),
            new Row(24, equal: true) { (_btnAdDraw = new Button("", OnClickToSeeAdTurn) { Costs = true }).Sized(0, 112), (_btnFreeDraw = new Button("", OnClickToFreeTurn, Kind.Main)).Sized(0, 112) },
            _timeTxt.Centred(),
        });
        return page;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnAdAll, EnumEvent.OnAdTurntableDrawRefresh);
        EverySecond(Follow);
    }

    /// <summary>The month may end while somebody looks at its wheel.</summary>
    void Follow()
    {
        Refresh();
        if (_isTurning || !GameManager.network.LoginDone || Record is not { } wheel || Game._serverTimestamp >= wheel.bms && Game._serverTimestamp < wheel.ems) return;
        UIManager.ShowHint(Over);
        Close();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        StopRepeating(Blink);
    }

    protected override void Begin()
    {
        (_isTurning, _lights.Active, _won.Active, _wheel.Turn) = (false, false, false, 0);
        if (_fields.Count == 0) Fill();
        GameManager.network.Request("ADVERT_GET_ALL_INFO");
    }

    /// <summary>The grand prize lies on the first field.</summary>
    void Fill()
    {
        var tables = ConfigManager.Instance;
        _fields = [.. tables.GetCfgDrawItemList(CfgDrawPool.Wheel).OrderByDescending(f => f.clerk != "").Take(Fields)];
        foreach (var (i, field) in _fields.Index())
        {
            var (id, count) = field.itemMap.Concat(field.curMap).FirstOrDefault();
            var (picture, name) = field.clerk != "" ? ("prizes/wheel-grand", "神秘大奖") : id == null ? ("prizes/wheel-ten", "下次10倍") : (tables.GetCfgProp(id)!.iconRes, $"{tables.GetCfgProp(id)!.Name}×{count}");
            var spoke = new Element { Turn = i * Step }.Around(Place.Centre).At(Side / 2, Side / 2).Sized(Side, Side);
            spoke.Add(new Picture(picture).Box(Side / 2 - 56, 112, 112, 112));
            spoke.Add(new Label(name, Ink.Note, true) { Align = Place.Centre, Least = 20 }.Box(Side / 2 - 70, 226, 140, 40));
            _wheel.Add(spoke);
        }
    }

    public override void Refresh()
    {
        if (Record is not { } wheel) return;
        int free = FreeTurns;
        _freeTxt.Text = wheel.num < free ? $"今天免费转 {free - wheel.num} 次" : "明天又能免费转";
        double rest = wheel.num < free ? (wheel.nms - Game._serverTimestamp) / 1000.0 : 0;
        _btnFreeDraw.Text = rest > 0 && !_isTurning ? Numbers.Left(rest) : $"抽奖({wheel.num}/{free})";
        _btnFreeDraw.Why = _isTurning ? "还在转呢" : wheel.num >= free ? "明日再来" : rest > 0 ? "让它歇一会儿再转" : null;
        double wait = (Game.GetAdNextTime(_adType) - Game._serverTimestamp) / 1000.0;
        bool left = Game.IsAdNumAvailable(_adType);
        _btnAdDraw.Icon = AdManager.Sign;
        _btnAdDraw.Text = !left ? "明日再来" : wait > 0 ? Numbers.Left(wait) : $"剩余次数: {Game.GetAdLeftNum(_adType)}";
        _btnAdDraw.Why = _isTurning ? "还在转呢" : !left ? "明日再来" : wait > 0 ? "广告冷却中，请耐心等待" : null;
        _tenRewardTips.Active = wheel.dm == Ten && !_isTurning;
        var (from, to) = (Game.DateOf(wheel.bms), Game.DateOf(wheel.ems - 1));
        _timeTxt.Text = $"活动时间：{from.Year}年{from.Month}月{from.Day}日到{to.Year}年{to.Month}月{to.Day}日";
    }

    void OnClickToFreeTurn() => Ask(() => GameManager.network.Request("DRAW_ONE", new DRAW_Data { pool = Record!.pool }));
    void OnClickToSeeAdTurn() => Ask(() => AdManager.Instance.Ask(new() { adid = _adId }));

    void Ask(Action turn)
    {
        if (_isTurning || Record == null) return;
        if (Game._serverTimestamp >= Record.ems) { UIManager.ShowHint(Over); return; }
        turn();
    }

    /// <summary>Turns until the drawn field lies under the pointer, then shows what was on it.</summary>
    public void DoTurn(string drawId, List<DrawData> prizes)
    {
        _isTurning = true;
        _won.Active = false;
        Refresh();
        int field = Math.Max(0, _fields.FindIndex(f => f.id == drawId));
        _wheel.Turn %= 360;
        _won.Turn = (GameManager.random.NextSingle() * 2 - 1) * Aside;
        AudioManager.PlayCustomAudioEffect("Audio/Ogg0328/draw_lunpan");
        Repeat(Blink, 0, 0.2f);
        _wheel.SpinTo(360 * Rounds - field * Step + _won.Turn, Spin, Ease.OutCubic).Then(() =>
        {
            StopRepeating(Blink);
            (_isTurning, _lights.Active, _won.Active) = (false, false, true);
            Refresh();
            if (prizes.Count == 0) return;
            AudioManager.PlayCustomAudioEffect("Audio/Ogg0328/reward");
            if (prizes[0] is { clerk: not "", full: false } newcomer) UINewClerk.Greet(newcomer.clerk);
            else UIManager.ShowReward(prizes.Select(p => p.prop).OfType<PropData>());
        });
    }

    void Blink()
    {
        _lights.Active = true;
        _lights.Source = _lights.Source.EndsWith('1') ? "prizes/wheel-lights-2" : "prizes/wheel-lights-1";
    }

    void OnClickClose() { if (!_isTurning) Close(); }
}
