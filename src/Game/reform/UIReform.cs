using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// The player furnishes the hall or the roof: pieces of the bag are carried over the grid and set down, standing ones picked up again.
/// The piece in the hand stands in UIReform.Hand.cs, the drawer in UIReform.List.cs.
/// </summary>
public sealed partial class UIReform : UIBaseFullRect
{
    /// <summary>The newest one first; it stays when the editor is closed and opened again.</summary>
    readonly Stack<Action> _undoInfo = [];
    bool _apartmentShown;

    static ApartmentData House => GameManager.game.Apartment;
    static GameRenderManager Scene => GameRenderManager.Instance;

    EnumArea _area;

    /// <param name="args">Nothing, or the position of a facility that the player wants to move.</param>
    public override void Open(params object[] args)
    {
        if (_hand != null) PutBack();
        // Only here the player's things may stand.
        if (Scene.CurrentArea?.Area is not (EnumArea.Hall or EnumArea.Roof)) Scene.ShowArea(EnumArea.Hall);
        _area = Scene.CurrentArea!.Area;
        base.Open(args);
        EndSuits();
        ChooseTab();
        if (args is [string pos, ..] && House.GetFacilityData(_area, pos) is { } facility) PickUp(facility);
        else ShowHand();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        EventController.Register<int>(EnumEvent.OnAreaModuleChange, OnFacilitySet);
        EventController.Register(EnumEvent.OnPropChange, ResetData);
        App.Current.Back += GoBack;
        Scene._areaDrag = false;
        _apartmentShown = UIManager.GetActiveUI(UIType.Apartment) != null;
        if (_apartmentShown) UIManager.Hide(UIType.Apartment);
        Motion.FadeIn(_drawer, 0.16f);
        EventController.Invoke(EnumEvent.ReformOn);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        EventController.Dispose<int>(EnumEvent.OnAreaModuleChange, OnFacilitySet);
        EventController.Dispose(EnumEvent.OnPropChange, ResetData);
        App.Current.Back -= GoBack;
        PutBack();
        EndSuits();
        Scene._areaDrag = true;
        if (_apartmentShown) UIManager.Show(UIType.Apartment, CanvasLayer.Normal);
        EventController.Invoke(EnumEvent.ReformOff);
    }

    bool GoBack()
    {
        if (_hand != null) PutBack();
        else if (_suits.Active) EndSuits();
        else Close();
        return true;
    }

    void OnFacilitySet(int area)
    {
        if ((EnumArea)area != _area) return;
        _hand?.Recheck();
        HideOrigin();
        ResetData();
    }

    // ---- actions ----------------------------------------------------------------------------------

    void Remember(Action undo)
    {
        _undoInfo.Push(undo);
        ShowActions();
    }

    void OnUndoClick()
    {
        PutBack();
        if (_undoInfo.TryPop(out var undo)) undo();
        ShowActions();
    }

    void OnFinishClick()
    {
        PutBack();
        _undoInfo.Clear();
        Close();
    }

    void OnClearClick()
    {
        if (UIManager.InTutorial) return;
        var where = _area == EnumArea.Hall ? "公寓大厅" : "天台";
        UIManager.ShowMessage($"是否清空{where}所有设施？", UIMessageBoxBtnStat.ok_cancel, answer =>
        {
            if (answer != UIMessageBoxBtnStat.ok) return;
            PutBack();
            _undoInfo.Clear();
            foreach (var facility in House.GetFacilities(_area).ToList()) GameManager.network.BuildReturnFacility(_area, facility.pos);
            ShowActions();
        }, confirm: "清空");
    }
}
