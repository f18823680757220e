using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// The piece that the player carries: a new one from the bag, or one that has stood there.
partial class Furnishing<TSelf, T>
{
    /// <summary>So near to the sides of the window the view moves along, quicker and quicker.</summary>
    const float Edge = 270, EdgeSpeed = 1.8f, EdgeGain = 2.2f;
    /// <summary>So many cells aside a piece slides that was let go where it doesn't fit.</summary>
    const int Near = 3;
    /// <summary>A piece that has been pulled less far out of the drawer goes back.</summary>
    const float Reluctant = 150;
    /// <summary>The view runs ahead of the finger by this much.</summary>
    const float Lead = 1.4f;
    /// <summary>So many cells aside a new piece may go.</summary>
    const int Everywhere = 60;
    /// <summary>Here in the view things hang well.</summary>
    const float WallHeight = 420;
    /// <summary>Things on the wall lie this deep.</summary>
    const float OnWalls = 80;

    /// <summary>Units between a new piece and what stands there, so that no heap comes of it.</summary>
    const float Air = 1.2f;

    Carried? _hand;
    /// <summary>The facility that was picked up; null for a new one.</summary>
    ApartmentDataFacilityData? _editTarget;
    FacilityView? _lifted;
    /// <summary>The server has been asked and has not answered yet.</summary>
    bool _sent;

    const double Hasty = 0.5;
    double _taken;

    /// <summary>The player has carried or turned it: it is meant to stand where it is.</summary>
    bool _moved;
    /// <summary>A drag has taken it: letting go sets it down. What a touch has taken stays in the hand, with its buttons.</summary>
    bool _pulled;
    /// <summary>Waits until the piece before it stands.</summary>
    Action? _next;

    Vector2 _grip;
    Cell _gripCell;
    float _atEdge;

    /// <summary>"column,row,mirrored,tag".</summary>
    string PosText => $"{_hand!.At.Column},{_hand.At.Row},{(_hand.Mirrored ? -1 : 1)},{Site.RowOf(_hand.Id)!.tag}";

    /// <summary>What the player holds could stand where it is.</summary>
    internal bool Fits => _hand is not { Taken: > 0 };

    // ---- into the hand ------------------------------------------------------------------------------

    /// <summary>A new piece appears in the middle of what is seen, where it fits.</summary>
    public void OnItemClick(string id)
    {
        if (_suits.Active) return;
        double now = App.Current.Clock.Now;
        // A double tap takes it once.
        if (_hand?.Id == id && _editTarget == null && now - _taken <= Hasty) return;
        // Touched again it goes back, unless it has found its place: then he wants one more.
        if (_hand?.Id == id && _editTarget == null && !_moved) { PutBack(); return; }
        _taken = now;
        Settle(() => Offer(id));
    }

    void Offer(string id)
    {
        if (Site.Owned(id) == 0) return;
        var middle = App.Current.World.Camera.ToWorld(new(Engine.View.Width / 2, Site.RowOf(id)?.tileType == TileType.Wall ? WallHeight : DrawerTop - 60));
        if (Take(id, middle) is { } hand)
        {
            Func<Vector2, bool>[] apart = [foot => IsApart(foot, Air), foot => IsApart(foot), foot => IsApart(foot, crowded: true)];
            Cell? Free(Func<Vector2, bool> there) => apart.Select(suits => hand.Closest(hand.At, foot => there(foot) && IsInSight(foot) && suits(foot), Everywhere)).FirstOrDefault(cell => cell != null);
            // Where all is full the view goes to where there is room.
            hand.At = Free(IsInView) ?? Free(_ => true) ?? hand.Closest(hand.At, IsInSight) ?? hand.At;
            if (!IsInView(hand.Foot)) Scene.ResetCamera(hand.Foot.X);
        }
        ShowHand();
    }

    static bool IsInView(Vector2 foot) => MathF.Abs(App.Current.World.Camera.ToScreen(foot).X - Engine.View.Width / 2) <= Engine.View.Seen.Width / 2 - 160;

    /// <summary>Neither under the drawer nor behind the front desk, where the player would look for it, and not before something that he wants to touch.</summary>
    bool IsInSight(Vector2 foot)
    {
        if (App.Current.World.Camera.ToScreen(foot).Y > DrawerTop) return false;
        float half = _hand!.Size.X * 0.35f;
        return !Scene.CurrentArea!.Children.OfType<Fixture>().Any(thing => thing.Look is { } look && (thing.Depth < foot.Y ? Covers(thing, look.Bounds)
            : thing.Touch != null && (thing.Depth < OnWalls || thing.Thing.area != "") && IsBehind(thing, look.Bounds)));

        bool Covers(Fixture thing, SkiaSharp.SKRect place)
        {
            var (way, pixels) = (foot - thing.Position, thing.Thing.scale / World.Unit);
            return way.X + half > place.Left * pixels && way.X - half < place.Right * pixels && way.Y > 0 && way.Y < -place.Top * pixels;
        }

        bool IsBehind(Fixture thing, SkiaSharp.SKRect place)
        {
            var (way, pixels) = (thing.Position - foot, thing.Thing.scale / World.Unit);
            return way.X + half > -place.Right * pixels && way.X - half < -place.Left * pixels && way.Y < _hand.Size.Y * 0.7f;
        }
    }

    /// <summary>It neither hides what stands there already nor is hidden by it.</summary>
    /// <param name="air">Room to both sides.</param>
    /// <param name="crowded">The middle of each is enough to be seen.</param>
    bool IsApart(Vector2 foot, float air = 0, bool crowded = false)
    {
        if (_hand!.HangsOrLies) return true;
        var (area, size) = (Scene.CurrentArea!, _hand.Size);
        return !area.All<AreaLock>().Any(closed => closed.Covers(foot.X, size.X / 2)) && !area.Facilities.Any(there =>
        {
            var (way, its) = (there.Position - foot, there.FullSize / World.Unit);
            return !there.HangsOnWall && !there.LiesOnFloor && Math.Abs(way.X) < (crowded ? Math.Max(size.X, its.X) * 0.55f : (size.X + its.X) * 0.4f + air) && Math.Abs(way.Y) < 0.8f * (way.Y < 0 ? its.Y : size.Y);
        });
    }

    /// <summary>The piece in the hand is set down where it fits, if the player has given it a place there; otherwise it goes back to where it was. Then comes the next one.</summary>
    void Settle(Action next)
    {
        if (!_sent && _moved && !IsHome)
        {
            if (Fits) OnConfirmClick();
            else UIManager.ShowHint(_editTarget == null ? "那里放不下，先回背包了" : "那里放不下，先搬回原处了");
        }
        if (_sent) { _next = next; return; }
        PutBack();
        next();
    }

    protected void PickUp(ApartmentDataFacilityData facility)
    {
        if (_sent || !Site.MayLift(facility)) return;
        PutBack();
        // Its own cells are free for it.
        Site.Lift(facility);
        if (Take(facility.id, default) is not { } hand) { Site.Lift(facility, free: false); return; }
        _editTarget = facility;
        hand.At = (facility.posX, facility.posY);
        hand.Mirrored = facility.flip < 0;
        HideOrigin();
        ShowHand();
    }

    Carried? Take(string id, Vector2 at)
    {
        if (Site.Map is not { } map) return null;
        if (Site.RowOf(id) is not { } row || ConfigManager.Instance.GetCfgAreaFacility(id) is not { } kind)
        {
            UIManager.ShowHint("Error missing facility:" + id);
            return null;
        }
        _hand = new Carried(Site, kind, row.tileType) { At = map.GetMapTileByPosition(at) };
        Scene.CurrentArea!.Add(_hand);
        AudioManager.PlayAudioEffect(AudioNameEnum.Baifang);
        ShowHand();
        return _hand;
    }

    /// <summary>In the scene the piece is not where it has stood, also when the scene has been built anew meanwhile.</summary>
    void HideOrigin()
    {
        if (_editTarget == null) return;
        _lifted = Scene.CurrentArea?.Facilities.FirstOrDefault(v => v.Pos == _editTarget.pos);
        _lifted?.Active = false;
    }

    // ---- out of the hand ----------------------------------------------------------------------------

    /// <summary>Everything is as it was before the piece came into the hand.</summary>
    void PutBack()
    {
        if (_editTarget is { } facility && Site.At(facility.pos) == facility)
        {
            Site.Lift(facility, free: false);
            if (_lifted is { Exists: true }) _lifted.Active = true;
        }
        Drop();
    }

    void Drop()
    {
        _hand?.Destroy();
        (_hand, _editTarget, _lifted, _sent, _moved, _pulled, _next) = (null, null, null, false, false, false, null);
        (_ground.Carries, _takenOver) = (null, false);
        ShowHand();
    }

    /// <summary>The piece leaves the hand when the server has agreed, and can be carried on when it has not.</summary>
    void Ask(Action<Action, Action> send, Action undo)
    {
        var hand = _hand;
        _sent = true;
        ShowHand();
        send(() =>
        {
            if (_hand != hand) return;
            var next = _next;
            Drop();
            Remember(undo);
            next?.Invoke();
        }, () =>
        {
            if (_hand != hand) return;
            var next = _next;
            _sent = false;
            if (next != null) PutBack(); else ShowHand();
            next?.Invoke();
        });
    }

    /// <summary>The piece is where it has stood; there it fits whatever the grid says.</summary>
    bool IsHome => _editTarget is { } facility && _hand!.At == new Cell(facility.posX, facility.posY) && _hand.Mirrored == facility.flip < 0;

    public void OnConfirmClick()
    {
        if (_hand is not { } hand || _sent) return;
        if (IsHome) { PutBack(); return; }
        if (hand.Taken > 0) { UIManager.ShowHint(TakenWords); return; }
        // The boar may have come while it was carried.
        if (_editTarget != null && Site.IsAttacked(_editTarget)) return;
        var (site, id, to) = (Site, hand.Id, PosText);
        AudioManager.PlayCustomAudioEffect("meishu/yinxiao/zhuangxiu/FangZhi");
        if (_editTarget is not { } facility)
        {
            Ask((done, ended) => site.Place(id, to, () => { done(); OnPlaced(id, hand.Foot); }, ended), () => site.TakeBack([to]));
            return;
        }
        var from = facility.pos;
        Ask((done, ended) => site.Move(from, to, done, ended), () => site.Move(to, from));
    }

    /// <summary>A piece out of the bag stands.</summary>
    protected virtual void OnPlaced(string id, Vector2 foot) { }

    /// <summary>Back into the bag.</summary>
    public void OnConcelClick()
    {
        if (UIManager.InTutorial || _sent) return;
        if (_editTarget is not { } facility) { PutBack(); return; }
        if (Site.IsAttacked(facility)) return;
        var (site, id, pos, foot) = (Site, facility.id, facility.pos, _lifted?.Position ?? _hand!.Foot);
        Ask((done, ended) => site.TakeBack([pos], done, ended), () => site.Place(id, pos, () => OnPlaced(id, foot)));
    }

    void OnFixClick()
    {
        if (_editTarget is not { } facility) return;
        PutBack();
        UIReformFix.Ask(facility);
    }

    public void OnMirrorClick()
    {
        if (UIManager.InTutorial || _hand == null) return;
        _hand.Mirrored = !_hand.Mirrored;
        _moved = true;
        AudioManager.PlayAudioEffect(AudioNameEnum.Baifang);
    }

    /// <summary>Moves the piece in the hand to a point of the scene.</summary>
    public void ResetPosition(Vector2 at)
    {
        if (_hand == null) return;
        _hand.At = Site.Map!.GetMapTileByPosition(at);
        ShowHand();
    }

    // ---- fingers in the scene -----------------------------------------------------------------------

    void OnGroundDown(Touch touch)
    {
        if (!_suits.Active && !UIManager.InTutorial && !IsOnHand(touch.Position) && FacilityAt(touch.Position) != null) Call(PickUpHeld, 0.35f);
    }

    /// <summary>A finger that rests on a piece has it in the hand and can go on at once.</summary>
    void PickUpHeld()
    {
        var touches = App.Current.Input.Touches;
        if (!IsActive || touches.Count != 1 || touches[0].Dragging || touches[0].Phase == TouchPhase.Ended) return;
        if (FacilityAt(touches[0].Position) is { } facility) Settle(() => PickUp(facility));
    }

    void OnGroundClick(Touch touch)
    {
        App.Current.Clock.Cancel(this, PickUpHeld);
        if (_suits.Active || UIManager.InTutorial || IsOnHand(touch.Position)) return;
        var facility = FacilityAt(touch.Position);
        if (_hand == null && facility == null) return;
        // A touch beside the piece says that it may stay there.
        _moved |= _hand != null && _editTarget == null;
        Settle(() => { if (facility != null) PickUp(facility); });
    }

    /// <summary>A mouse pulls what it takes hold of. A finger moves the view; it has to rest on a piece first, for in a full house it finds no bare ground.</summary>
    void OnGroundDragBegin(Touch touch)
    {
        App.Current.Clock.Cancel(this, PickUpHeld);
        if (_suits.Active || UIManager.InTutorial) { MoveView(touch); return; }
        if (touch.Id == Mouse && !IsOnHand(touch.Start) && FacilityAt(touch.Start) is { } facility)
        {
            Settle(() =>
            {
                if (!IsDown(touch)) return;
                PickUp(facility);
                _pulled = _hand != null;
                Hold(touch, touch.Start);
            });
            return;
        }
        // Beside the piece the mouse means the view, and the piece may stay. A finger would cover it, and carries it from anywhere.
        if (_hand != null && touch.Id == Mouse && !IsOnHand(touch.Start))
        {
            _moved |= _editTarget == null;
            Settle(() => { });
        }
        if (_hand == null || _sent) MoveView(touch); else Hold(touch, touch.Start);
    }

    const int Mouse = 0;

    static bool IsDown(Touch touch) => touch.Phase != TouchPhase.Ended && App.Current.Input.Touches.Contains(touch);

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
            if (!IsDown(touch) || Site.Owned(id) == 0 || Take(id, default) is not { } hand) return;
            hand.At = Site.Map!.GetMapTileByPosition(App.Current.World.Camera.ToWorld(touch.Position) - new Vector2(0, hand.Size.Y / 2));
            _pulled = _takenOver = true;
            Hold(touch, touch.Position);
        });
    }

    void Grip(Touch touch, Vector2 at)
    {
        (_grip, _gripCell, _atEdge) = (App.Current.World.Camera.ToWorld(at), _hand!.At, 0);
        _ground.Carries = touch;
        ShowHand();
    }

    /// <summary>The finger that has held a piece of the scene until the editor came goes on carrying it.</summary>
    void TakeOver()
    {
        if (_hand == null || App.Current.Input.Touches is not [{ OverUi: false, Phase: not TouchPhase.Ended } touch]) return;
        _takenOver = true;
        Grip(touch, touch.Position);
    }
    bool _takenOver;

    void OnGroundDrag(Touch touch)
    {
        if (_ground.Carries != null) Carry(touch); else if (_next == null) MoveView(touch);
    }

    void OnGroundDragEnd(Touch touch)
    {
        bool carried = _ground.Carries != null;
        _takenOver = false;
        _ground.Carries = null;
        if (carried && _hand is { } hand)
        {
            // Hardly pulled out, he has thought better of it.
            if (_pulled && _editTarget == null && Vector2.Distance(touch.Position, touch.Start) < Reluctant) { PutBack(); return; }
            if (hand.Taken > 0 && !IsHome && hand.Closest(hand.At, _ => true, Near) is { } near) hand.At = near;
            if (_pulled && (IsHome || hand.Taken == 0)) { OnConfirmClick(); return; }
            // There are no buttons in a lesson: he takes it once more.
            if (UIManager.InTutorial) { PutBack(); return; }
            _pulled = false;
        }
        ShowHand();
    }

    static void MoveView(Touch touch) => Scene.OnAreaMove(-touch.Delta.X / World.Unit * Lead);

    void Carry(Touch touch)
    {
        if (_hand == null) return;
        var way = (App.Current.World.Camera.ToWorld(touch.Position) - _grip) / Site.Map!.Data.factor;
        Cell to = (_gripCell.Row + (int)way.Y, _gripCell.Column + (int)way.X);
        if (to == _hand.At) return;
        _hand.At = to;
        _moved = true;
    }

    protected override void LateTick()
    {
        FollowWindow();
        if (_hand == null) return;
        float seconds = App.Current.Clock.Delta;
        if (_takenOver && _ground.Carries is { } held)
        {
            Carry(held);
            if (held.Phase == TouchPhase.Ended || !App.Current.Input.Touches.Contains(held)) OnGroundDragEnd(held);
        }
        if (_hand == null) return;
        if (_ground.Carries is { } touch) MoveAlong(touch, seconds);
        // The view comes after a piece that is about to leave it, softly.
        else if (!IsInView(_hand.Foot)) Scene.OnAreaMove((_hand.Foot.X - App.Current.World.Camera.Position.X) * (1 - MathF.Pow(0.95f, seconds * 60)));
        PlaceButtons();
    }

    void MoveAlong(Touch touch, float seconds)
    {
        int way = touch.Position.X < Engine.View.Seen.Left + Edge ? -1 : touch.Position.X > Engine.View.Seen.Right - Edge ? 1 : 0;
        _atEdge = way == 0 ? 0 : _atEdge + seconds;
        if (way != 0 && Scene.OnAreaMove(way * EdgeSpeed * (1 + EdgeGain * _atEdge) * seconds) != 0) Carry(touch);
    }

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
