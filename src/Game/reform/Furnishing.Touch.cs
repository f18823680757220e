using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// Fingers and the mouse in the place that is furnished, and the view that goes along with them.
partial class Furnishing<TSelf, T>
{
    /// <summary>So near to the sides of the window the view moves along, quicker and quicker.</summary>
    const float Edge = 270, EdgeSpeed = 1.8f, EdgeGain = 1.2f;
    /// <summary>So many squares aside a piece slides that was let go where it doesn't fit.</summary>
    const int Near = 5;
    /// <summary>Out of the outer cells of a narrow drawer a piece comes up at the side: so many seconds the view waits for it.</summary>
    const float Rising = 1;
    /// <summary>The view runs ahead of the finger by this much.</summary>
    const float Lead = 1.4f;

    /// <summary>A drag has taken it: letting go sets it down. What a touch has taken stays in the hand, with its buttons.</summary>
    bool _pulled;
    /// <summary>It was in the drawer, or the place was not furnished yet, when the finger took it.</summary>
    bool _takenOver;
    /// <summary>The finger that has brought the player here has not moved since, however it has slipped before: what it holds stays where it stands.</summary>
    bool _rests;
    Vector2 _grip, _restsAt;
    Square _gripSquare;
    float _atEdge;

    void OnGroundDown(Touch touch)
    {
        if (!_suits.Active && !UIManager.InTutorial && !IsOnHand(touch.Position) && FacilityAt(touch.Position) != null) Call(PickUpHeld, 0.35f);
    }

    /// <summary>A finger that rests on a piece has it in the hand and can go on at once.</summary>
    void PickUpHeld()
    {
        if (!IsActive || App.Current.Input.Touches.Where(t => t.Pressed == _ground).ToList() is not [{ IsDown: true, Dragging: false } touch]) return;
        if (FacilityAt(touch.Position) is { } facility) Settle(() => PickUp(facility));
    }

    void OnGroundClick(Touch touch)
    {
        App.Current.Clock.Cancel(this, PickUpHeld);
        if (_suits.Active || UIManager.InTutorial || IsOnHand(touch.Position) || IsSecond(touch)) return;
        var facility = FacilityAt(touch.Position);
        if (_hand == null && facility == null) return;
        Settle(() => { if (facility != null) PickUp(facility); });
    }

    /// <summary>A mouse pulls what it takes hold of. A finger moves the view; it has to rest on a piece first, for in a full house it finds no bare ground.</summary>
    void OnGroundDragBegin(Touch touch)
    {
        App.Current.Clock.Cancel(this, PickUpHeld);
        if (IsSecond(touch)) return;
        if (_suits.Active || UIManager.InTutorial) { MoveView(touch); return; }
        if (touch.Id == Mouse && !IsOnHand(touch.Start) && FacilityAt(touch.Start) is { } facility)
        {
            Settle(() =>
            {
                if (!touch.IsDown) return;
                PickUp(facility);
                _pulled = _hand != null;
                Hold(touch, touch.Start);
            });
            return;
        }
        // Beside the piece the mouse means the view, and the piece may stay. A finger would cover it, and carries it from anywhere.
        if (_hand != null && touch.Id == Mouse && !IsOnHand(touch.Start)) Settle(() => { });
        if (_hand == null || _sent) MoveView(touch); else Hold(touch, touch.Start);
    }

    const int Mouse = 0;

    /// <summary>Another finger carries the piece.</summary>
    bool IsSecond(Touch touch) => _ground.Carries is { IsDown: true } first && first != touch;

    /// <summary>The point lies on the piece in the hand.</summary>
    bool IsOnHand(Vector2 point)
    {
        if (_hand == null) return false;
        var way = App.Current.World.Camera.ToWorld(point) - _hand.Foot;
        return MathF.Abs(way.X) <= _hand.Size.X / 2 && way.Y >= 0 && way.Y <= _hand.Size.Y;
    }

    void Hold(Touch touch, Vector2 at)
    {
        if (_hand == null) return;
        Grip(touch, at);
        Carry(touch);
    }

    /// <summary>The player pulls a piece out of the drawer: it hangs by its middle.</summary>
    protected void PullOut(string id, Touch touch)
    {
        if (_suits.Active) return;
        Settle(() =>
        {
            if (!touch.IsDown || Site.Owned(id) == 0 || Take(id, default) is not { } hand) return;
            hand.At = Site.Map!.GetMapTileByPosition(App.Current.World.Camera.ToWorld(touch.Position) - new Vector2(0, hand.Size.Y / 2));
            _pulled = _takenOver = true;
            Hold(touch, touch.Position);
        });
    }

    void Grip(Touch touch, Vector2 at)
    {
        (_grip, _gripSquare, _atEdge, _rests) = (App.Current.World.Camera.ToWorld(at), _hand!.At, 0, false);
        _ground.Carries = touch;
        ShowHand();
    }

    /// <summary>The finger that has held a piece of the scene until the editor came goes on carrying it.</summary>
    void TakeOver()
    {
        if (_hand == null || App.Current.Input.Touches.Where(t => !t.OverUi).ToList() is not [{ IsDown: true } touch]) return;
        _takenOver = true;
        Grip(touch, touch.Position);
        (_rests, _restsAt) = (true, touch.Position);
    }

    void OnGroundDrag(Touch touch)
    {
        if (IsSecond(touch)) return;
        if (_ground.Carries != null) Carry(touch); else if (_next == null) MoveView(touch);
    }

    void OnGroundDragEnd(Touch touch)
    {
        if (IsSecond(touch)) return;
        bool carried = _ground.Carries != null;
        _takenOver = false;
        _ground.Carries = null;
        if (carried && !_rests && _hand is { } hand)
        {
            // A touch that is lost ends where it began, though the view has gone along, or the drawer has come up there.
            if (touch.Lost) hand.At = _gripSquare; else Carry(touch);
            if (IsOverDrawer(touch) && !(touch.Lost && _editTarget != null))
            {
                OnConcelClick();
                if (!_sent) PutBack();
                return;
            }
            if (hand.Taken > 0 && !IsHome && hand.Closest(hand.At, _ => true, Near) is { } near) hand.At = near;
            if (_pulled && (IsHome || hand.Taken == 0)) { OnConfirmClick(); return; }
            // There are no buttons in a lesson: he takes it once more.
            if (UIManager.InTutorial) { PutBack(); return; }
            _pulled = false;
        }
        ShowHand();
    }

    void MoveView(Touch touch)
    {
        Scene.OnAreaMove(-touch.Delta.X / World.Unit * Lead);
        // Carpets lie lower than the rest; more of the wall is only seen by who hangs something there.
        Scene.Sinks = Math.Clamp(Scene.Sinks - touch.Delta.Y / World.Unit, Math.Min(Scene.Sinks, _floor), Math.Max(Scene.Sinks, SinksFor(TileType.Ground)));
    }

    void Carry(Touch touch)
    {
        if (_hand == null) return;
        var way = (App.Current.World.Camera.ToWorld(touch.Position) - _grip) / Site.Map!.Data.factor;
        Square to = (_gripSquare.Row + (int)way.Y, _gripSquare.Column + (int)way.X);
        if (to != _hand.At) _hand.At = to;
    }

    protected override void LateTick()
    {
        if (_hand == null) return;
        float seconds = App.Current.Clock.Delta;
        if (_takenOver && _ground.Carries is { } held)
        {
            _rests &= !held.Dragging || Vector2.Distance(held.Position, _restsAt) <= Input.DragFrom;
            if (!held.IsDown) OnGroundDragEnd(held);
        }
        if (_hand == null) return;
        bool stored = !_rests && _ground.Carries is { } finger && IsOverDrawer(finger);
        _hand.Hidden = _stored.Active = stored;
        if (stored) (_stored.Source, _stored.Position) = (_hand.Picture, _ground.Carries!.Position);
        else Rise();
        if (_ground.Carries is { } touch) { if (!_rests) MoveAlong(touch, seconds); }
        // The view comes after a piece that is about to leave it, softly.
        else if (!IsInView(_hand.Foot)) Scene.OnAreaMove((_hand.Foot.X - App.Current.World.Camera.Position.X) * (1 - MathF.Pow(0.95f, seconds * 60)));
        PlaceButtons();
    }

    void MoveAlong(Touch touch, float seconds)
    {
        // The view may have sunk under the finger.
        Carry(touch);
        int way = touch.Position.X < Engine.View.Seen.Left + Edge ? -1 : touch.Position.X > Engine.View.Seen.Right - Edge ? 1 : 0;
        _atEdge = IsOverDrawer(touch) ? -Rising : way == 0 ? 0 : _atEdge + seconds;
        if (_atEdge > 0 && Scene.OnAreaMove(way * EdgeSpeed * (1 + EdgeGain * _atEdge) * seconds) != 0) Carry(touch);
    }

    // ---- up and down --------------------------------------------------------------------------------

    /// <summary>Room between a piece and the drawer or the upper end of the window.</summary>
    const float Rim = 36;

    /// <summary>The drawer is the bag: what is let go there lies in it.</summary>
    bool IsOverDrawer(Touch touch) => _drawer.ScreenRect is var drawer && touch.Position.X > drawer.Left && touch.Position.X < drawer.Right && touch.Position.Y > drawer.Top;

    /// <summary>So low the view has to lie that the lowest squares of a kind are seen above the drawer.</summary>
    float SinksFor(TileType type)
    {
        if (!_lowest.TryGetValue(type, out float lowest)) return 0;
        float sinks = Scene.CurrentArea!.ViewHeight - lowest - (DrawerTop - Rim - Engine.View.Height / 2) / World.Unit;
        // Beside a narrow drawer no more is drawn below the house.
        return Math.Clamp(sinks, 0, _wide ? Math.Max(0, Scene.CurrentArea.ViewHeight + Underneath - Engine.View.Reach.Y) : Math.Max(0, sinks));
    }
    const float Underneath = 11.9f;

    /// <summary>The lower edge of the squares of each kind.</summary>
    readonly Dictionary<TileType, float> _lowest = [];

    void Measure()
    {
        _lowest.Clear();
        if (Site.Map is not { } map) return;
        var tiles = map.Data.EmptyTiles().Cast<GameMapTile>().ToList();
        foreach (var type in new[] { TileType.Place, TileType.Wall, TileType.Ground })
            if (tiles.Find(tile => tile.IsFree(type)) is { } first) _lowest[type] = GameMap.GetMapPosition(map.Data, (first._y, first._x)).Y - map.Data.factor / 2;
        Scene.Sinks = _floor = SinksFor(TileType.Place);
    }

    /// <summary>The view rises to the upper end of the walls and sinks to the edge of the floor with the piece in the hand.</summary>
    void Rise()
    {
        var type = Site.RowOf(_hand!.Id)!.tileType;
        // Where it will be seen when the view is there.
        float foot = Engine.View.Height / 2 + (Scene.CurrentArea!.ViewHeight - Scene.Sinks - _hand.Foot.Y) * World.Unit, hidden = foot + Rim - DrawerTop, cut = Engine.View.Seen.Top + Rim - (foot - _hand.Size.Y * World.Unit);
        float way = hidden > 0 ? hidden : cut > 0 ? -cut : 0, least = type == TileType.Wall ? 0 : _floor;
        if (way != 0 || Scene.Sinks < least) Scene.Sinks = Math.Clamp(Scene.Sinks + way / World.Unit, least, Math.Max(least, SinksFor(type)));
    }
    /// <summary>So low the view lies for what stands on the floor.</summary>
    float _floor;

    /// <summary>The front piece under a point of the view.</summary>
    ApartmentDataFacilityData? FacilityAt(Vector2 point)
    {
        if (Site.Map is not { } map) return null;
        var at = App.Current.World.Camera.ToWorld(point);
        return Site.Standing.Where(f => f != _editTarget && Covers(f)).MinBy(f => f.posX + f.config?.tag switch { 1 => 200, 2 => 100, _ => 0 });

        bool Covers(ApartmentDataFacilityData facility)
        {
            if (ConfigManager.Instance.GetCfgAreaFacility(facility.id) is not { } kind) return false;
            var (foot, size) = (Carried.FootOf(map.Data, kind, (facility.posX, facility.posY), facility.flip < 0), App.Current.Pictures.SizeOf(kind.iconRes));
            return MathF.Abs(at.X - foot.X) * World.Unit <= size.Width / 2 && at.Y >= foot.Y && (at.Y - foot.Y) * World.Unit <= size.Height;
        }
    }
}
