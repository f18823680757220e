using System.Text.Json;
using System.Text.RegularExpressions;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Rules;

/// <summary>The tables fit together: all that a row names exists.</summary>
public sealed partial class ContentTests
{
    sealed record Row(string File, string Id, JsonElement Fields)
    {
        public string Table { get; } = Path.GetFileNameWithoutExtension(File);

        /// <summary>Where an editor finds it.</summary>
        public string Place
        {
            get
            {
                var text = System.IO.File.ReadAllText(File);
                int line = 1 + text.AsSpan(0, text.IndexOf(Fields.GetRawText(), StringComparison.Ordinal)).Count('\n');
                return $"content/{Path.GetRelativePath(Folders.Content, File).Replace('\\', '/')}:{line}  {Id}";
            }
        }
    }

    /// <summary>A field that names rows of some tables, with all its marks taken apart.</summary>
    sealed record Reference(string[] Targets, string Table, string Field, int Part, string Code, string Other, string[] Wanted);

    [GeneratedRegex(@"^(?:(\w+)\.)?(\w+)(?:/(\d+))?(?::(\w+))?(?:\?(\w+)=(.+))?$")] private static partial Regex Form { get; }

    static readonly string json = Path.Combine(Folders.Content, "Json"), art = Path.Combine(Folders.Content, "art");

    static readonly ILookup<string, Row> tables = new[] { "client", "2308", "reform", "skel", "story", "chat" }
        .SelectMany(folder => Directory.GetFiles(Path.Combine(json, folder))).SelectMany(Rows).ToLookup(r => r.Table);

    [Fact]
    public void Every_reference_leads_to_a_row()
    {
        var references = References.Split('\n').Select(line => line.Trim().Split(": ")).SelectMany(line => line[1].Split(' ').Select(field => Parse(line[0], field)))
            .ToLookup(r => (r.Table, r.Field));
        var known = references.SelectMany(r => r).SelectMany(r => r.Targets).Distinct().ToDictionary(t => t, Ids);
        var lost = new List<string>();
        foreach (var row in tables.SelectMany(t => t))
            foreach (var field in row.Fields.EnumerateObject().Select(f => f.Name).Append("key"))
            {
                var own = references[(row.Table, field)];
                foreach (var reference in own.Any() ? own : references[("", field)])
                    if (reference.Targets[0] != "-" && (reference.Other == "" || reference.Wanted.Contains(Values(row, reference.Other).FirstOrDefault("0"))))
                        lost.AddRange(Named(row, reference).Where(id => !reference.Targets.Any(t => known[t].Contains(id)))
                            .Select(id => $"{row.Place}  {field}: {id} is not in {string.Join(" or ", reference.Targets)}"));
            }
        None(lost);
    }

    /// <summary>All but those of the neighbours themselves.</summary>
    [GeneratedRegex("""(?<=")(?!N0)[A-Z]{1,4}\d{3,}(?=")""")] private static partial Regex Id { get; }

    /// <summary>What first houses and neighbours own and wear.</summary>
    [Fact]
    public void What_the_server_begins_with_is_in_the_tables()
    {
        var known = tables.SelectMany(t => t).SelectMany(row => row.Fields.EnumerateObject().SelectMany(f => Texts(f.Value)).Append(row.Id)).ToHashSet();
        None(from file in Directory.GetFiles(Path.Combine(Folders.Content, "server"), "*.json")
             from id in Id.Matches(File.ReadAllText(file)).Select(found => found.Value).Distinct()
             where !known.Contains(id)
             select $"{Path.GetFileName(file)}: no table knows {id}");
    }

    [Fact]
    public void Ids_are_unique()
    {
        var shared = Shared.Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries);
        None(from table in tables where !shared.Contains(table.Key) from row in table.GroupBy(r => r.Id).SelectMany(rows => rows.Skip(1)) select $"{row.Place}: there is another one");
    }

    [Fact]
    public void Every_language_has_the_texts_of_all_rows_and_no_others()
    {
        var keys = (from row in tables.SelectMany(t => t)
                    where row.Fields.TryGetProperty("i18n", out _)
                    from key in row.Fields.GetProperty("i18n").EnumerateObject()
                    select (Key: key.Value.GetString()!, Row: row, Field: key.Name)).ToList();
        foreach (var file in Directory.GetFiles(Path.Combine(json, "i18n"), "*.json"))
        {
            var texts = Load(file).EnumerateObject().ToDictionary(t => t.Name, t => t.Value.GetProperty("content").GetString());
            None(keys.Where(k => string.IsNullOrWhiteSpace(texts.GetValueOrDefault(k.Key))).Select(k => $"{k.Row.Place}  {k.Field}: {Path.GetFileName(file)} has no {k.Key}"));
            // One teaches forms of characters that stand only in the code.
            None(texts.Keys.Except(keys.Select(k => k.Key)).Except(["script_words"]).Select(k => $"{Path.GetFileName(file)}  {k}: no row has this text"));
        }
    }

    [Fact]
    public void Every_picture_exists()
    {
        var pictures = Directory.GetFiles(art, "*.svg", SearchOption.AllDirectories).Select(f => Path.ChangeExtension(Path.GetRelativePath(art, f), null).Replace('\\', '/'))
            .Concat(Directory.GetFiles(Path.Combine(art, "figures"), "*.json").SelectMany(f => Texts(Load(f).GetProperty("skins"))).Select(skin => "figures/" + skin)).ToHashSet();
        // Particles are drawn by the game. Of pictures in several stages the row names the beginning.
        var folders = pictures.Select(p => p.Split('/')[0]).Except(["particles"]).ToHashSet();
        None(tables.SelectMany(t => t).SelectMany(r => r.Fields.EnumerateObject().Where(f => f.Value.ValueKind is JsonValueKind.String or JsonValueKind.Array)
            .SelectMany(f => Texts(f.Value)).Where(text => text.Contains('/') && folders.Contains(text.Split('/')[0]) && !pictures.Contains(text) && !pictures.Contains(text + "1"))
            .Select(text => $"{r.Place}: there is no {text}")));
    }

    /// <summary>It is swapped together with the colour before it (<see cref="Lamplight.Game.Sky"/>).</summary>
    [Fact]
    public void Snow_that_lies_in_a_picture_can_be_seen() =>
        None(from file in Directory.GetFiles(art, "*.svg", SearchOption.AllDirectories)
             from snow in File.ReadAllText(file).Split("#FFFFFE", StringSplitOptions.None).Skip(1)
             where !snow.StartsWith("\" opacity=\"0\"")
             select $"{Path.GetRelativePath(art, file)}: write fill=\"#FFFFFE\" opacity=\"0\"");

    [Fact]
    public void Whoever_bars_the_way_can_strike_be_hit_and_fall() =>
        None(from row in tables["cfgEnemy"]
             let figure = row.Fields.GetProperty("rsrcData").GetString()
             from move in new[] { "shouji", "siwang" }.Concat(new[] { "idle", "atkAnim", "spAnim" }.Select(f => row.Fields.GetProperty(f).GetString()!))
             where !Load(Path.Combine(art, "figures", figure + ".json")).GetProperty("animations").TryGetProperty(move, out _)
             select $"{row.Place}: {figure} has no animation {move}");

    [Fact]
    public void The_best_grade_of_each_small_game_can_be_reached() =>
        None(from row in tables["cfgSmallGames"]
             let game = row.Fields.Deserialize<CfgSgSingle>(Json.Options)!
             where game.most < game.require3[0] || game.takes <= 0
             select $"{row.Place}: \"most\" and \"takes\" have to say which score is possible, or it pays nothing");

    [Fact]
    public void Small_games_are_built_and_have_their_pictures() =>
        None(from row in tables["cfgSmallGames"].Concat(tables["cfgSmallGameMutli"]).Concat(tables["cfgLodgerGame"])
             let fair = row.Table != "cfgLodgerGame"
             let name = row.Fields.GetProperty(fair ? "res" : "path").GetString()!
             let result = fair ? row.Fields.GetProperty("icon").GetString()!.Replace("/cover", "/result") : "games/common/result-win"
             from fault in new[]
             {
                 GameManager.HasSmallGame(name) ? "" : $"no class says [Plays(\"{name}\")]",
                 File.Exists(Path.Combine(art, result + ".svg")) ? "" : $"whoever wins sees {result}, and there is none",
                 fair || row.Fields.TryGetProperty("soonest", out _) ? "" : "\"soonest\" has to say after how many seconds it can be won",
             }
             where fault != ""
             select $"{row.Place}: {fault}");

    [Fact]
    public void Every_panel_can_be_opened() =>
        None(from type in typeof(UIManager).Assembly.GetTypes()
             where type.IsSubclassOf(typeof(UIBase)) && !type.IsAbstract
             let fault = Record.Exception(() => UIManager.TypeOf(type))
             where fault != null
             select fault.Message);

    [Fact]
    public void Lessons_have_a_name_and_lead_from_step_to_step()
    {
        var steps = tables["cfgTutorial"].ToDictionary(row => { var step = row.Fields.Deserialize<CfgTutorial>(Json.Options)!; return (step.tutorial, step.id); });
        None(from step in steps
             from fault in new[] { "next", "jump1", "jump2" }.Where(way => step.Value.Fields.TryGetProperty(way, out var to) && !steps.ContainsKey((step.Key.tutorial, to.GetInt32())))
                 .Select(way => $"\"{way}\" leads to no step").Concat(Enum.IsDefined((EnumTutorial)step.Key.tutorial) ? [] : ["the lesson has no name in EnumTutorial, in src/Rules/Tables/Lessons.cs"])
             select $"{step.Value.Place}: {fault}");
    }

    [Fact]
    public void Furniture_that_moves_knows_its_moves() =>
        None(from row in tables["cfgRoomFURN"]
             where row.Fields.TryGetProperty("skel", out _)
             let figure = row.Fields.GetProperty("skel").GetString()
             from field in new[] { "ani", "click", "click1" }
             where row.Fields.TryGetProperty(field, out var move) && !Load(Path.Combine(art, figure + ".json")).GetProperty("animations").TryGetProperty(move.GetString()!, out _)
             select $"cfgRoomFURN.json  {row.Id}: {figure} has no animation for {field}");

    [Fact]
    public void Every_lodger_has_a_wish_of_his_own_and_can_be_asked_about_it()
    {
        var told = tables["cfgMissionOption"].Select(o => o.Fields.GetProperty("occurId").GetString()).ToHashSet();
        var wishes = tables["cfgAction"].Where(a => a.Fields.TryGetProperty("mission", out var wish) && told.Contains(wish.GetString())).Select(a => a.Fields.GetProperty("lodger").GetString()).ToHashSet();
        None(from row in tables["cfgLodger"] where !wishes.Contains(row.Id) select $"{row.Place}: wishes for nothing");
    }

    [Fact]
    public void Furniture_is_heard_as_its_rows_say() =>
        None(from row in tables["cfgRoomFURN"]
             from field in new[] { "audio", "audio1" }
             where row.Fields.TryGetProperty(field, out var sound) && !File.Exists(Path.Combine(json, "..", "sound", "effects", sound + ".json"))
             select $"cfgRoomFURN.json  {row.Id}: there is no sound for {field}");

    [Fact]
    public void Places_lead_to_places_lessons_and_panels_that_exist() =>
        None(from file in Directory.GetFiles(Path.Combine(json, "scenes"))
             let place = Json.Read<SceneFile>(File.ReadAllBytes(file))
             from wrong in Unknown<EnumArea>(place.fixtures.Select(f => f.area).Append(place.back).Append(place.seenFrom).Concat(place.lessons.Select(l => l.area)))
                 .Concat(Unknown<EnumTutorial>(place.locks.Select(l => l.lesson).Append(place.lesson).Concat(place.lessons.SelectMany(l => new[] { l.lesson, l.after })))).Concat(Unknown<UIType>(place.fixtures.Select(f => f.panel)))
                 .Concat(File.Exists(Path.Combine(art, place.sign + ".svg")) ? [] : [place.sign])
             select $"{Path.GetFileName(file)}: there is no {wrong}");

    static IEnumerable<string> Unknown<T>(IEnumerable<string> names) where T : struct, Enum => names.Where(name => name != "" && !Enum.TryParse<T>(name, out _));

    static void None(IEnumerable<string> faults)
    {
        var all = string.Join('\n', faults);
        Assert.True(all == "", all);
    }

    // ---- reading ------------------------------------------------------------------------------

    static JsonElement Load(string file) => JsonDocument.Parse(File.ReadAllBytes(file), new() { AllowDuplicateProperties = false }).RootElement;

    static IEnumerable<Row> Rows(string file)
    {
        var root = Load(file);
        if (root.ValueKind == JsonValueKind.Array) return root.EnumerateArray().Select(row => new Row(file, IdOf(row), row));
        var entries = root.EnumerateObject();
        if (!entries.All(e => e.Value.ValueKind is JsonValueKind.Object or JsonValueKind.Array)) return [new(file, "-", root)];
        return entries.SelectMany(e => e.Value.ValueKind == JsonValueKind.Array ? e.Value.EnumerateArray().Select(row => new Row(file, e.Name, row)) : [new(file, e.Name, e.Value)]);
    }

    /// <summary>The first field whose name ends with "id", or else the first one.</summary>
    static string IdOf(JsonElement row) => row.EnumerateObject().OrderByDescending(f => f.Name.EndsWith("id", StringComparison.OrdinalIgnoreCase)).First().Value.ToString();

    static Reference Parse(string targets, string field)
    {
        var part = Form.Match(field).Groups;
        return new(targets.Split('|'), part[1].Value, part[2].Value, part[3].Success ? int.Parse(part[3].Value) : -1, part[4].Value, part[5].Value, part[6].Value.Split('+'));
    }

    static HashSet<string> Ids(string target) =>
        target.Split('.') is [var table, var field] ? [.. tables[table].SelectMany(r => Values(r, field))] : [.. tables[target].Select(r => r.Id)];

    static IEnumerable<string> Values(Row row, string field) => field == "key" ? [row.Id] : row.Fields.TryGetProperty(field, out var value) ? Texts(value) : [];

    static IEnumerable<string> Named(Row row, Reference reference)
    {
        var value = reference.Field == "key" ? default : row.Fields.GetProperty(reference.Field);
        if (reference.Code != "") return value.EnumerateArray().Select(c => Texts(c).ToList()).Where(c => c[0] == reference.Code).Select(c => string.Join(',', c.Skip(1)));
        if (reference.Part < 0) return Values(row, reference.Field);
        if (value.ValueKind == JsonValueKind.Array) return Texts(value).Skip(reference.Part).Take(1);
        return Texts(value).Select(text => text.Split(',', '_')).Where(parts => parts.Length > reference.Part).Select(parts => parts[reference.Part]);
    }

    /// <summary>Texts and numbers in a value, of maps their keys.</summary>
    static IEnumerable<string> Texts(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Array => value.EnumerateArray().SelectMany(Texts),
        JsonValueKind.Object => value.EnumerateObject().Select(e => e.Name),
        JsonValueKind.String or JsonValueKind.Number when value.ToString() is not ("" or "0") => [value.ToString()],
        _ => [],
    };
}
