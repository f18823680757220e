using System.Globalization;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>
/// The files of the game's contents. What a server has sent goes before what the game came with, as long as the player is on that server:
/// each has a folder of its own, laid out like "content". Its list names every file and pack with its digest.
/// </summary>
public static class ContentFiles
{
    public const string List = "update.txt";
    const long Largest = 2L << 30;

    sealed class Chosen { public string? Folder; }

    /// <summary>Null while the player is at home.</summary>
    public static string? Folder { get => App.Current.Single<Chosen>().Folder; private set => App.Current.Single<Chosen>().Folder = value; }

    public static string Find(string file) =>
        Folder is { } folder && Path.Combine(folder, file) is var newer && File.Exists(newer) ? newer : Path.Combine(App.Current.Options.Content, file);

    /// <summary>From now on the files of this server are used. Those for another version of the game are thrown away.</summary>
    public static void Use(string server, string version)
    {
        var name = string.Concat(server[(server.IndexOf("//", StringComparison.Ordinal) + 2)..].Select(c => char.IsAsciiLetterOrDigit(c) || c == '.' ? c : '_'));
        Folder = Path.Combine(App.Current.Options.Data, "updates", name);
        var key = "init_resource_" + name;
        if (App.Current.Settings.Get(key) == version) return;
        Clear();
        App.Current.Settings.Set(key, version);
    }

    /// <summary>Lets pictures, figures and sounds look here first.</summary>
    public static void Open()
    {
        if (Folder == null || !Directory.Exists(Folder)) return;
        App.Current.Pictures.AddFolder(Path.Combine(Folder, "art"));
        App.Current.Figures.AddFolder(Path.Combine(Folder, "art", "figures"));
        App.Current.Sounds.AddFolder(Path.Combine(Folder, "sound"));
    }

    public static void Clear() { if (Directory.Exists(Folder)) Directory.Delete(Folder, recursive: true); }

    // ---- the list -----------------------------------------------------------------------------------

    /// <summary>Path, digest and, where the server tells it, size.</summary>
    public static IEnumerable<(string Path, string Digest, long Size)> ReadList(string text)
    {
        foreach (var line in text.Split('\n'))
            if (line.Trim().Split(':') is [var path, var digest, ..] parts)
                yield return (path.Replace('\\', '/'), digest, parts.Length > 2 && long.TryParse(parts[2], NumberStyles.None, CultureInfo.InvariantCulture, out long size) ? size : 0);
    }

    public static OrderedDictionary<string, string> Known()
    {
        var known = new OrderedDictionary<string, string>();
        if (Folder != null && Path.Combine(Folder, List) is var file && File.Exists(file))
            foreach (var (path, digest, _) in ReadList(File.ReadAllText(file))) known[path] = digest;
        return known;
    }

    static void Note(OrderedDictionary<string, string> known) =>
        SafeFile.Write(Path.Combine(Folder!, List), string.Concat(known.Select(f => $"{f.Key}:{f.Value}\n")));

    public static string DigestOf(byte[] data) => Convert.ToHexStringLower(MD5.HashData(data));

    /// <summary>What was changed or lost since it came.</summary>
    public static List<string> Broken() =>
        [.. Known().Where(f => !f.Key.EndsWith(".zip") && (!File.Exists(Target(f.Key)) || DigestOf(File.ReadAllBytes(Target(f.Key))) != f.Value)).Select(f => f.Key)];

    // ---- writing ------------------------------------------------------------------------------------

    /// <summary>Where a file of a pack goes. No path leads out of the folder, whatever the pack says.</summary>
    static string Target(string path)
    {
        var parts = path.Replace('\\', '/').Split('/');
        if (parts.Any(p => p is "" or "." or ".." || p.AsSpan().IndexOfAny(":\0") >= 0) || path.Equals(List, StringComparison.OrdinalIgnoreCase))
            throw new InvalidDataException($"{path} does not belong into a pack");
        return Path.Combine([Folder!, .. parts]);
    }

    public static void Write(string path, byte[] data)
    {
        SafeFile.Write(Target(path), data);
        var known = Known();
        known[path] = DigestOf(data);
        Note(known);
    }

    /// <summary>What a pack takes on the disk.</summary>
    public static long SizeOf(byte[] pack)
    {
        using var zip = new ZipArchive(new MemoryStream(pack), ZipArchiveMode.Read);
        return zip.Entries.Sum(e => e.Length);
    }

    /// <summary>Writes all files of a pack, or none when one of them has no business there.</summary>
    public static void Unpack(string pack, byte[] data)
    {
        using var zip = new ZipArchive(new MemoryStream(data), ZipArchiveMode.Read, leaveOpen: false, Encoding.UTF8);
        var files = zip.Entries.Where(e => !e.FullName.EndsWith('/')).ToList();
        foreach (var file in files) Target(file.FullName);
        if (files.Sum(f => f.Length) > Largest) throw new InvalidDataException($"{pack} is too large");
        var known = Known();
        foreach (var file in files)
        {
            var bytes = new byte[file.Length];
            using (var stream = file.Open()) stream.ReadExactly(bytes);
            SafeFile.Write(Target(file.FullName), bytes);
            known[file.FullName.Replace('\\', '/')] = DigestOf(bytes);
        }
        known[pack] = DigestOf(data);
        Note(known);
    }
}
