using Lamplight.Engine;
using Lamplight.Game.Ui;
using ItemCell = Lamplight.Game.Ui.Cell;
using Lamplight.Rules;

namespace Lamplight.Game;

// The drawer: kinds of pieces, those in the bag, and what can be done.
partial class UIReform
{
    /// <summary>The kind that is sorted by what lodgers do with it.</summary>
    const int ActivityTag = 4;

    readonly List<(int Tag, string Name)> _reformTags =
        [.. ConfigManager.Instance._cfgFacilityBase.GroupBy(f => f.tag).OrderBy(g => g.Key).Select(g => (g.Key, g.First().tagName))];
    readonly List<(string Id, string Name)> _actTags =
        [.. ConfigManager.Instance._cfgFacilityBase.Select(f => f.actTag).Where(t => t != "").Distinct().Order().Select(t => (t, ConfigManager.Instance.GetCfgLodgerTag(t)?.Name ?? t))];

    List<CfgFacilityBase> _itemData = [];
    bool _expanded;

    int CurrentTag => _reformTags[_tabs.Selected].Tag;
    /// <summary>Where the drawer begins when it is up.</summary>
    float DrawerTop => Engine.View.Height - DrawerHeight - (_expanded ? MoreHeight : 0);

    void ChooseTab()
    {
        // The lessons place what belongs to these two.
        if (UIManager.InTutorial) _tabs.Selected = GameManager.game.IsTutorialDone(EnumTutorial.Begin) ? 3 : 2;
        OnTabClick(_tabs.Selected);
    }

    void OnTabClick(int tab)
    {
        _lodgerTag.Selected = -1;
        _lodgerTag.Active = CurrentTag == ActivityTag;
        _strip.Offset = default;
        ResetData();
    }

    void OnLodgerTagClick(int tag) => ResetData();

    /// <summary>Looks into the bag again.</summary>
    public void ResetData()
    {
        var act = _lodgerTag.Active && _lodgerTag.Selected is >= 0 and var chosen ? _actTags[chosen].Id : "";
        _itemData = [.. ConfigManager.Instance._cfgFacilityBase
            .Where(f => f.tag == CurrentTag && (act == "" || f.actTag == act) && GameManager.game._bag.GetPropAmount(f.Id) > 0)
            .OrderByDescending(f => f.Id, StringComparer.Ordinal)];
        RefreshItems();
        ShowActions();
    }

    void RefreshItems()
    {
        _empty.Active = _itemData.Count == 0;
        _strip.Active = !_expanded;
        _scroll.Active = _expanded;
        if (_expanded) _scroll.Reload(_itemData.Count);
        else _strip.Reload(_itemData.Count, OnScrollUpdate);
    }

    void OnScrollUpdate(ItemCell cell, int index)
    {
        var id = _itemData[index].Id;
        cell.Show(id, GameManager.game._bag.GetPropAmount(id));
        cell.Selected = _hand?.Id == id && _editTarget == null;
    }

    void ShowActions()
    {
        _btnUndo.Enabled = _undoInfo.Count > 0;
        _btnClear.Enabled = House.GetFacilities(_area).Count > 0;
    }

    void OnMoreBtnClick()
    {
        _expanded = _more.Open = !_expanded;
        _drawer.Fill(0, DrawerTop);
        RefreshItems();
    }

    // ---- what follows the piece in the hand ---------------------------------------------------------

    void ShowHand()
    {
        _operate.Active = _hand != null && !_sent && _ground.Carries == null;
        if (_hand != null) PlaceButtons();
        // While a piece is carried, or stands so low that the drawer would cover it, the drawer is out of the way.
        bool sunk = _hand != null && (_ground.Carries != null || App.Current.World.Camera.ToScreen(_hand.Foot).Y > DrawerTop + 20);
        float to = sunk ? Engine.View.Height - DrawerTop + 40 : 0;
        _drawer.Touchable = !sunk;
        if (_sinksTo != to) _drawer.MoveToY(DrawerTop + (_sinksTo = to), Motion.Less ? 0 : 0.2f, Ease.OutCubic);
        RefreshItems();
    }
    float _sinksTo;

    void PlaceButtons()
    {
        if (_hand == null) return;
        _operateConfirm.Tone = _hand.Taken > 0 ? Pal.Coral : Pal.Honey;
        var camera = App.Current.World.Camera;
        var foot = camera.ToScreen(_hand.Foot);
        float x = Math.Clamp(foot.X, 200, Engine.View.Width - 210), y = Math.Max(120, foot.Y - _hand.Size.Y * World.Unit - 130);
        _operateCancel.At(x - 136, y);
        _operateMirror.At(x, y);
        _operateConfirm.At(x + 142, y);
    }

    // ---- suits --------------------------------------------------------------------------------------

    void BeginSuits()
    {
        PutBack();
        (_suits.Active, _drawer.Active) = (true, false);
        _suits.Begin(_area);
    }

    void EndSuits()
    {
        _suits.End();
        (_suits.Active, _drawer.Active) = (false, true);
    }

    void OnSuitSaveClick(CfgTheme theme) =>
        UIManager.ShowMessage($"确定要更换为 <color=red>{theme.Name}</color> 么?", UIMessageBoxBtnStat.ok_cancel, answer =>
        {
            if (answer != UIMessageBoxBtnStat.ok) { EndSuits(); return; }
            if (House.GetBrokenFacility() != null) { UIManager.ShowHint("存在未修复设施时无法切换套"); return; }
            // Afterwards nothing stands where it has stood.
            _undoInfo.Clear();
            GameManager.network.BuildSetFacilityTheme(theme.id, Close);
        }, confirm: "更换");
}
