using Lamplight.Rules;

namespace Lamplight.Game;

public static class ClerkTexts
{
    extension(CfgWork row)
    {
        /// <summary>What the level of a post brings, line by line.</summary>
        public List<string> LevelWords => [.. Enumerable.Range(1, 5).Select(i => row.Text($"desc{i}")).Where(line => line != "")];
    }

    extension(ConfigManager tables)
    {
        /// <summary>A name for a new clerk of a kind; empty when the kind has none.</summary>
        public string GetClerkRandomName(string clerk, Random random)
        {
            var first = tables._cfgClerkNameFirst.FindAll(n => n.cat == clerk);
            var last = tables._cfgClerkNameLast.FindAll(n => n.cat == clerk);
            return first.Count > 0 && last.Count > 0 ? random.Pick(first).Name + random.Pick(last).Name : "";
        }
    }
}
