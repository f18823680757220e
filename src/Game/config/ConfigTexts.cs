using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The texts of the tables' rows in the player's language.</summary>
public static class ConfigTexts
{
    extension(ConfigData row)
    {
        /// <summary>Empty when the row has no text of that name.</summary>
        public string Text(string field) =>
            row.i18n?.GetValueOrDefault(field) is { } key ? App.Current.Single<LocalizationManager>().GetStringByKey(key) : "";

        public string Name => row.Text("name");
        public string Desc => row.Text("desc");
    }

    extension(CfgProp row) { public string Desc => row.Text("descProp"); }
}
