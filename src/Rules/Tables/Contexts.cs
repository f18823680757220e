namespace Lamplight.Rules;

/// <summary>A line that is said or shown somewhere.</summary>
public sealed class CfgContext : ConfigData { public string id = ""; }

/// <summary>Pictures and a text that explain something.</summary>
public sealed class CfgHelpText : ConfigData
{
    public string id = "", title = "";
    public List<string> image = [];
    /// <summary>The panels with a question mark that leads to it.</summary>
    public List<string> panels = [];
}

public sealed class CfgTip : ConfigData { public string id = ""; }

/// <summary>News of a version; the last row is the present one.</summary>
public sealed class CfgUpdateText { public string id = "", content = ""; }

partial class ConfigManager
{
    [Table("client/cfgContext")] public List<CfgContext> _cfgContexts = [];
    [Table("client/cfgHelpText")] public List<CfgHelpText> _cfgHelpTexts = [];
    [Table("client/cfgTips")] public List<CfgTip> _cfgTips = [];
    [Table("update/cfgUpdateText")] public List<CfgUpdateText> _cfgUpdateText = [];

    Dictionary<string, CfgContext> contexts = [];

    public CfgContext? GetCfgContextRow(string id) => contexts.GetValueOrDefault(id);
    public CfgHelpText? GetCfgHelpText(string id) => _cfgHelpTexts.Find(h => h.id == id);

    void PrepareContexts() => contexts = First(_cfgContexts, c => c.id);
}
