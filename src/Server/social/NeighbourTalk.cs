using System.Text.Json;
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>What the neighbours have to say ("server/talks.json"). {0} is a thing that the player has sent.</summary>
public sealed class NeighbourTalk
{
    /// <summary>A subject → the words by which somebody knows it, parted by "|"; the first that fits counts.</summary>
    public OrderedDictionary<string, string> words = [];
    public Dictionary<string, Person> people = [];

    public sealed class Person
    {
        public Dictionary<string, Subject> topics = [];
        /// <summary>To a question and to other words that he does not know; what he writes by himself.</summary>
        public List<string> asked = [], @else = [], first = [];
        /// <summary>When a parcel comes, and days later.</summary>
        public List<string> thanks = [], recalls = [];
        public List<Present> sends = [];
        public Present returns = new(), birthday = new();
    }

    public sealed class Subject
    {
        public List<string> says = [];
        /// <summary>How he comes back to it another day.</summary>
        public string later = "";
    }

    public sealed class Present { public string title = "", text = ""; public OrderedDictionary<string, int> things = []; }

    Dictionary<string, string> names = [];

    public static NeighbourTalk Read(string content, ConfigManager tables)
    {
        var talk = Json.Read<NeighbourTalk>(File.ReadAllBytes(Path.Combine(content, "server", "talks.json")));
        using var texts = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(content, "Json", "i18n", "scn.json")));
        talk.names = tables._cfgProps.Values.Where(p => p.type == PropType.Material).ToDictionary(p => p.Id, p => texts.RootElement.GetProperty(p.i18n!["name"]).GetProperty("content").GetString()!);
        return talk;
    }

    /// <summary>Who has no words of his own speaks like another.</summary>
    public Person Of(string who) => people.TryGetValue(who, out var own) ? own : people.Values.ElementAt(who.Sum(c => c) % people.Count);

    public string NameOf(string thing) => names[thing];

    /// <summary>What somebody speaks of; "" when he can't tell.</summary>
    public string SubjectOf(string text) => words.FirstOrDefault(w => w.Value.Split('|').Any(text.Contains)).Key ?? "";
}
