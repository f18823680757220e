/*
 * Loads a figure from a JSON and an SVG file that share one path, and turns names into indexes for
 * the animations, poses and looks built on it. The constructor reads bones, then pieces, then skin
 * groups, then animations; pieces and animations look up names registered before them. Afterwards
 * Dress merges skins into a FigureLook, and keeps the looks and inks it makes for the next one who
 * asks.
 */
using System.Numerics;
using System.Text.Json;
using System.Xml.Linq;
using SkiaSharp;

namespace Lamplight.Engine;

/// <summary>A figure as it lies on disk: pieces, bones, skins and animations. One object serves everybody who has this figure.</summary>
public sealed class FigureData
{
    /// <summary>
    /// Parent is an index into Bones, and -1 for the root. A parent always has a lower index than
    /// its children.
    /// </summary>
    internal readonly record struct Bone(string Name, int Parent, Vector2 At);

    /// <param name="Source">As SVG, in the colours of the file.</param>
    /// <param name="Box">What it covers in the picture.</param>
    internal readonly record struct Piece(string Name, int Bone, bool Shown, string Source, SKRect Box);

    static readonly JsonSerializerOptions form = new(JsonSerializerDefaults.Web) { ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    readonly FigureFile file;
    readonly Dictionary<string, int> bonesByName = [], piecesByName = [];
    /// <summary>
    /// For each group, all pieces that any of its skins shows.
    /// </summary>
    readonly Dictionary<string, HashSet<string>> groups = [];
    readonly Dictionary<string, Move> moves;
    readonly Dictionary<string, FigureLook> looks = [];
    readonly Dictionary<string, FigureInk> inks = [];
    readonly HashSet<string> missed = [];

    internal readonly Bone[] Bones;
    internal readonly Piece[] Pieces;

    public string Name { get; }
    internal bool IsThing => file.Thing;
    public float Width => file.Size[0];
    public float Height => file.Size[1];
    /// <summary>The line of the picture on which the figure stands.</summary>
    public float Ground => file.Ground;
    public IReadOnlyDictionary<string, Move> Animations => moves;
    public IEnumerable<string> Skins => file.Skins.Keys;
    public bool HasSkin(string name) => file.Skins.ContainsKey(name);

    internal FigureData(string path)
    {
        Name = Path.GetFileName(path);
        file = JsonSerializer.Deserialize<FigureFile>(File.ReadAllBytes(path + ".json"), form)!;
        // The root stands in the middle of the ground line: a width of 200 and a ground of 300 put
        // it at (100, 300).
        var bones = new List<Bone> { new("root", -1, new(Width / 2, Ground)) };
        bonesByName["root"] = 0;
        foreach (var (name, bone) in file.Bones.Where(b => b.Key != "root"))
        {
            // The parent must already be registered, so the file has to list it before its
            // children; otherwise BoneIndex throws and the figure does not load.
            bones.Add(new(name, BoneIndex(bone.Parent!), new(bone.At[0], bone.At[1])));
            bonesByName[name] = bones.Count - 1;
        }
        Bones = [.. bones];

        var pieces = new List<Piece>();
        // Pieces keep the order of the document, and the brush draws by index, so later elements
        // lie over earlier ones.
        foreach (var e in XElement.Load(path + ".svg").Descendants().Where(e => e.Attribute("data-bone") != null))
        {
            bool shown = (string?)e.Attribute("display") != "none";
            // Whether the piece starts hidden is remembered in Shown. Left in the source, the
            // attribute would keep it invisible even when a skin shows it, and its box would be
            // measured as empty.
            e.Attribute("display")?.Remove();
            var name = (string)e.Attribute("id")!;
            piecesByName[name] = pieces.Count;
            var source = $"<svg xmlns=\"http://www.w3.org/2000/svg\">{e.ToString(SaveOptions.DisableFormatting)}</svg>";
            pieces.Add(new(name, BoneIndex((string)e.Attribute("data-bone")!), shown, source, BoxOf(source)));
        }
        Pieces = [.. pieces];

        foreach (var skin in file.Skins.Values.Where(skin => skin.Group != null))
        {
            if (!groups.TryGetValue(skin.Group!, out var names)) groups[skin.Group!] = names = [];
            names.UnionWith(skin.Show ?? []);
        }
        // Comes last, because each Move asks this object for the indexes of its bones and pieces.
        moves = file.Animations.ToDictionary(a => a.Key, a => new Move(a.Key, a.Value, this));
    }

    static SKRect BoxOf(string source)
    {
        using var recorder = new SKPictureRecorder();
        // With the R-tree, Skia trims the cull rectangle to what was really drawn; without it the
        // box would be the whole recording area.
        SvgPainter.Draw(recorder.BeginRecording(new(-2000, -2000, 4000, 4000), useRTree: true), source);
        using var picture = recorder.EndRecording();
        return picture.CullRect;
    }

    internal int BoneIndex(string name) => bonesByName.TryGetValue(name, out int i) ? i : throw new KeyNotFoundException($"{Name} has no bone {name}");
    internal int PieceIndex(string name) => piecesByName.TryGetValue(name, out int i) ? i : throw new KeyNotFoundException($"{Name} has no piece {name}");

    internal (int Bone, Vector2 At)? MarkAt(string name) => file.Marks?.GetValueOrDefault(name) is { } mark ? (BoneIndex(mark.Bone!), new(mark.At[0], mark.At[1])) : null;
    internal (int Bone, Vector2 At)? BoneAt(string name) => bonesByName.TryGetValue(name, out int bone) ? (bone, Bones[bone].At) : null;

    /// <summary>Null when there is none of that name; that is told once.</summary>
    internal Move? MoveOf(string name)
    {
        if (moves.TryGetValue(name, out var move)) return move;
        if (missed.Add(name)) Log.Warning($"{Name} has no animation {name}");
        return null;
    }

    /// <summary>Puts skins on, one over the other. Equal sets share one look, equal colours share the images.</summary>
    internal FigureLook Dress(string[] names)
    {
        if (names.Length == 0) names = ["default"];
        // The order is part of the key, since later skins override earlier ones: "a+b" and "b+a"
        // are two looks.
        var key = string.Join('+', names);
        if (looks.TryGetValue(key, out var known)) return known;

        var shown = Pieces.Where(p => p.Shown).Select(p => p.Name).ToHashSet();
        // Sorted, so that the same replacements give InkOf the same key in whatever order the
        // skins brought them.
        var colours = new SortedDictionary<string, string>(StringComparer.Ordinal);
        var build = new Build?[Bones.Length];
        float scale = 1;
        foreach (var name in names) PutOn(name);
        return looks[key] = new(this, [.. Pieces.Select(p => shown.Contains(p.Name))], InkOf(colours), build, scale);

        void PutOn(string name)
        {
            // An unknown skin is told once and skipped; the others are still put on.
            if (!file.Skins.TryGetValue(name, out var skin)) { if (missed.Add(name)) Log.Warning($"{Name} has no skin {name}"); return; }
            // Worn skins go first, so that this one has the last word over them.
            foreach (var other in skin.Wears ?? []) PutOn(other);
            // Only one skin of a group is seen: if one shows a cap and another a crown, putting on
            // the second removes both and then shows the crown.
            if (skin.Group != null) shown.ExceptWith(groups[skin.Group]);
            foreach (var piece in skin.Hide ?? [])
                if (groups.TryGetValue(piece, out var whole)) shown.ExceptWith(whole);
                else shown.Remove(piece);
            shown.UnionWith(skin.Show ?? []);
            // Acts on what is shown so far; a skin put on afterwards can still add pieces that
            // hang elsewhere.
            if (skin.Only != null) shown.RemoveWhere(piece => !HangsOn(Pieces[PieceIndex(piece)].Bone, BoneIndex(skin.Only)));
            // The key is the colour in the picture, in capitals as FigureInk looks it up, and the
            // value is the tone that replaces it.
            foreach (var (slot, tones) in skin.Colours ?? [])
                for (int i = 0; i < 3; i++) colours[file.Colours![slot][i].ToUpperInvariant()] = tones[i];
            // A later skin replaces the whole Build of a bone; the two are not added up.
            foreach (var (bone, change) in skin.Bones ?? []) build[BoneIndex(bone)] = change;
            scale = skin.Scale ?? scale;
        }
    }

    /// <summary>
    /// Climbs from parent to parent. A bone hangs on itself, and passing the root ends at -1, which
    /// means no.
    /// </summary>
    bool HangsOn(int bone, int other)
    {
        while (bone >= 0 && bone != other) bone = Bones[bone].Parent;
        return bone >= 0;
    }

    FigureInk InkOf(SortedDictionary<string, string> colours)
    {
        var key = string.Join(' ', colours);
        return inks.TryGetValue(key, out var known) ? known : inks[key] = new(this, colours);
    }
}
