using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// The piece that the player carries: a new one from the bag, or one that has stood there.
partial class Furnishing<TSelf, T>
{
    /// <summary>So many squares aside a new piece may go.</summary>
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

    const string Stands = "meishu/yinxiao/zhuangxiu/FangZhi";
    const double Hasty = 0.5;
    (string Id, double At) _taken;

    /// <summary>Waits until the piece before it stands.</summary>
    Action? _next;

    /// <summary>"column,row,mirrored,tag".</summary>
    string PosText => $"{_hand!.At.Column},{_hand.At.Row},{(_hand.Mirrored ? -1 : 1)},{Site.RowOf(_hand.Id)!.tag}";

    protected bool Holds => _hand != null;
    /// <summary>It has only to be set down, and no finger carries it.</summary>
    internal bool Offers(string piece) => _hand?.Id == piece && _ground.Carries == null;
    /// <summary>What the player holds could stand where it is.</summary>
    internal bool Fits => _hand is not { Taken: > 0 };

    // ---- into the hand ------------------------------------------------------------------------------

    /// <summary>A new piece appears in the middle of what is seen, where it fits.</summary>
    public void OnItemClick(string id)
    {
        if (_suits.Active || IsDouble(id) && _hand?.Id == id && _editTarget == null) return;
        Settle(() => Offer(id));
    }

    /// <summary>A double tap counts once.</summary>
    protected bool IsDouble(string id)
    {
        double now = App.Current.Clock.Now;
        if (_taken.Id == id && now - _taken.At <= Hasty) return true;
        _taken = (id, now);
        return false;
    }

    void Offer(string id)
    {
        if (Site.Owned(id) == 0) return;
        var middle = App.Current.World.Camera.ToWorld(new(Engine.View.Width / 2, Site.RowOf(id)?.tileType == TileType.Wall ? WallHeight : DrawerTop - 60));
        if (Take(id, middle) is { } hand)
        {
            Func<Vector2, bool>[] apart = [foot => IsApart(foot, Air), foot => IsApart(foot), foot => IsApart(foot, crowded: true)];
            Square? Free(Func<Vector2, bool> there) => apart.Select(suits => hand.Closest(hand.At, foot => there(foot) && IsInSight(foot) && suits(foot), Everywhere)).FirstOrDefault(square => square != null);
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

    /// <summary>What is green stands, whatever the player does next. Otherwise he is told where it went.</summary>
    void SetDown()
    {
        if (_hand == null || _sent || IsHome) return;
        if (Fits) OnConfirmClick();
        else UIManager.ShowHint(_editTarget == null ? "那里放不下，先回背包了" : "那里放不下，先搬回原处了");
    }

    /// <summary>Sets down what is in the hand; then comes the next one.</summary>
    void Settle(Action next)
    {
        SetDown();
        if (_sent) { _next = next; return; }
        PutBack();
        next();
    }

    protected void PickUp(ApartmentDataFacilityData wanted)
    {
        // While he waited for the piece before it, the line may have broken.
        if (_sent || Site.At(wanted.pos) is not { } facility || !Site.MayLift(facility)) return;
        PutBack();
        // Its own squares are free for it.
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
        if (_editTarget != null) Site.Lift(_editTarget, free: false);
        if (_lifted is { Exists: true }) _lifted.Active = true;
        Drop();
    }

    void Drop()
    {
        _hand?.Destroy();
        (_hand, _editTarget, _lifted, _sent, _pulled, _next) = (null, null, null, false, false, null);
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
    bool IsHome => _editTarget is { } facility && _hand!.At == new Square(facility.posX, facility.posY) && _hand.Mirrored == facility.flip < 0;

    /// <summary>No furniture stands so far in front.</summary>
    bool IsInFront => Site.RowOf(_hand!.Id)?.tileType == TileType.Place && _hand.Foot.Y < _lowest.GetValueOrDefault(TileType.Place);

    public void OnConfirmClick()
    {
        if (_hand is not { } hand || _sent) return;
        if (IsHome)
        {
            AudioManager.PlayCustomAudioEffect(Stands);
            PutBack();
            return;
        }
        if (hand.Taken > 0) { UIManager.ShowHint(IsInFront ? "最前面这一排留给大家走路，往里挪一点吧" : TakenWords); return; }
        // The boar may have come while it was carried.
        if (_editTarget != null && Site.IsAttacked(_editTarget)) return;
        var (site, id, to) = (Site, hand.Id, PosText);
        AudioManager.PlayCustomAudioEffect(Stands);
        if (_editTarget is not { } facility)
        {
            // With that the player may leave the place.
            Ask((done, ended) => site.Place(id, to, () => { OnPlaced(id, hand.Foot); done(); }, ended), () => site.TakeBack([to]));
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
        AudioManager.PlayAudioEffect(AudioNameEnum.Baifang);
    }

    /// <summary>Moves the piece in the hand to a point of the scene.</summary>
    public void ResetPosition(Vector2 at)
    {
        if (_hand == null) return;
        _hand.At = Site.Map!.GetMapTileByPosition(at);
        ShowHand();
    }
}
