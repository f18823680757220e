namespace Lamplight.Rules;

/// <summary>A piece of a story that the player collects.</summary>
public sealed class CfgCollection : ConfigData
{
    /// <summary>The kind of letters and fragments of the world; 2 tells of a lodger.</summary>
    public const int Letters = 97;

    public string id = "", text = "", res = "";
    public int type;
    /// <summary>An aside and a dialogue that are played with it.</summary>
    public string pb = "", dialog = "";
}

/// <summary>A page of a piece's text; all pages of it share the id.</summary>
public sealed class CfgCollectionTxt : ConfigData { public string id = ""; }

partial class ConfigManager
{
    [Table("client/cfgCollection")] public List<CfgCollection> _cfgCollections = [];
    [Table("client/cfgCollectionTxt")] public List<CfgCollectionTxt> _cfgCollectionTxts = [];

    public CfgCollection? GetCfgCollection(string id) => _cfgCollections.Find(c => c.id == id);
    public List<CfgCollection> GetCfgCollectionsByType(int type) => _cfgCollections.FindAll(c => c.type == type);
    /// <summary>What can be found of a lodger, in the order of the album.</summary>
    public List<CfgLodgerStoryProperty> GetCfgCollectionsByLodger(string lodger) =>
        [.. _cfgLodgerStoryProperties.Where(p => p.lodger == lodger && p.IsCollection).OrderBy(p => p.index)];
    public List<CfgCollectionTxt> GetCfgCollectionTxt(string id) => _cfgCollectionTxts.FindAll(t => t.id == id);
}
