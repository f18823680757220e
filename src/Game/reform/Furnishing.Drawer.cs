using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

// The drawer: kinds of pieces, those in the bag, and what can be done.
partial class Furnishing<TSelf, T>
{
    /// <summary>The line of buttons; in a wide window it lies beside the pieces, so that the floor stays in sight.</summary>
    const float DrawerHeight = 528, ButtonsHeight = 128, ButtonsWidth = 1032, Beside = ButtonsWidth + 48;
    static bool IsWide => Engine.View.Seen.Width > Engine.View.Width + Beside + 24;
    bool _wide;
    Row _buttons = null!;

    SceneGround _ground = null!;
    Element _operate = null!;
    Round _operateFix = null!, _operateCancel = null!, _operateMirror = null!, _operateConfirm = null!;
    Sheet _drawer = null!;
    Tabs _tabs = null!;
    ListView<Cell> _strip = null!;
    Label _empty = null!;
    Button _elsewhere = null!, _btnWorkshop = null!;
    /// <summary>Hangs at the finger over the drawer.</summary>
    Picture _stored = null!;
    Button _btnUndo = null!, _btnClear = null!, _btnFinish = null!, _btnSuits = null!;
    SuitShelf _suits = null!;

    /// <summary>What the drawer sorts by, and the names of that.</summary>
    protected abstract IReadOnlyList<(int Tag, string Name)> Kinds { get; }
    /// <summary>The line between the tabs and the pieces, and whatever else an editor needs.</summary>
    protected abstract void Equip(Sheet drawer);
    protected virtual SuitShelf NewShelf() => new StyleShelf { Saved = OnSuitSaveClick, Left = EndSuits };
    /// <summary>Said where no piece of a kind lies in the bag.</summary>
    protected abstract string EmptyWords { get; }
    /// <summary>What the player has instead belongs somewhere else: what is said then, and the way there.</summary>
    protected virtual (string Words, string Button, Action Go)? Elsewhere => null;
    /// <summary>Pieces of a kind in the bag, the most interesting first.</summary>
    protected abstract List<string> PiecesOf(int kind);
    /// <summary>The player has not chosen to see others of its kind only.</summary>
    protected virtual bool IsChosen(string piece) => true;

    protected List<string> Pieces { get; private set; } = [];
    protected int Kind => Kinds[_tabs.Selected].Tag;
    protected Tabs Tabs => _tabs;
    protected Element Strip => _strip;
    /// <summary>Where the drawer begins when it is up.</summary>
    protected virtual float DrawerTop => Engine.View.Height - DrawerHeight + (_wide ? ButtonsHeight : 0);

    protected void LayDrawer()
    {
        float side = _wide ? -Beside / 2 : 0;
        _drawer.Fill(side, DrawerTop, side);
        _buttons.Pin(_wide ? Place.BottomRight : Place.Bottom, _wide ? -24 : 0, -28);
    }

    void FollowWindow()
    {
        if (_wide == IsWide) return;
        _wide = IsWide;
        LayDrawer();
    }

    protected override void OnWindowChange()
    {
        FollowWindow();
        Measure();
    }

    protected override Element View()
    {
        _drawer = new Sheet(Engine.View.Height - DrawerHeight)
        {
            (_tabs = new Tabs([.. Kinds.Select(k => k.Name)]) { OnSelect = _ => OnTabClick() }).Box(24, 24, 1032, 94),
            (_strip = new ListView<Cell>(sideways: true) { OnFill = Fill, OnTap = cell => OnPieceClick(cell.Id), Padding = 24 }).Box(0, 190, 1080, 194),
            (_btnWorkshop = new Button(WorkshopWord, JumpToWorkShop)).Sized(0, 60).Pin(Place.TopLeft, 1056, 124).Around(Place.TopRight),
            (_empty = new Label("", Ink.Body) { Colour = Pal.Muted }).Pin(Place.TopLeft, 540, 270).Around(Place.Centre),
            (_elsewhere = new Button("", () => Elsewhere?.Go())).Sized(0, 72).Pin(Place.TopLeft, 540, 320).Around(Place.Centre),
            (_buttons = new Row(16, equal: true)
            {
                (_btnUndo = new Button("撤销", OnUndoClick, icon: "signs/undo")).Sized(0, 100),
                (_btnClear = new Button("清空", OnClearClick, icon: "signs/delete")).Sized(0, 100),
                (_btnSuits = new Button("套装", BeginSuits, icon: "signs/rooms")).Sized(0, 100),
                (_btnFinish = new Button("完成", OnFinishClick, Ui.Kind.Main, "signs/tick")).Sized(0, 100),
            }.Sized(ButtonsWidth, 100).Pin(Place.Bottom, 0, -28)),
        };
        Equip(_drawer);
        return new Element
        {
            (_ground = new SceneGround { Down = OnGroundDown, Clicked = OnGroundClick, DragBegan = OnGroundDragBegin, Dragged = OnGroundDrag, DragEnded = OnGroundDragEnd }).Fill(),
            (_operate = new Element
            {
                (_operateFix = new Round("signs/work-build", OnFixClick) { Word = "修理", Floats = true }).Sized(100, 100).Around(Place.Centre),
                (_operateCancel = new Round("signs/store", OnConcelClick) { Word = "收回", Floats = true }).Sized(100, 100).Around(Place.Centre),
                (_operateMirror = new Round("signs/mirror", OnMirrorClick) { Word = "翻面", Floats = true }).Sized(100, 100).Around(Place.Centre),
                (_operateConfirm = new Round("signs/tick", OnConfirmClick, Pal.Honey) { Word = "放好", Floats = true, IsMain = true }).Sized(116, 116).Around(Place.Centre),
            }),
            _drawer,
            (_stored = new Picture().Sized(150, 150).Around(Place.Centre).Hidden()),
            (_suits = NewShelf()).Hidden(),
        }.Fill();
    }

    // ---- the bag ------------------------------------------------------------------------------------

    protected virtual bool IsNew(string piece) => UIProp.IsNewPiece(piece);
    bool HasNew(int kind) => PiecesOf(kind).Exists(IsNew);

    /// <summary>Where something new lies, or the one of the last time; if that is empty, the first in which there is something.</summary>
    protected virtual void ChooseTab()
    {
        if (!HasNew(Kind) && Kinds.ToList().FindIndex(k => HasNew(k.Tag)) is >= 0 and var news) Tabs.Selected = news;
        if (PiecesOf(Kind).Count == 0) Tabs.Selected = Math.Max(0, Kinds.ToList().FindIndex(k => PiecesOf(k.Tag).Count > 0));
        OnTabClick();
    }

    /// <summary>What the player has had before him is not new any more.</summary>
    void NoteSeen() { foreach (var seen in Pieces) GameManager.storage.AddFurnitureRecipe(seen); }

    protected virtual void OnTabClick()
    {
        NoteSeen();
        _strip.Offset = default;
        ResetData();
    }

    /// <summary>Before the id of a piece that the player is to put up.</summary>
    internal const string Piece = "piece_";

    protected override void OnTutorialQuestHint(string hint)
    {
        if (!hint.StartsWith(Piece)) return;
        var piece = hint[Piece.Length..];
        PointAt(Find(piece != "" ? piece : Kinds.SelectMany(k => PiecesOf(k.Tag)).FirstOrDefault() ?? ""));
    }

    protected abstract string WorkshopWord { get; }

    void JumpToWorkShop() => Settle(() =>
    {
        Close();
        AreaScene.Go(EnumArea.Workshop);
    });

    /// <summary>Opens the drawer where a piece lies; null when there is none.</summary>
    Cell? Find(string piece)
    {
        if (Kinds.ToList().FindIndex(k => PiecesOf(k.Tag).Contains(piece)) is not (>= 0 and var kind)) return null;
        Tabs.Selected = kind;
        OnTabClick();
        int place = Pieces.IndexOf(piece);
        _strip.ScrollTo(place, centred: true);
        return _strip.CellOf(place);
    }

    internal override void LookFor(string part) { if (!Pieces.Contains(part)) Find(part); }

    /// <summary>Looks into the bag again.</summary>
    public void ResetData()
    {
        Pieces = PiecesOf(Kind).FindAll(IsChosen);
        RefreshItems();
        ShowActions();
    }

    protected virtual void RefreshItems()
    {
        var elsewhere = Pieces.Count == 0 ? Elsewhere : null;
        _empty.Active = Pieces.Count == 0;
        _empty.Text = elsewhere?.Words ?? EmptyWords;
        _empty.Position.Y = elsewhere == null ? 270 : 232;
        _elsewhere.Active = elsewhere != null;
        _elsewhere.Text = elsewhere?.Button ?? "";
        _strip.Reload(Pieces.Count);
    }

    protected virtual void Fill(Cell cell, int index)
    {
        cell.Show(Pieces[index], GameManager.game._bag.GetPropAmount(Pieces[index]));
        cell.Selected = _hand?.Id == Pieces[index] && _editTarget == null;
        cell.New = IsNew(Pieces[index]);
        if (cell.First<PullOut>() == null) cell.Add(new PullOut { Pulled = touch => OnPiecePulled(cell.Id, touch) });
    }

    /// <summary>The player touches a piece in the drawer.</summary>
    protected virtual void OnPieceClick(string id)
    {
        GameManager.storage.AddFurnitureRecipe(id);
        PointAt(null);
        OnItemClick(id);
    }

    /// <summary>The player pulls a piece out of the drawer into the place.</summary>
    protected virtual void OnPiecePulled(string id, Touch touch)
    {
        GameManager.storage.AddFurnitureRecipe(id);
        PointAt(null);
        PullOut(id, touch);
    }

    protected virtual void ShowActions()
    {
        _btnUndo.Enabled = _undoInfo.Count > 0 || _hand != null;
        _btnWorkshop.Active = !Unlocks.IsClosed(EnumArea.Workshop);
        _btnClear.Enabled = Everything.Any();
        for (int i = 0; i < Kinds.Count; i++) Tabs[i].Dot = HasNew(Kinds[i].Tag);
    }

    // ---- what follows the piece in the hand ---------------------------------------------------------

    void ShowHand()
    {
        // During an outing it closes before it has seen the place.
        if (Site is null) return;
        // A lesson puts the piece where it belongs.
        _operate.Active = _hand != null && !_sent && _ground.Carries == null && !UIManager.InTutorial;
        _btnFinish.Kind = _hand == null ? Ui.Kind.Main : Ui.Kind.Plain;
        if (_hand != null) PlaceButtons();
        _stored.Active = false;
        LayDrawer();
        RefreshItems();
        ShowActions();
    }

    void PlaceButtons()
    {
        if (_hand == null) return;
        _operateConfirm.Tone = _hand.Taken > 0 && !IsHome ? Pal.Coral : Pal.Honey;
        var foot = App.Current.World.Camera.ToScreen(_hand.Foot);
        float x = Math.Clamp(foot.X, Engine.View.Seen.Left + 200, Engine.View.Seen.Right - 210), y = foot.Y - _hand.Size.Y * World.Unit - 130;
        // Under what hangs high on the wall.
        if (y < 300) y = foot.Y + 110;
        _operateFix.Active = _editTarget?.IsBroken == true;
        _operateFix.At(x, y - 146);
        _operateCancel.At(x - 136, y);
        _operateMirror.At(x, y);
        _operateConfirm.At(x + 142, y);
    }
}
