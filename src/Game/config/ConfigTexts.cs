using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The texts of the tables' rows in the player's language. Any other text is asked for by its field: <c>tip.Text("text")</c>.</summary>
public static class ConfigTexts
{
    extension(ConfigData row)
    {
        /// <summary>Empty when the row has no text of that name.</summary>
        public string Text(string field) =>
            row.i18n?.GetValueOrDefault(field) is { } key ? App.Current.Single<LocalizationManager>().GetStringByKey(key) : "";

        /// <summary>What is kept of a text, so that it can be read in the other script, too.</summary>
        public string Key(string field) => row.i18n?.GetValueOrDefault(field) ?? "";

        public string Name => row.Text("name");
        public string Desc => row.Text("desc");
    }

    extension(ConfigManager tables)
    {
        public string GetCfgContext(string id) => tables.GetCfgContextRow(id)?.Text("context") ?? "";
        public List<string> GetBubbleText(string id) => [.. tables.GetCfgBubbleTexts(id).Select(b => b.Text("text"))];

        /// <summary>A name for a player, put together from two halves.</summary>
        public string GetRandomPlayerName() => tables.RandomName("name1", n => n.name1) + tables.RandomName("name2", n => n.name2);
        public string GetRandomHouseName() => tables.RandomName("name2", n => n.name2) + "公寓";

        string RandomName(string half, Func<CfgPlayerName, string> of) => GameManager.random.Pick(tables._cfgPlayerNames.FindAll(n => of(n) != "")).Text(half);
    }

    extension(CfgProp row) { public string Desc => row.Text("descProp"); }

    extension(CfgLodger row)
    {
        public string SimpleDescription => row.Text("sdesc");
        public string Description => row.Text("desc");
        public string Job => row.Text("job");
        public string Pronoun => row.gender == EnumLodger_Sex.Male ? "他" : "她";
        public string LeaseText => row.Text("leaseText");
        public string LeaseHint => row.Text("leaseHint");
        /// <summary>What the lodger does in the four parts of the day.</summary>
        public string[] Schedule => [row.Text("schedule1"), row.Text("schedule2"), row.Text("schedule3"), row.Text("schedule4")];
        public string BirthDay => $"{StaticData.GetMonthName(row.birth[0] - 1)}月{row.birth[1]}日";
    }

    extension(CfgLodgerFamiliar row) { public string Name => row.Text("lfname"); }

    extension(CfgLodgerStory row)
    {
        public string Context => row.Text("context");
        public string PaperTitle => row.Text("paperTitle");
    }

    extension(CfgLodgerDiary row)
    {
        public string Title => row.Text("title");
        public List<string> Lines => [.. new[] { row.Text("line1"), row.Text("line2"), row.Text("line3"), row.Text("line4") }.Where(l => l != "")];
    }

    extension(CfgLodgerWish row)
    {
        public string Words => row.Text("words");
        public string Finish => row.Text("finish");
    }

    extension(CfgChatContent row)
    {
        public string Content => row.Text("content");
        /// <summary>What the player says to get here.</summary>
        public string Select => row.Text("select");
    }

    extension(CfgRelationQAWords row)
    {
        public string Content => row.Text("content");
        public string Selection => row.Text("selection");
    }

    extension(CfgStrategyWords row) { public string Content => row.Text("content"); }
    extension(CfgStateBuff row) { public string Help => row.Text("help"); }

    extension(CfgQuestGroup row) { public string Words => row.Text("wards"); }
    extension(CfgActivity row) { public string CondTxt => row.Text("condTxt"); }

    extension(CfgGuide row)
    {
        public string Title => row.Text("title");
        public string SubName => row.Text("subName");
        public string Content => row.Text("text");
    }

    extension(CfgTutorial row)
    {
        public string Content => row.Text("content");
        public string Select1 => row.Text("select1");
        public string Select2 => row.Text("select2");
    }

    extension(CfgNPC row)
    {
        public string ColDesc => row.Text("colDesc");
        public string ColWords => row.Text("colWords");
    }

    extension(CfgMail row)
    {
        public string Title => row.Text("title");
        public string From => row.Text("from");
        public string Txt => row.Text("txt");
    }

    extension(CfgVisitHost row)
    {
        public string UseDesc => row.Text("useDesc");
        public string SuperDesc => row.Text("superDesc");
    }

    extension(CfgBook row) { public string Title => row.Text("title"); }
}
