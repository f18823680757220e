using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>
/// The pictures of the game (SVG or PNG, named by their path without ending: "icons/M1") as images of the size in which they are shown.
/// Workers make them, what is being looked at first; in a game that is stepped by hand they are there at once.
/// </summary>
public sealed partial class Pictures : IDisposable
{
    public static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.None);

    /// <summary>So many frames a new size must last before an image is made for it; until then the old one is stretched.</summary>
    const int Patience = 6;
    /// <summary>Nobody is kept waiting before one that is stretched further than that, as where he goes from the map to the place itself.</summary>
    const float Stretch = 2;
    /// <summary>What was drawn in so many last frames is never given up.</summary>
    const int Recent = 60;

    readonly bool live;
    readonly List<string> folders;
    readonly Dictionary<string, Art> arts = [];
    readonly Dictionary<string, byte[]> given = [];
    readonly Dictionary<string, Dye> dyes = [];
    readonly List<Print> made = [];
    readonly PrintShop shop = new();
    int frame, missed = -2;
    bool crowded;

    public Pictures(string folder, bool live)
    {
        (folders, this.live) = ([folder], live);
        if (live) shop.Open();
    }

    /// <summary>Pixels of the window for one pixel of a picture.</summary>
    public float Sharpness { get; set; } = 1;

    /// <summary>1, or less for images that are made smaller than they are shown: they need less time and memory.</summary>
    public float Detail { get; set; } = 1;

    /// <summary>Bytes that the kept images may have together.</summary>
    public long Limit { get; set; } = 76 << 20;
    public long Used { get; private set; }
    /// <summary>Images that are asked for and not there yet; a loading bar waits for 0.</summary>
    public int Pending => shop.Pending;

    /// <summary>Something that is being looked at has no image yet. What can't be drawn is not waited for.</summary>
    internal bool IsLate => frame - missed < 2;

    /// <summary>Own size of a picture, known at once; empty when there is none of that name.</summary>
    public SKSize SizeOf(string name) => name == "" ? SKSize.Empty : ArtOf(name).Size;

    public bool Has(string name) => name != "" && Read(name) != null;

    /// <summary>The picture as large as it is shown at scale 1, or null while it is being made. Ask again in every frame: images come and go.</summary>
    public SKImage? Get(string name) => Get(name, 1);

    /// <summary>The same for a picture that is shown smaller or larger than it is.</summary>
    public SKImage? Get(string name, float scale)
    {
        var size = SizeOf(name);
        scale *= Sharpness;
        return Find(name, size.Width * scale, size.Height * scale, whole: true)?.Image;
    }

    /// <summary>Has a picture made that will be needed soon, after all that is needed now.</summary>
    public void Prepare(string name, float scale = 1)
    {
        var art = ArtOf(name);
        scale *= Sharpness;
        if (live && !art.Size.IsEmpty) Order(art.Sized(art.Size.Width * scale, art.Size.Height * scale, whole: false));
    }

    // ---- where they come from -----------------------------------------------------------------

    /// <summary>A folder that is searched before all others.</summary>
    public void AddFolder(string folder)
    {
        folders.Insert(0, folder);
        Forget();
    }

    /// <summary>"tcn" prefers "title@tcn" to "title".</summary>
    public string Language
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Forget();
        }
    } = "";

    /// <summary>A picture from elsewhere (SVG, PNG, JPEG), from now on known by a name; null takes it away.</summary>
    public void Put(string name, byte[]? file)
    {
        if (file == null) given.Remove(name); else given[name] = file;
        if (arts.Remove(name, out var old)) Drop(old);
    }

    /// <summary>
    /// Makes "areas/hall~evening" the picture "areas/hall" with other colours. They are given in pairs: "9CCFE1", "6D7FA8", …
    /// </summary>
    public void Dye(string variant, params string[] pairs) => Dye(variant, null, pairs);

    /// <param name="shade">Multiplied into the whole picture, from above to below.</param>
    public void Dye(string variant, SKColor[]? shade, params string[] pairs) => dyes[variant] = new([.. pairs.Chunk(2).Select(p => ("#" + p[0], "#" + p[1]))], shade);

    public static byte[] ToPng(SKImage image)
    {
        // A quarter of the time for a fifth more bytes.
        using var pixels = image.PeekPixels();
        using var data = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Up, 3))!;
        return data.ToArray();
    }

    Art ArtOf(string name)
    {
        if (arts.TryGetValue(name, out var art)) return art;
        art = Read(name);
        if (art == null) Log.Warning($"no picture {name}");
        return arts[name] = art ?? Art.None;
    }

    Art? Read(string name)
    {
        int tilde = name.IndexOf('~');
        var plain = tilde < 0 ? name : name[..tilde];
        var colours = tilde < 0 ? null : dyes.GetValueOrDefault(name[(tilde + 1)..]);
        if (given.TryGetValue(plain, out var file)) return new Art(name, file, colours);
        foreach (var folder in folders)
            foreach (var local in Language == "" ? [plain] : new[] { plain + "@" + Language, plain })
                foreach (var ending in new[] { ".svg", ".png" })
                    if (Path.Combine(folder, local + ending) is var path && File.Exists(path))
                        return new Art(name, path, colours);
        return null;
    }

    // ---- finding and keeping --------------------------------------------------------------------

    /// <summary>The best image there is for a size in pixels; null while there is none at all.</summary>
    /// <param name="of">What shows it.</param>
    internal Print? Find(string name, float width, float height, bool whole = false, Node? of = null)
    {
        if (name == "" || width <= 0 || height <= 0) return null;
        var art = ArtOf(name);
        if (art.Size.IsEmpty) return null;
        var wanted = art.Sized(width, height, whole);
        // What grows or turns round is made as large as it will be; anything else would be a smear at first.
        if (live && of != null && wanted.Image == null && App.Current.Clock.GrowthOf(of) is var growth) wanted = art.Sized(width * growth.X, height * growth.Y, whole);
        if (frame - wanted.Seen > 2) wanted.Since = frame;
        wanted.Seen = frame;
        if (wanted.Image != null || wanted.Broken) return wanted.Image == null ? null : wanted;
        if (!live)
        {
            PrintShop.Make(wanted);
            Keep(wanted);
            return wanted.Image == null ? null : wanted;
        }
        var other = art.Nearest(wanted);
        if (other != null) other.Seen = frame; else missed = frame;
        bool smear = other == null || other.Width * Stretch < wanted.Width;
        // While the view comes closer each frame asks for another size; the first image on its way is enough.
        var coming = smear ? art.Prints.Find(static p => p.Ordered) : null;
        if (coming != null) coming.Seen = frame;
        if (smear && coming == null || frame - wanted.Since >= Patience) Order(wanted);
        return other;
    }

    void Order(Print print)
    {
        if (print.Ordered || print.Image != null) return;
        print.Ordered = true;
        shop.Add(print);
    }

    /// <summary>Once in a frame: takes what the workers have finished.</summary>
    public void Update()
    {
        frame++;
        while (shop.Take() is { } print) Keep(print);
        if (crowded || (Used > Limit && frame % 30 == 0)) MakeRoom(Limit);
    }

    void Keep(Print print)
    {
        print.Ordered = false;
        (print.Image, print.Made) = (print.Made, null);
        if (print.Error != null) Log.Warning($"picture {print.Of.Name} cannot be drawn: {print.Error}");
        if (print.Image == null) return;
        if (print.Of.Gone) { print.Image.Dispose(); print.Image = null; return; }
        // What was prepared would be the first to go, before anybody has looked at it.
        if (print.Seen < 0) print.Seen = frame;
        made.Add(print);
        Used += print.Bytes;
        crowded = Used > Limit;
    }

    /// <summary>Gives up all images that are not shown.</summary>
    public void Clear() => MakeRoom(0);

    void MakeRoom(long limit)
    {
        crowded = false;
        made.Sort(static (a, b) => a.Seen.CompareTo(b.Seen));
        int gone = 0;
        while (gone < made.Count && Used > limit && made[gone].Seen < frame - Recent) Release(made[gone++]);
        made.RemoveRange(0, gone);
    }

    void Release(Print print)
    {
        Used -= print.Bytes;
        print.Image!.Dispose();
        print.Of.Prints.Remove(print);
    }

    void Drop(Art art)
    {
        art.Gone = true;
        foreach (var print in art.Prints.ToArray())
            if (print.Image != null) { Release(print); made.Remove(print); }
    }

    void Forget()
    {
        foreach (var art in arts.Values) Drop(art);
        arts.Clear();
    }

    public void Dispose()
    {
        shop.Dispose();
        Forget();
    }
}
