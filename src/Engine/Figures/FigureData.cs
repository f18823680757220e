using System.Numerics;
using System.Text.Json;
using System.Xml.Linq;

namespace Lamplight.Engine;

/// <summary>A figure as it lies on disk: pieces, bones, skins and animations. One object serves everybody who has this figure.</summary>
public sealed class FigureData
{
    internal readonly record struct Bone(string Name, int Parent, Vector2 At);
    internal readonly record struct Piece(string Name, int Bone, bool Shown, string Source);

    static readonly JsonSerializerOptions form = new(JsonSerializerDefaults.Web) { ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    readonly FigureFile file;
    readonly Dictionary<string, int> bonesByName = [], piecesByName = [];
    readonly Dictionary<string, HashSet<string>> groups = [];
    readonly Dictionary<string, Move> moves;
    readonly Dictionary<string, FigureLook> looks = [];

    internal readonly List<Bone> Bones = [];
    internal readonly List<Piece> Pieces = [];

    public string Name { get; }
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
        AddBone("root", -1, new(Width / 2, Ground));
        foreach (var (name, bone) in file.Bones.Where(b => b.Key != "root")) AddBone(name, BoneIndex(bone.Parent!), new(bone.At[0], bone.At[1]));

        foreach (var e in XElement.Load(path + ".svg").Descendants().Where(e => e.Attribute("data-bone") != null))
        {
            bool shown = (string?)e.Attribute("display") != "none";
            e.Attribute("display")?.Remove();
            var name = (string)e.Attribute("id")!;
            piecesByName[name] = Pieces.Count;
            Pieces.Add(new(name, BoneIndex((string)e.Attribute("data-bone")!), shown, e.ToString(SaveOptions.DisableFormatting)));
        }

        foreach (var skin in file.Skins.Values.Where(skin => skin.Group != null))
        {
            if (!groups.TryGetValue(skin.Group!, out var names)) groups[skin.Group!] = names = [];
            names.UnionWith(skin.Show ?? []);
        }
        moves = file.Animations.ToDictionary(a => a.Key, a => new Move(a.Key, a.Value, this));
    }

    void AddBone(string name, int parent, Vector2 at)
    {
        bonesByName[name] = Bones.Count;
        Bones.Add(new(name, parent, at));
    }

    internal int BoneIndex(string name) => bonesByName.TryGetValue(name, out int i) ? i : throw new KeyNotFoundException($"{Name} has no bone {name}");
    internal int PieceIndex(string name) => piecesByName.TryGetValue(name, out int i) ? i : throw new KeyNotFoundException($"{Name} has no piece {name}");

    internal (int Bone, Vector2 At)? Point(string name) =>
        file.Marks?.GetValueOrDefault(name) is { } mark ? (BoneIndex(mark.Bone!), new(mark.At[0], mark.At[1]))
        : bonesByName.TryGetValue(name, out int bone) ? (bone, Bones[bone].At) : null;

    /// <summary>Puts skins on, one over the other. Equal sets share one look.</summary>
    internal FigureLook Dress(string[] names)
    {
        var key = string.Join('+', names);
        if (looks.TryGetValue(key, out var known)) return known;

        var shown = Pieces.Where(p => p.Shown).Select(p => p.Name).ToHashSet();
        var colours = new Dictionary<string, string>();
        var build = new Build?[Bones.Count];
        float scale = 1;
        foreach (var name in names) PutOn(name);
        return looks[key] = new FigureLook(this, [.. Pieces.Select(p => shown.Contains(p.Name))], colours, build, scale);

        void PutOn(string name)
        {
            if (!file.Skins.TryGetValue(name, out var skin)) { Log.Warning($"{Name} has no skin {name}"); return; }
            foreach (var other in skin.Wears ?? []) PutOn(other);
            if (skin.Group != null) shown.ExceptWith(groups[skin.Group]);
            foreach (var piece in skin.Hide ?? [])
                if (groups.TryGetValue(piece, out var whole)) shown.ExceptWith(whole);
                else shown.Remove(piece);
            shown.UnionWith(skin.Show ?? []);
            foreach (var (slot, tones) in skin.Colours ?? [])
                for (int i = 0; i < 3; i++) colours[file.Colours![slot][i].ToUpperInvariant()] = tones[i];
            foreach (var (bone, change) in skin.Bones ?? []) build[BoneIndex(bone)] = change;
            scale = skin.Scale ?? scale;
        }
    }
}
