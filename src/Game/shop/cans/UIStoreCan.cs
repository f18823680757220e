using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Cans to be opened, with clerks or with furniture inside; one at a time or ten.</summary>
public sealed partial class UIStoreCan : UIBaseFullRect
{
    static readonly string[] pools = ["CDB01", "CDB03"];

    string _canType => pools[_tabs.Selected];
    CfgDrawPool Pool => ConfigManager.Instance.GetCfgDrawPool(_canType)!;

    /// <summary>Can openers came since the last look, or a present for many cans waits.</summary>
    public static bool HasNews => App.Current.Settings.Get(GameSaveLoad.Own("CanRed"), 0) > 0 || GameManager.game._shop.GetDrawPool("CDB01")?.HaveLvRwd() == true;

    protected override void OnActivated()
    {
        base.OnActivated();
        foreach (var e in new[] { EnumEvent.OnCanOpenerChange, EnumEvent.OnNewCanOpenerChange, EnumEvent.OnRedChange }) this.Listen(e, Refresh);
        AudioManager.PlayCustomBGM("Audio/BGM/BGMchouka");
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        AudioManager.ResetBGM();
    }

    public override void Open(params object[] args)
    {
        base.Open(args);
        App.Current.Settings.Set(GameSaveLoad.Own("CanRed"), 0);
        EventController.Invoke(EnumEvent.OnRedChange);
        _result.Active = false;
        Refresh();
    }

    protected override void OnTutorialQuestHint(string hint) => PointAt(hint == "open_can" ? _one : null);

    public override void Refresh()
    {
        var state = GameManager.game._shop.GetDrawPool(_canType);
        int drawn = state?.drawNum ?? 0;
        (_hope.Text, _baseNum.Value) = ($"再开 {Pool.baseNum - drawn} 个，必出绝品", drawn / (float)Pool.baseNum);
        _desc.Text = GameTexts.ToColoredString(Pool.desc);
        _machine.Show(_tabs.Selected == 0 ? "cans" : "house");
        Price(_one, "开一个", Pool.costMap);
        Price(_ten, "开十个", Pool.tenCostMap);
        (_bonus.Dot, _bonus.Active) = (state?.HaveLvRwd() == true, state?.HaveLvRwd() == true);
    }

    static void Price(Button button, string name, OrderedDictionary<string, int> cost)
    {
        var (currency, amount) = cost.First();
        (button.Text, button.Icon) = ($"{name} ×{amount}", Ink.Icon(currency));
    }

    void OnOneClick() => Draw(Pool.costMap, GameManager.network.DrawOne);
    void OnTenClick() => Draw(Pool.tenCostMap, GameManager.network.DrawTen);

    void Draw(OrderedDictionary<string, int> cost, Action<string, Action?> send)
    {
        if (GameManager.game.MoneyCheck(cost)) { send(_canType, null); return; }
        UIManager.ShowMessage("起子不足，请前往补充", UIMessageBoxBtnStat.ok_cancel, answer =>
        {
            if (answer == UIMessageBoxBtnStat.ok) UIMall.Show(UIMall.Catergry.Package);
        }, confirm: "去商城");
    }

    /// <summary>The can springs open, then everything lies there.</summary>
    public void RewardCatch(List<DrawData> prizes)
    {
        Refresh();
        AudioManager.PlayCustomAudioEffect(prizes.Count > 1 ? "Audio/Ogg0328/draw_ten" : "Audio/Ogg0328/draw_one");
        _result.Active = false;
        _machine.OpenCan(prizes.Max(p => p.lv), () =>
        {
            _result.Show(prizes);
            AudioManager.PlayCustomAudioEffect("Audio/Ogg0328/reward");
        });
    }

    void OnBonusClick()
    {
        var state = GameManager.game._shop.GetDrawPool(_canType)!;
        GameManager.network.DrawGetLevelRewarDs(_canType, [.. Enumerable.Range(1, state.lv).Where(step => !state.lvMap.ContainsKey($"{step}"))], Refresh);
    }
}
