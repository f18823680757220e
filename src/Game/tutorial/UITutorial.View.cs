using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

partial class UITutorial
{
    readonly LessonSpot thing = new();
    /// <summary>What it is carried over.</summary>
    readonly LessonSpot[] goals = [new(), new()];
    /// <summary>What can be touched; for a thing that is carried all of its way.</summary>
    readonly Element open = new() { TakesTouch = false };
    readonly Mask mask = new();
    /// <summary>Nothing can be touched while the step plays by itself.</summary>
    readonly Element still = new FullWindow { TakesTouch = true };
    internal bool Plays => still.IsActive;
    readonly Picture way = new Picture().Pin(Place.Bottom, 0, -420);
    readonly UITutorialHint _hint = new();
    readonly Plaque _reformHint = new Plaque("这里放不下").Pin(Place.Top, 0, 590);
    readonly UITutorialDialog _dialog = new();
    readonly Hand hand = new();
    Button _btnPass = null!;
    const float Air = 24, Dark = 0.55f, Above = 70, Feet = 1320, BelowEdge = 90, BelowPurses = 232, Largest = 600, ArrowTop = 1442, ArrowEnd = 112, BelowWays = 770, BesideDate = 490;

    Element Work { get; } = new Element().Fill();

    protected override Element View() => new Element
    {
        Work,
        (front = new Element
        {
            still, open, thing, goals[0], goals[1], mask, way, _reformHint, _hint, _dialog, hand,
            new FullWindow { (_btnPass = new Button("", OnPassClick, icon: "signs/skip")).Sized(0, 68) },
        }.Fill()),
    }.Fill();

    /// <summary>What the player gets is his first; the lesson waits until he has taken it, or has played what somebody wished to play.</summary>
    static readonly UIType[] prizes =
    [
        UIType.Reward, UIType.RewardSpecial, UIType.GetItem, UIType.UnlockCollect, UIType.ExploreUnlock, UIType.StoryUnlock, UIType.LodgerCollectionGet, UIType.GetFood,
        UIType.NewClerk, UIType.NewSpecialClerk, UIType.NewLodger, UIType.LodgerDetailNew, UIType.LevelUnlock, UIType.StoryDialog,
    ];
    Element front = null!;

    /// <summary>A panel that lies over the thing.</summary>
    UIBase? Cover => thing.Seen && App.Current.Canvas(CanvasLayer.Top).Children.OfType<UIBase>()
        .LastOrDefault(p => p is { Active: true, Leaves: false }) is { } top && !thing.IsIn(top) && !thing.IsIn(UIMessageBox.Shown) ? top : null;

    protected override void OnActivated()
    {
        base.OnActivated();
        App.Current.Back += Keeps;
        App.Current.Agreed += Presses;
        this.Listen(EnumEvent.OnNetworkReconnectDone, Resume);
        thing.Tapped = OnThingTap;
        (mask.Target, mask.Missed) = (open, Remind);
    }

    /// <summary>Escape must not close what the lesson needs; what it waits for the player closes as always.</summary>
    bool Keeps() => front.Active;

    /// <summary>Enter touches what the hand shows, and nothing behind it.</summary>
    bool Presses()
    {
        if (!front.Active || !thing.Active && !still.Active) return false;
        if (mask.Active && thing.Touchable) thing.Press();
        // Furniture finds a place by itself when it is touched.
        else if (mask.Active && !thing.Bring(hand.Way)) thing.Touch();
        return true;
    }

    void Clear()
    {
        if (_data is { } data) { _data = null; data.Leave(); }
        _dialog.Clear();
        way.KillTweens();
        way.Pin(Place.Bottom, 0, -420);
        foreach (var part in new Element[] { _hint, mask, hand, way, still, thing, goals[0], goals[1] }) part.Active = false;
        (missing, spoken) = (0, default);
    }

    void ShowTask()
    {
        if (_data is not { Task: var task } data) return;
        string[] things = task.at != "" ? [task.at] : task.drag;
        still.Active = !task.through && task.kind is "Wait" or "Update" || data is UITutorialDataRenderScroll || things.Length > 0;
        if (things.Length == 0) return;
        thing.Look(things[0]);
        (thing.Touchable, thing.Held, thing.Hasty) = (!task.through, data.Held, data is UITutorialDataCounter);
        foreach (var (goal, what) in goals.Zip(things.Skip(1))) goal.Look(what);
        // While something is carried over the house, a short touch opens nothing there.
        if (things.Length > 1) App.Current.World.Only(static _ => false, until: data);
        (hand.Target, hand.Way, hand.Load) = (thing, goals[..(things.Length - 1)], "");
        if (data.Held != null) hand.Move = "anzhu";
        mask.Strength = task.bright ? 0 : Dark;
        mask.Lit = things.Length > 1 ? [thing, .. goals[..(things.Length - 1)]] : [];
        // Who stands there is not square.
        mask.Radius = things[0].StartsWith("agent:") ? Engine.View.Width : 40;
    }

    // ---- the thing --------------------------------------------------------------------------------

    void OnThingTap()
    {
        if (_data is not { } data) return;
        if (data.Task.tap.Length > 0) LessonDeeds.Do(data.Task.tap); else thing.Touch();
        // The touch may have ended the lesson.
        if (_data == data) data.Touched();
    }

    /// <summary>A touch beside it.</summary>
    void Remind() => hand.Come();

    /// <summary>Where the way out may lie in a panel, the best first, and when that was looked at.</summary>
    static readonly (Vector2 Corner, float Down)[] spots = [(Place.TopRight, 250), (Place.TopLeft, 250), (Place.TopRight, 620), (Place.TopLeft, 620)];
    const float LookEvery = 0.4f;
    double looked;

    /// <summary>Below the ways on the right and the face of an intruder who is out of sight; over a panel where it hides no word and no button.</summary>
    void PlaceWayOut()
    {
        // Night and day pass over all of the view, and whoever speaks can be skipped by himself.
        _btnPass.Touchable = UITutoDayNightChange.Shown == null && !_dialog.Skips;
        _btnPass.Alpha = _btnPass.Touchable ? 1 : 0;
        if (!_btnPass.Active || App.Current.Clock.Unscaled < looked) return;
        looked = App.Current.Clock.Unscaled + LookEvery;
        // In a wide window beside the date, where the house has nothing to touch.
        bool wide = App.Current.Seen.Width >= Engine.View.Height;
        if (wide) _btnPass.Pin(Place.TopRight, -BesideDate, 34); else Lie(Place.TopRight, BelowWays);
        if (Over is not { } over) return;
        // A page leaves the house free beside it, unless what has opened over it fills the window.
        if ((over.First<Page>() ?? (over.First<Desk>() == null ? Page.Under(over) : null)) is { Home: > 0 }) { _btnPass.Pin(Place.TopRight, -Engine.View.Width - Air, 34); return; }
        // Long lines reach as far as their panel, however short the words are.
        var taken = Read().Where(r => r.Width < Engine.View.Width / 2).ToList();
        if (wide && !taken.Exists(_btnPass.ScreenRect.IntersectsWith)) return;
        // Beside a panel in a wide window the ways stay to be seen.
        var beside = App.Current.Seen.Right > Engine.View.Width + _btnPass.Width + Air * 2;
        foreach (var (corner, down) in beside ? [(Place.TopRight, BelowWays), .. spots] : spots)
        {
            Lie(corner, down);
            if (!taken.Exists(_btnPass.ScreenRect.IntersectsWith)) return;
        }
        Lie(spots[0].Corner, spots[0].Down);

        void Lie(Vector2 corner, float down) => _btnPass.Pin(corner, corner == Place.TopRight ? -24 : 24, down);
    }

    internal SKRect WayOut => _btnPass.IsActive ? _btnPass.ScreenRect : default;

    /// <summary>Where somebody stands and speaks, and in a scene that lasts longer than this, the house has no buttons.</summary>
    const float Scene = 5;

    /// <summary>The way out would stand before the thing in the house.</summary>
    bool UnderArrow => mask.Active && thing.InHouse && thing.ScreenRect is { Left: < ArrowEnd, Bottom: > ArrowTop };

    static void MakeRoom(bool speaks)
    {
        var room = UILivingRoomBack.Shown;
        room?.Blank = speaks;
        UIApartment.Shown?.HidesMenu = speaks && room == null;
        App.Current.Canvas(CanvasLayer.Normal).Foot = speaks && room == null ? Feet : Engine.View.Height;
    }

    /// <summary>The panel before which the lesson speaks; null over the house.</summary>
    static UIBase? Over => App.Current.Canvas(CanvasLayer.Top).Children.OfType<UIBase>().LastOrDefault(panel => panel is { Active: true, Leaves: false });

    /// <summary>Where it has words, buttons and somebody.</summary>
    static IEnumerable<SKRect> Read() => Over!.All<Element>().Where(e => e.Says != "" || e is Pressable or FigureView).Select(e => e.ScreenRect);

    /// <summary>Where thing, hand and way out were when the words were placed, in front of what, and in what window.</summary>
    (UIBase? Over, SKRect Seen, SKRect WayOut, Vector2 Thing, Vector2 Hand) spoken;

    /// <summary>The words beside a thing hide neither it nor what else there is to read.</summary>
    void PlaceHint(SKRect all)
    {
        if (!_hint.Active) return;
        var (over, tip) = (Over, hand.ScreenRect);
        // One that carries something is everywhere.
        var fingers = hand.Way.Count > 0 ? SKRect.Empty : hand.Turn == 0 ? new SKRect(tip.Left - 40, tip.Top, tip.Left + 90, tip.Top + 170)
            : new SKRect(tip.Left - 90, tip.Top - 170, tip.Left + 40, tip.Top);
        var (place, fingersAt) = (new Vector2(all.Left, all.Top), new Vector2(fingers.Left, fingers.Top));
        var wayOut = _btnPass.Active && !(over == null && thing.InHouse) ? _btnPass.ScreenRect : SKRect.Empty;
        if (over != null && (over, Engine.View.Seen, wayOut) == (spoken.Over, spoken.Seen, spoken.WayOut) && Vector2.Distance(place, spoken.Thing) + Vector2.Distance(fingersAt, spoken.Hand) < 4) return;
        spoken = (over, Engine.View.Seen, wayOut, place, fingersAt);
        List<SKRect> read = over == null ? [] : [.. Read().Where(r => r.Height < Largest)];
        if (!wayOut.IsEmpty) read.Add(wayOut);
        _hint.Clear([all, fingers, wayOut], read, over == null ? BelowPurses : BelowEdge, over?.First<INoticeBoard>()?.Middle ?? Engine.View.Width / 2);
    }

    /// <summary>The middle of the window, where the panel lies, and the way if it begins or ends beside it. The buttons of a wide drawer belong to it.</summary>
    static SKRect RoomFor(SKRect way)
    {
        foreach (var button in Over?.All<Button>() ?? [])
            if (button.ScreenRect is var at && at.Top > way.Top) way = SKRect.Union(way, at);
        var seen = Engine.View.Seen;
        float left = way.Left < Air ? way.Left - Above : Air, right = way.Right > Engine.View.Width - Air ? way.Right + Above : Engine.View.Width - Air;
        return new(Math.Max(left, seen.Left + Air), way.Top - Above, Math.Min(right, seen.Right - Air), seen.Bottom - Air);
    }

    protected override void LateTick()
    {
        // What the player has opened there he has to close first.
        front.Active = GameManager.Instance._smallGame == null && !prizes.Any(p => UIManager.GetActiveUI(p) is { Leaves: false }) && !(thing.Active && Cover != null);
        MakeRoom(front.Active && (_dialog.Active || _data is UITutorialDataWait { Task.time: > Scene } || UnderArrow));
        // He has found another way into what the step opens.
        if (thing.Active && _data is { } waits && Cover is { } cover && waits.Task.tap.Any(deed => LessonPanels.OpenedBy(deed) == cover._type)) waits.Touched();
        if (_data is UITutorialDataWaitUI shows) still.Active = shows.Holds;
        if (!front.Active) return;
        PlaceWayOut();
        // A question from elsewhere is answered first.
        if (UIMessageBox.Shown is not { } box || thing.Active && thing.IsIn(box)) ToFront();
        if (_data is UITutorialDataScrollGuide guide) ShowWay(guide);
        _reformHint.Active = UIReform.Shown?.Fits == false;
        if (thing.Active && _data is { } data) ShowThing(data);
    }

    /// <summary>Where the view is to be pulled.</summary>
    void ShowWay(UITutorialDataScrollGuide guide)
    {
        if (guide.Missed && way.Active) hand.Come();
        if (way.Active || !guide.Waits) return;
        (way.Source, way.Active) = (guide.Way, true);
        Motion.FadeIn(way, 0.3f);
        (hand.Target, hand.Way, hand.Load, hand.Move, hand.Active) = (way, [], "", guide.Right ? "hua-you" : "hua-zuo", true);
    }

    /// <summary>Light falls on what is to be touched, as soon as it can be.</summary>
    void ShowThing(UITutorialData data)
    {
        bool there = thing.Seen && hand.Way.All(goal => ((LessonSpot)goal).Seen), ready = data.Ready;
        if ((there && ready) != mask.Active)
        {
            mask.Active = hand.Active = there && ready;
            // Words about what can't be touched yet, or no more, only lie in the way.
            _hint.Alpha = mask.Active ? 1 : 0;
            still.Active = !mask.Active;
            if (mask.Active) { Motion.FadeIn(mask, 0.15f); hand.Come(); }
        }
        if (!there && UINetworkWaiting.Shown == null && (missing += App.Current.Clock.Delta) > data.Misses) LoseThing();
        if (!mask.Active) return;
        if (hand.Way.Count > 0 && hand.Load == "") hand.Load = thing.Picture;
        missing = 0;
        var all = thing.ScreenRect;
        foreach (var goal in hand.Way) all = SKRect.Union(all, goal.ScreenRect);
        // There is room to carry it, and for what grows there.
        if (hand.Way.Count > 0) all = RoomFor(all);
        open.Box(all.Left, all.Top, all.Width, all.Height);
        PlaceHint(all);
    }
}

/// <summary>Lies over a thing that the lesson points at, wherever it goes.</summary>
public sealed class LessonSpot : Pressable
{
    const float Least = 90;

    string what = "";
    Node? node;

    public LessonSpot() => Active = false;

    public bool IsIn(UIBase? panel) => panel != null && (node as Element)?.Above<UIBase>() == panel;
    public bool Seen => node is { IsActive: true };
    public bool InHouse => node is not (null or Element);

    /// <summary>Nobody goes along with him any more.</summary>
    protected override void OnDeactivated() { if (node is AgentRender) GameRenderManager.Instance.ResetCamera(App.Current.World.Camera.Position.X); }

    public void Look(string what)
    {
        (this.what, node, Active) = (what, null, true);
        Follow();
    }

    /// <summary>What hangs from the hand that carries it.</summary>
    public string Picture => (node as Element)?.All<Picture>().FirstOrDefault(p => p.Source != "")?.Source ?? "";

    public void Touch() { if (Seen) LessonSight.Touch(node!); }

    /// <summary>Carries it over the others; false where nothing is carried.</summary>
    public bool Bring(IEnumerable<Element> way)
    {
        if (!Seen || node!.First<Carry>() is not { } carry) return false;
        carry.Bring(way.Select(InView.MiddleOf));
        return true;
    }

    protected override void Tick() => Follow();
    protected override void OnWindowChange() { if (Seen) LessonSight.BringIntoView(node!); }

    void Follow()
    {
        if (!Seen && (node = LessonSight.Find(what)) != null) LessonSight.BringIntoView(node);
        if (!Seen) return;
        var at = LessonSight.PlaceOf(node!);
        // A panel that was closed may have left the view elsewhere, and somebody may have walked on.
        if (node is not Element && (at.Right < Engine.View.Seen.Left || at.Left > Engine.View.Seen.Right) || node is AgentRender && LessonSight.IsUnderWays(at))
        {
            LessonSight.BringIntoView(node!);
            at = LessonSight.PlaceOf(node!);
        }
        at.Inflate(Math.Max(0, (Least - at.Width) / 2), Math.Max(0, (Least - at.Height) / 2));
        this.Box(at.Left, at.Top, at.Width, at.Height);
    }
}
