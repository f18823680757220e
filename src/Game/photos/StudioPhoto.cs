using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A photo of the studio, put together anew from what stood there. It may be of any size.</summary>
public sealed class StudioPhoto : Element
{
    readonly Element _board = new Element().Sized(PhotoPlace.Width, PhotoPlace.Height);

    public StudioPhoto()
    {
        // Where it lies out of sight, nothing of it may reach into the view.
        (Touchable, Clips) = (false, true);
        Add(_board);
    }

    public float Radius { get; init; }

    /// <summary>Things stand before the people: stickers and frames are made for that.</summary>
    public void Show(PhotoAddData photo) => _board.Refill(photo.parts.Select(PhotoItem.Of).OfType<Element>().OrderBy(e => e is PhotoItem item ? item.IsPerson ? 1 : 2 : 0));

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        _board.Scale = new(Width / PhotoPlace.Width);
        using var edge = new SKRoundRect(Rect, Radius);
        canvas.ClipRoundRect(edge, antialias: true);
    }
}

/// <summary>A lodger or a thing on a photo. Its place counts from the middle of that.</summary>
public sealed class PhotoItem : Element
{
    /// <summary>Figures are drawn in a box of 240 x 320.</summary>
    const float PersonScale = 1.6f;
    /// <summary>From the middle of a lodger's box down to his feet.</summary>
    public const float Sole = 144 * PersonScale;
    /// <summary>The part of a move at which somebody holds still.</summary>
    const float Moment = 0.3f;

    readonly Element _target;
    readonly FigureView? _figure;

    PhotoItem(PhotoPartDto part, Element target, Vector2 size)
    {
        (Part, _target, _figure) = (part, target, target as FigureView);
        Add(target.Around(Place.Centre).Fill());
        this.Pin(Place.Centre);
        Size = size;
        Spot = PhotoPlace.Read(part.pos) ?? new();
        Pose = part.act;
    }

    /// <summary>Null for what no table knows any more.</summary>
    public static Element? Of(PhotoPartDto part)
    {
        var tables = ConfigManager.Instance;
        if (part.pt == PhotoPartDto.Lodger) return tables.GetCfgLodger(part.id) == null ? null : new PhotoItem(part, new FigureView { Crop = Crop.Drawn }, new Vector2(240, 320) * PersonScale);
        return part.pt != PhotoPartDto.Component || tables.GetCfgPhotography(part.id) is not { } row ? null
            : row.IsBackground ? new Picture(row.iconRes) { Fit = Fit.Cover }.Fill()
            : new PhotoItem(part, new Picture(row.iconRes), SizeOf(row.iconRes));
    }

    static Vector2 SizeOf(string picture) => App.Current.Pictures.SizeOf(picture) is var size ? new(size.Width, size.Height) : default;

    public PhotoPartDto Part { get; }
    public bool IsPerson => _figure != null;
    /// <summary>The part as it stands there now.</summary>
    public PhotoPartDto Written { get { Part.pos = Spot.ToString(); return Part; } }
    /// <summary>What can be touched, and has to stay in the picture.</summary>
    public Vector2 Body => IsPerson ? new(250, 490) : Size + new Vector2(20);

    public PhotoPlace Spot
    {
        get => new(Position.X, -Position.Y, _target.Scale.X, _target.Scale.Y);
        set => (Position, _target.Scale) = (new(value.X, -value.Y), new(value.Wide, value.High));
    }

    protected override void Draw(SKCanvas canvas, float alpha)
    {
        if (IsPerson) LodgerPicture.Shade(canvas, Width / 2, Height / 2 + Sole, 84);
    }

    public void Flip() => _target.Scale.X = -_target.Scale.X;

    /// <summary>How a lodger stands there.</summary>
    public string Pose
    {
        get => Part.act;
        set
        {
            Part.act = value;
            if (_figure == null) return;
            var pose = value == "" ? PhotoPartDto.Poses[0] : value;
            var tables = ConfigManager.Instance;
            var clothes = Part.clo.Select(tables.GetCfgPropLodgerCloth).OfType<CfgPropLodgerCloth>().DistinctBy(c => c.slot).ToDictionary(c => c.slot, c => c.Id);
            _figure.Show("lodger", LodgerLook.SkinsOf(tables.GetCfgLodger(Part.id)!, pose, clothes, MoodOf(pose)));
            if (_figure.Player?.Play(0, pose) is not { } track) return;
            (track.Speed, track.Time) = (0, track.Length * Moment);
        }
    }

    static AgentEmotion MoodOf(string pose) => pose is "jichu/nanguo" ? AgentEmotion.Sad : pose is "jichu/shengqi" ? AgentEmotion.Awful : AgentEmotion.Happy;
}
