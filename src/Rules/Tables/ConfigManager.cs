using System.Collections.Concurrent;
using System.Reflection;

namespace Lamplight.Rules;

/// <summary>
/// All tables of the game, read once and never changed; every player and the server in one process share them.
/// The tables, records and look-ups of one family stand together in a file beside this one.
/// </summary>
public sealed partial class ConfigManager
{
    static readonly Lock loading = new();
    static ConfigManager? loaded;
    /// <summary>Of two games in one process each keeps the tables with which it began.</summary>
    [ThreadStatic] static ConfigManager? own;

    public static bool IsLoaded => (own ?? loaded) != null;
    public static ConfigManager Instance => own ?? loaded ?? throw new InvalidOperationException("the tables are not loaded");

    /// <summary>Folder that holds "Json".</summary>
    public string Folder { get; }
    readonly string? newer;

    ConfigManager(string folder, string? newer) => (Folder, this.newer) = (folder, newer);

    /// <summary>Loads all tables, unless they are there already. A table that cannot be read is named in the exception.</summary>
    /// <param name="newer">Another such folder, whose tables go before.</param>
    public static ConfigManager Init(string folder, string? newer = null)
    {
        lock (loading)
        {
            if (loaded?.Folder == folder && loaded.newer == newer) return own = loaded;
            var tables = new ConfigManager(folder, newer);
            var members = typeof(ConfigManager).GetFields(BindingFlags.Instance | BindingFlags.Public)
                .Select(f => (Field: f, Table: f.GetCustomAttribute<TableAttribute>())).Where(m => m.Table != null);
            // The game goes on meanwhile, and the server's pool has many more threads than there are cores.
            Parallel.ForEach(members, new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) }, m => tables.Load(m.Field, m.Table!.File));
            try { tables.Prepare(); }
            // Without some of them there is no house.
            catch (Exception e) when (!tables.missing.IsEmpty) { throw new InvalidDataException("Fail to load " + string.Join(", ", tables.missing), e); }
            return own = loaded = tables;
        }
    }

    string Find(string file) =>
        newer != null && Path.Combine(newer, "Json", file + ".json") is var path && File.Exists(path) ? path : Path.Combine(Folder, "Json", file + ".json");

    /// <summary>Tables without a file. They are empty; the rest of the game goes on.</summary>
    public IReadOnlyCollection<string> Missing => missing;
    readonly ConcurrentBag<string> missing = [];

    void Load(FieldInfo member, string file)
    {
        try { member.SetValue(this, System.Text.Json.JsonSerializer.Deserialize(File.ReadAllBytes(Find(file)), member.FieldType, Json.Options)); }
        catch (FileNotFoundException) { missing.Add(file); }
        catch (Exception e) { throw new InvalidDataException($"Fail to load {file}: {e.Message}", e); }
    }

    /// <summary>Rows by a key; of several with the same one the first.</summary>
    static Dictionary<TKey, T> First<TKey, T>(List<T> rows, Func<T, TKey> key) where TKey : notnull
    {
        var index = new Dictionary<TKey, T>(rows.Count);
        foreach (var row in rows) index.TryAdd(key(row), row);
        return index;
    }

    /// <summary>What is worked out from several tables, in the order in which one needs the other.</summary>
    void Prepare()
    {
        LoadMapData();
        PrepareItems();
        PrepareRewards();
        PrepareShops();
        PrepareLodgers();
        PrepareStories();
        PrepareTalks();
        PrepareTasks();
        PrepareFigures();
        PrepareContexts();
        PrepareAreas();
        PrepareClerks();
        PrepareActions();
    }
}

/// <summary>The file that a member of <see cref="ConfigManager"/> is read from, below "Json" and without its ending.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TableAttribute(string file) : Attribute
{
    public string File => file;
}

/// <summary>A row with texts: <see cref="i18n"/> names the key of each in the language tables.</summary>
public abstract class ConfigData
{
    public Dictionary<string, string>? i18n;
}
