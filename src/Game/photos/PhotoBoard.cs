using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The picture that is being put together. What is chosen has a frame and can be dragged, mirrored and taken away.</summary>
public sealed class PhotoBoard : Element
{
    /// <summary>So much stays free at the edges.</summary>
    const float Rim = 2;
    /// <summary>Where the first two stand: so far from the middle, with their feet so far below it.</summary>
    const float Aside = 180, Ground = 387;

    readonly Picture _back = new Picture { Fit = Fit.Cover }.Fill();
    readonly Element _people = new Element().Fill(), _things = new Element().Fill(), _frame;
    readonly Picture[] _free = [.. Places.Select(x => new Picture("photo/slot-person").Pin(Place.Centre, x, Ground - 172))];
    readonly PhotoItem?[] _standing = new PhotoItem?[PhotoPartDto.MostLodgers];
    readonly Round _pose;

    static float[] Places => [-Aside, Aside];

    public PhotoBoard()
    {
        Add(new Area(this) { _back }.With(_free).With(_people, _things).Fill());
        Add(_frame = new Element
        {
            new Outline().Fill(),
            new Round("signs/mirror", () => Selected?.Flip()) { Name = "mirror" }.Pin(Place.TopLeft).Around(Place.Centre).Sized(76, 76),
            new Round(Sign.Close, OnRemoveClick, Pal.Coral) { Name = "remove" }.Pin(Place.TopRight).Around(Place.Centre).Sized(76, 76),
            (_pose = new Round("signs/swap", NextPose) { Name = "pose", Hasty = true }.Pin(Place.BottomLeft).Around(Place.Centre).Sized(76, 76)),
        }.Around(Place.Centre).Hidden());
    }

    /// <summary>Something else has been chosen, or nothing.</summary>
    public Action? OnSelect;

    public PhotoItem? Selected { get; private set; }
    public IEnumerable<PhotoItem> People => _people.Children.OfType<PhotoItem>();
    public IEnumerable<PhotoItem> Things => _things.Children.OfType<PhotoItem>();

    /// <summary>"" for the bare board.</summary>
    public string Backdrop
    {
        get;
        set
        {
            field = value;
            _back.Source = ConfigManager.Instance.GetCfgPhotography(value)?.iconRes ?? "photo/board-empty";
        }
    } = "";

    public bool IsEmpty => Backdrop == "" && !People.Any() && !Things.Any();
    public bool Has(string id) => Backdrop == id || People.Concat(Things).Any(i => i.Part.id == id);

    /// <summary>Backdrop, things, people.</summary>
    public List<PhotoPartDto> Parts => [new() { pt = PhotoPartDto.Component, id = Backdrop, pos = new PhotoPlace().OfBackdrop }, .. Things.Concat(People).Select(i => i.Written)];

    public void Clear()
    {
        Select(null);
        Backdrop = "";
        _people.Refill();
        _things.Refill();
        Array.Clear(_standing);
        ShowFree();
    }

    // ---- coming and going -----------------------------------------------------------------------------

    /// <summary>Into the first free place; false when there is none.</summary>
    public bool AddPerson(string id)
    {
        int place = Array.IndexOf(_standing, null);
        if (place < 0) return false;
        var who = Make(id, person: true)!;
        who.Spot = new(Places[place], PhotoItem.Sole - Ground);
        _people.Add(_standing[place] = who);
        ShowFree();
        return true;
    }

    public bool AddThing(string id)
    {
        int n = Things.Count();
        if (n >= PhotoPartDto.MostThings) return false;
        var thing = Make(id, person: false)!;
        _things.Add(thing);
        thing.Spot = new(20 * n - 250, 350 - 20 * n);
        Keep(thing);
        return true;
    }

    /// <summary>Another one stands where the first has stood, and is chosen in its place.</summary>
    public void Replace(PhotoItem old, string id)
    {
        if (old.Part.id == id) return;
        var fresh = Make(id, old.IsPerson)!;
        (old.IsPerson ? _people : _things).Add(fresh);
        (fresh.Spot, fresh.Index) = (old.Spot, old.Index);
        int place = Array.IndexOf(_standing, old);
        if (place >= 0) _standing[place] = fresh;
        old.DestroyNow();
        Keep(fresh);
        Select(fresh);
    }

    static PhotoItem? Make(string id, bool person)
    {
        var part = new PhotoPartDto { pt = person ? PhotoPartDto.Lodger : PhotoPartDto.Component, id = id };
        if (person && GameManager.selfGame.Apartment.LodgerGet(id) is { } lodger) part.clo.AddRange(lodger.clothes.Values);
        return PhotoItem.Of(part) as PhotoItem;
    }

    void OnRemoveClick()
    {
        if (Selected is not { } item) return;
        int place = Array.IndexOf(_standing, item);
        if (place >= 0) _standing[place] = null;
        item.DestroyNow();
        ShowFree();
        Select(null);
    }

    void ShowFree()
    {
        for (int i = 0; i < _free.Length; i++) _free[i].Active = _standing[i] == null;
    }

    // ---- what is chosen -------------------------------------------------------------------------------

    public void Select(PhotoItem? item)
    {
        if (Selected == item && item != null) return;
        Selected = item;
        _frame.Active = item != null;
        _pose.Active = item?.IsPerson == true;
        OnSelect?.Invoke();
    }

    void NextPose()
    {
        var poses = PhotoPartDto.Poses;
        if (Selected is { } who) who.Pose = poses[(Math.Max(0, Array.IndexOf(poses, who.Pose)) + 1) % poses.Length];
    }

    /// <summary>Nothing leaves the picture.</summary>
    void Keep(PhotoItem item)
    {
        var room = Vector2.Max(default, (Size - item.Body) / 2 - new Vector2(Rim));
        item.Position = Vector2.Clamp(item.Position, -room, room);
    }

    protected override void LateTick()
    {
        if (Selected is { } item) _frame.Box(Width / 2 + item.Position.X, Height / 2 + item.Position.Y, item.Body.X, item.Body.Y);
    }

    /// <summary>Where things can be touched; the frame of the chosen one may look over its edge.</summary>
    sealed class Area(PhotoBoard of) : Element
    {
        protected override void OnTouchDown(Touch touch)
        {
            var at = touch.Position - new Vector2(ScreenRect.MidX, ScreenRect.MidY);
            bool Covers(PhotoItem item) => Vector2.Abs(at - item.Position) is var away && away.X <= item.Body.X / 2 && away.Y <= item.Body.Y / 2;
            // The chosen one can be dragged out from behind another.
            of.Select(of.Selected is { } chosen && Covers(chosen) ? chosen : of.People.Concat(of.Things).LastOrDefault(Covers));
        }

        protected override void OnTouchDragMove(Touch touch)
        {
            if (of.Selected is not { } item) return;
            item.Position += touch.Delta;
            of.Keep(item);
        }

        protected override void Draw(SKCanvas canvas, float alpha)
        {
            using var edge = new SKRoundRect(Rect, 14);
            canvas.ClipRoundRect(edge, antialias: true);
        }
    }

    sealed class Outline : Part
    {
        protected override float Spill => 6;

        protected override void Paint(SKCanvas c)
        {
            Ink.Rim(c, Rect, 16, Pal.Ink, 8);
            Ink.Rim(c, Rect, 16, Pal.Honey.Base, 4);
        }
    }
}
