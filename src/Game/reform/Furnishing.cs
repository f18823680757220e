using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// The player furnishes a place: pieces of the bag are carried over its grid and set down, standing ones picked up again. The drawer below shows the bag.
/// The piece in the hand stands in Furnishing.Hand.cs, the drawer in Furnishing.Drawer.cs.
/// </summary>
public abstract partial class Furnishing<TSelf, T> : Panel<TSelf, T> where TSelf : Furnishing<TSelf, T>
{
    /// <summary>The newest one first; it stays when the editor is closed and opened again for the same place.</summary>
    readonly Stack<Action> _undoInfo = [];

    protected static GameRenderManager Scene => GameRenderManager.Instance;

    protected Site Site { get; private set; } = null!;

    /// <summary>Tells of every change of what stands there.</summary>
    protected abstract EnumEvent Change { get; }
    /// <summary>What lies over the place otherwise, and how it comes back.</summary>
    protected abstract UIType Covered { get; }
    protected abstract void Uncover();
    bool _covers;
    /// <summary>The place that he furnishes is before him. A lesson may lead him away from it.</summary>
    protected abstract bool IsThere { get; }

    /// <param name="pos">Of a piece that the player wants to move; null for none.</param>
    protected void Furnish(Site site, string? pos)
    {
        if (_hand != null) PutBack();
        if (site != Site) _undoInfo.Clear();
        Site = site;
        _btnSuits.Active = _suits.IsFor(site);
        EndSuits();
        Measure();
        foreach (var known in Everything) GameManager.storage.AddFurnitureRecipe(known.itemType);
        ChooseTab();
        if (pos != null && site.At(pos) is { } piece) PickUp(piece);
        ShowHand();
        TakeOver();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Change, OnFacilitySet);
        // A login tells of the bag before it tells of the rooms.
        this.Listen(EnumEvent.OnPropChange, () =>
        {
            if (!GameManager.network.LoginDone) return;
            ResetData();
            Refresh();
        });
        // The model is a new one, which does not know what he holds.
        this.Listen(EnumEvent.OnNetworkReconnectDone, () => { PutBack(); ResetData(); });
        this.Listen(EnumEvent.OnAreaChange, () => { if (!IsThere) Close(); });
        OnBack(GoBack);
        Scene._areaDrag = false;
        Scene.Sinks = _floor;
        _covers = UIManager.GetActiveUI(Covered) != null;
        UIManager.Hide(Covered);
        FollowWindow();
        Motion.FadeIn(_drawer, 0.16f);
        EventController.Invoke(EnumEvent.ReformOn);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        PutBack();
        Scene._areaDrag = true;
        Scene.Sinks = 0;
        if (_covers) Uncover();
        EventController.Invoke(EnumEvent.ReformOff);
    }

    public override void Hide()
    {
        if (Active) EndSuits();
        base.Hide();
    }

    /// <summary>Whoever has looked at a suit elsewhere, or made a piece of it, comes back to it.</summary>
    public override void Refresh() { if (_suits.Active) _suits.Resume(); }

    public override void ResetWorld()
    {
        _covers = false;
        base.ResetWorld();
    }

    void GoBack()
    {
        if (_hand != null) PutBack();
        else if (_suits.Active) EndSuits();
        else Close();
    }

    void OnFacilitySet()
    {
        if (_editTarget != null && Site.At(_editTarget.pos) == _editTarget) Site.Lift(_editTarget);
        _hand?.Recheck();
        HideOrigin();
        ResetData();
    }

    // ---- actions ----------------------------------------------------------------------------------

    protected void Remember(Action undo)
    {
        _undoInfo.Push(undo);
        ShowActions();
    }

    void OnUndoClick()
    {
        // What has not been set down yet is the newest step.
        bool carried = _hand != null && !IsHome;
        PutBack();
        // A step that is refused would be lost.
        if (!carried && Site.IsCalm && _undoInfo.TryPop(out var undo)) undo();
        ShowActions();
    }

    void OnFinishClick()
    {
        SetDown();
        PutBack();
        _undoInfo.Clear();
        NoteSeen();
        Close();
    }

    /// <summary>Said when a piece can't stand where it is held.</summary>
    protected virtual string TakenWords => "当前位置不可用，无法摆放";

    /// <summary>What the player is asked before everything goes back into the bag.</summary>
    protected abstract string ClearQuestion { get; }
    protected virtual IEnumerable<FacilityPos> Everything => Site.Standing.Where(f => Site.BoarOn(f) == null).Select(f => new FacilityPos { itemType = f.id, pos = f.pos });

    void OnClearClick()
    {
        if (UIManager.InTutorial) return;
        MessageBox.Ask("", ClearQuestion, "清空", () =>
        {
            PutBack();
            var (site, all) = (Site, Everything.ToList());
            site.TakeBack(all.Select(f => f.pos));
            Remember(() => site.Restore(all));
        });
    }

    // ---- suits --------------------------------------------------------------------------------------

    void BeginSuits()
    {
        if (UIManager.InTutorial) return;
        Settle(() =>
        {
            (_suits.Active, _drawer.Active) = (true, false);
            _suits.Begin(Site);
        });
    }

    protected void EndSuits()
    {
        if (_suits.Active) _suits.End();
        (_suits.Active, _drawer.Active) = (false, true);
    }

    /// <summary>Why no suit can be put up now; null when it can.</summary>
    protected virtual string? SuitObstacle => null;

    bool IsBarred()
    {
        if (SuitObstacle is not { } obstacle) return false;
        UIManager.ShowHint(obstacle, 3);
        return true;
    }

    protected void OnSuitSaveClick()
    {
        if (IsBarred()) return;
        MessageBox.Ask("", _suits.Question, "更换", () =>
        {
            // He may have come home, or the boar, while the player thought about it.
            if (IsBarred()) return;
            var undo = _suits.Undo();
            _suits.PutUp(() =>
            {
                EndSuits();
                if (undo == null) _undoInfo.Clear(); else Remember(undo);
            });
        });
    }
}
