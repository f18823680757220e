using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The games of the fair, for one, two or more: they are thought out, chosen and begun here. Tabs count from 1.</summary>
public sealed partial class UISmallGameList : Panel<UISmallGameList, (int Tab, string? Game)>
{
    const string Tickets = "G103001";

    List<CfgSmallGame> _data = [];
    string _curGame = "";
    /// <summary>The game whose tent the player has touched; it lies first, also when it is not thought out yet.</summary>
    string _asked = "";

    static GameData Own => GameManager.selfGame;
    static ConfigManager Tables => ConfigManager.Instance;
    bool Single => _tabs.Selected == 0;

    protected override void Begin()
    {
        (_curGame, _asked, _tabs.Selected) = (What.Game ?? "", What.Game ?? "", Math.Clamp(What.Tab, 1, 3) - 1);
        if (Own._sgOfflineList == null || Own._serverTimestamp > Own._playFreeRefreshTime) GameManager.network.PlayAll(Resort);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        // What is thought out meanwhile keeps its place under the finger.
        this.Listen(EnumEvent.OnSmallGameDev, Choose);
        this.Listen(EnumEvent.OnPlayFreeTime, RefreshGame);
        this.Listen(EnumEvent.OnSmallGameEnd, Refresh);
        this.Listen(EnumEvent.OnCurrencyChange, RefreshNum);
        EverySecond(RefreshAwait);
    }

    void OnTabClick(int tab)
    {
        _curGame = _asked = "";
        Refresh();
    }

    public override void Refresh()
    {
        _data = [.. Single ? Tables._cfgSgSingle : Tables._cfgSgMulti.Where(g => g.type == _tabs.Selected).Cast<CfgSmallGame>()];
        _data.RemoveAll(g => !GameManager.HasSmallGame(g.res));
        RefreshNum();
        Resort();
        _goods.ScrollTo(0);
    }

    internal static bool IsReady(string game) => Own.GetSmallGame(game) is { } known && known.oms <= Own._serverTimestamp;

    /// <summary>The fair invites the player to a round today.</summary>
    internal static bool IsOnHouse(string game) => Own.GetSmallGame(game) is { } known && known.ems > Own._serverTimestamp;

    /// <summary>What is ready comes first, then what will be; the others by their number.</summary>
    void Resort()
    {
        _data = [.. _data.OrderBy(g => g.id != _asked).ThenBy(g => !IsOnHouse(g.id)).ThenBy(g => Own.GetSmallGame(g.id)?.oms ?? long.MaxValue)
            .ThenBy(g => UIManager.InTutorial && g.id == CfgSgSingle.Cards).ThenBy(g => g.id, StringComparer.Ordinal)];
        Choose();
    }

    void Choose()
    {
        if (_asked != "" && !IsReady(_asked)) _curGame = "";
        else if (_curGame == "" || !IsReady(_curGame)) _curGame = _data.Find(g => IsReady(g.id))?.id ?? "";
        RefreshGame();
    }

    void OnGameItemClick(UISmallGameListItem item)
    {
        if (item.Game.id == _curGame) return;
        if (!IsReady(item.Game.id)) { UIManager.ShowHint(Own.GetSmallGame(item.Game.id) != null ? "还在研究，等一会儿吧" : Own.IsFirstGame ? "第一个游戏免费，点“选它”就能玩" : "研究好了才能玩"); return; }
        (_curGame, _asked) = (item.Game.id, "");
        RefreshGame();
    }

    internal void OnGameItemResearchClick(CfgSmallGame game)
    {
        // He has thought better of it: what he has now chosen can be begun.
        if (game.id != _asked) _asked = "";
        if (!Own.IsFirstGame && !Own.MoneyCheck(game.devCostMap)) UIManager.ShowHint(Texts.Format("{0:S}不足", StaticData.GetCurrencyText(game.devCostMap)), 3);
        else if (Single) GameManager.network.PlayOfflineDev(game.id);
        else GameManager.network.PlayOnlineDev(game.id);
    }

    static int FreeLeft => Math.Max(0, Tables._cfgConstant.freePlayNum - Own._playFreeTimes);

    void OnPlayClick()
    {
        if (Tables.GetCfgSmallGame(_curGame) is not { } game) return;
        if (!IsOnHouse(_curGame) && FreeLeft == 0 && game.currencyMap.FirstOrDefault(c => !Own.MoneyCheck(c.Key, c.Value)) is { Key: { } lacks })
        {
            UIManager.ShowHint(Texts.Format("{0:S}不足", Tables.GetCfgProp(Tables.GetCurrencyProp(lacks))?.Name ?? ""), 3);
            return;
        }
        if (Single) GameManager.PlaySmallGame(game.res);
        else UISgWaiting.Show(game.id);
    }

    void OnPracticeClick() => GameManager.PlaySmallGame(Tables.GetCfgSmallGame(_curGame)!.res);

    void OnFriendClick() { if (_curGame != "") UISmallGameInvite.Show(_curGame); }
    static void OnTicketClick() => UIStoreConfirm.Show(Tickets);
}
