using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Cans to be opened, with clerks or with furniture inside; one at a time or ten.</summary>
public sealed partial class UIStoreCan : Panel<UIStoreCan>
{
    static readonly string[] pools = [CfgDrawPool.Cans, CfgDrawPool.HouseCans];

    /// <summary>The server has not answered yet.</summary>
    bool _drawing;
    string _canType => pools[_tabs.Selected];
    CfgDrawPool Pool => ConfigManager.Instance.GetCfgDrawPool(_canType)!;

    /// <summary>Can openers came since the last look, or a present for many cans waits.</summary>
    public static bool HasNews => App.Current.Settings.Get(GameSaveLoad.Own("CanRed"), 0) > 0 || GameManager.game._shop.GetDrawPool(CfgDrawPool.Cans)?.HaveLvRwd() == true;

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnCanOpenerChange, EnumEvent.OnNewCanOpenerChange, EnumEvent.OnNewCanOpenerExchangeChange, EnumEvent.OnRedChange);
        if (!UIManager.InTutorial) AudioManager.PlayWith(this, "Audio/BGM/BGMchouka");
    }

    protected override void Begin()
    {
        App.Current.Settings.Set(GameSaveLoad.Own("CanRed"), 0);
        EventController.Invoke(EnumEvent.OnRedChange);
        _drawing = _stage.Active = _result.Active = false;
    }

    protected override void OnTutorialQuestHint(string hint)
    {
        bool house = hint == "house_can";
        if (house || hint == "open_can") _tabs.Select(house ? 1 : 0);
        PointAt(house || hint == "open_can" ? _one : null);
    }

    /// <summary>In the other cans is not what he was sent for.</summary>
    void OnTabClick(int tab)
    {
        PointAt(null);
        Refresh();
    }

    public override void Refresh()
    {
        var state = GameManager.game._shop.GetDrawPool(_canType);
        int drawn = state?.drawNum ?? 0;
        bool cans = _tabs.Selected == 0;
        (_hope.Text, _baseNum.Value) = ($"{Pool.baseNum}个罐头必出绝品{(cans ? "毛球" : "")} {drawn}/{Pool.baseNum}", drawn / (float)Pool.baseNum);
        _desc.Text = GameTexts.ToColoredString(Pool.desc);
        _machine.Show(cans ? "cans" : "house");
        foreach (var (price, cost) in new[] { (_oneCost, Pool.costMap.First()), (_tenCost, Pool.tenCostMap.First()) })
            (price.Currency, price.Amount) = (cost.Key, cost.Value);
        (_one.Kind, _ten.Kind) = _tenCost.TooDear ? (Kind.Main, Kind.Plain) : (Kind.Plain, Kind.Main);
        (_openers[0].Active, _openers[1].Active, _openers[2].Active) = (cans, !cans, !cans);
        _stars.Active = cans;
        (_bonus.Active, _redeem.Active, _odds.Word) = (cans, !cans, cans ? "罐里有谁" : "罐里有什么");
        _bonus.Dot = state?.HaveLvRwd() == true;
        _result.ShowPrices(Pool);
    }

    void OnOneClick() => Draw(Pool.costMap, "DRAW_ONE");
    void OnTenClick() => Draw(Pool.tenCostMap, "DRAW_TEN");

    void Draw(OrderedDictionary<string, int> cost, string how)
    {
        // A prize that nobody has seen yet would be hidden by the next one.
        if (_drawing || _stage.Active) return;
        if (!GameManager.game.MoneyCheck(cost)) { ShowCanOpenerShortage(cost.Keys.First()); return; }
        PointAt(null);
        _drawing = true;
        GameManager.network.Request(how, new DRAW_Data { pool = _canType }, ended: () => _drawing = false);
    }

    /// <summary>There are two kinds, and they look alike.</summary>
    static void ShowCanOpenerShortage(string opener)
    {
        var name = ConfigManager.Instance.GetCfgProp(opener)?.Name;
        if (!GameManager.game.IsBaseTutorialDone) { UIManager.ShowHint($"{name}不足，任务和升级会送"); return; }
        MessageBox.Ask("", $"{name}不足，请前往补充", "去商城", OnCanOpenerClick);
    }

    /// <summary>The can waits for a touch, then shows what is in it.</summary>
    public void RewardCatch(List<DrawData> prizes)
    {
        Refresh();
        AudioManager.PlayCustomAudioEffect(prizes.Count > 1 ? "Audio/Ogg0328/draw_ten" : "Audio/Ogg0328/draw_one");
        _result.Active = false;
        _stage.Show(prizes, _tabs.Selected == 0 ? "" : "house", () => _result.Show(prizes, Pool));
    }

    internal void OnCanClick() => _stage.Open();

    /// <summary>Shows how it goes; the server knows nothing of it.</summary>
    internal void OnOneTutorial() { if (!_drawing && !_stage.Active) RewardCatch([new(null, "C011", 2)]); }

    /// <summary>First what was won is seen, then the page closes.</summary>
    void OnBackClick()
    {
        if (_drawing) return;
        if (_stage.Active) _stage.Skip();
        else if (_result.Active) _result.Active = false;
        else
        {
            Close();
            GameManager.game._switchData.OfferLater(CfgTriggerGoods.Cans);
        }
    }
}
