/*
 * Holds the tables for drawing and sounding lodgers and clerks, and the look-ups that turn a
 * lodger or clerk and a wanted state into a row or a path. The lists are filled from files first;
 * PrepareFigures then builds dictionaries over the poses and clothes, which their look-ups read.
 * Clerk poses and emotions are searched in their lists on each call.
 */
namespace Lamplight.Rules;

/// <summary>
/// A row that gives no Emotion reads as Normal, the zero value, so the order of the names matters.
/// </summary>
public enum AgentEmotion { Normal, Happy, Sad, Doubt, Awful, Smile }

/// <summary>A pose of a lodger: an animation and the parts of the figure that it shows.</summary>
public sealed class CfgSkelResourceLodg : ConfigData
{
    public int ID;
    public string Type = "", Lodg = "", Anim = "", EffectID = "";
    public string[] Pieces = [];
}

/// <summary>A pose of a clerk. <see cref="Type"/> is how lively he is; 0 fits always.</summary>
public sealed class CfgSkelResourceClerk : ConfigData
{
    public int Type;
    public string State = "", Anim = "";
    public string[] Pieces = [];
}

/// <summary>The part that dresses a lodger in a piece of clothing.</summary>
public sealed class CfgSkelResourceLodgCloth : ConfigData { public string clothId = "", Lodg = "", clothPath = ""; }

public sealed class CfgSkelResourceLodgEmotion : ConfigData
{
    public string Lodg = "", Skin = "";
    public AgentEmotion Emotion;
}

public sealed class CfgAnimation : ConfigData
{
    public int ID;
    public string Path = "";
}

public sealed class CfgSound : ConfigData
{
    public string id = "", path = "";
    /// <summary>1 is an effect, 2 music.</summary>
    public int type;
}

partial class ConfigManager
{
    [Table("skel/SkelResource")] public List<CfgSkelResourceLodg> _cfgSkelResources = [];
    [Table("skel/SkelResourceClerk")] public List<CfgSkelResourceClerk> _cfgSkelResourceClerk = [];
    [Table("skel/SkelResourceClothes")] public List<CfgSkelResourceLodgCloth> _cfgSkelResourcesLodgClothes = [];
    /// <summary>
    /// GetCfgScheduleAnimationPath falls back to the first row, so the order of rows matters here.
    /// </summary>
    [Table("skel/SkelAnimation")] public List<CfgAnimation> _cfgSkelAnimations = [];
    [Table("skel/SkelLodgerEmotion")] public List<CfgSkelResourceLodgEmotion> _cfgSkelResourcesLodgEmotion = [];
    [Table("client/cfgSound")] public List<CfgSound> _cfgSound = [];

    /// <summary>
    /// Three indexes over the same rows, keyed by lodger plus Anim, EffectID or Type; until
    /// PrepareFigures has run they are empty and the look-ups give null.
    /// </summary>
    Dictionary<(string lodger, string key), CfgSkelResourceLodg> poses = [], posesById = [], posesByType = [];
    Dictionary<(string lodger, string cloth), CfgSkelResourceLodgCloth> dresses = [];

    public CfgSkelResourceLodg? GetCfgSkelResource(string lodger, string animation) => poses.GetValueOrDefault((lodger, animation));
    public CfgSkelResourceLodg? GetCfgSkelResourceByID(string lodger, string effectId) => posesById.GetValueOrDefault((lodger, effectId));
    public CfgSkelResourceLodg? GetCfgSkelResourceByType(string lodger, string type) => posesByType.GetValueOrDefault((lodger, type));
    /// <summary>
    /// An unknown pair gives an empty path instead of null.
    /// </summary>
    public string GetCfgSkelClothResource(string lodger, string cloth) => dresses.GetValueOrDefault((lodger, cloth))?.clothPath ?? "";
    /// <summary>
    /// The first match in table order wins: asked for type 2, a row of Type 0 that stands before
    /// one of Type 2 with the same State is returned.
    /// </summary>
    public CfgSkelResourceClerk? GetCfgSkelResourceClerk(int type, string state) => _cfgSkelResourceClerk.Find(r => (r.Type == type || r.Type == 0) && r.State == state);
    public CfgSkelResourceLodgEmotion? GetCfgSkelLodgEmotion(string lodger, AgentEmotion emotion) =>
        _cfgSkelResourcesLodgEmotion.Find(e => e.Emotion == emotion && e.Lodg == lodger);

    void PrepareFigures()
    {
        poses = First(_cfgSkelResources, r => (r.Lodg, r.Anim));
        posesById = First(_cfgSkelResources, r => (r.Lodg, r.EffectID));
        // Where a lodger has several poses of one Type, only the first in the table can be found
        // by it.
        posesByType = First(_cfgSkelResources, r => (r.Lodg, r.Type));
        dresses = First(_cfgSkelResourcesLodgClothes, r => (r.Lodg, r.clothId));
    }
}
