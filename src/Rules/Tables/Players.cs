namespace Lamplight.Rules;

/// <summary>Two halves of names for players who have none yet.</summary>
public sealed class CfgPlayerName : ConfigData { public string id = "", name1 = "", name2 = ""; }

/// <summary>A portrait, or the frame around one.</summary>
public sealed class CfgUserAvatar : ConfigData
{
    public string id = "", rsrc = "";
    /// <summary>0 is not on offer.</summary>
    public int isOpen;
    /// <summary>The task that earns it.</summary>
    public string achvId = "";
}

/// <summary>Something hidden that brings a gift: a phrase to type, or a thing to do some times.</summary>
public sealed class CfgRedeem : ConfigData
{
    /// <summary>For whoever has read many stories, which the server counts by itself.</summary>
    public const string Reader = "RW000006";

    public string id = "", content = "", rewardId = "";
    public int count, maxNum;
}

partial class ConfigManager
{
    [Table("client/cfgPlayerName")] public List<CfgPlayerName> _cfgPlayerNames = [];
    [Table("client/cfgUserAvatar")] public List<CfgUserAvatar> _cfgUserAvatars = [];
    [Table("client/cfgUserAvatarBg")] public List<CfgUserAvatar> _cfgUserAvatarBgs = [];
    [Table("client/cfgRedeem")] public List<CfgRedeem> _cfgRedeems = [];

    public CfgUserAvatar? GetCfgUserAvatar(string id) => _cfgUserAvatars.Find(a => a.id == id);
    public CfgUserAvatar? GetCfgUserAvatarBg(string id) => _cfgUserAvatarBgs.Find(a => a.id == id);
    public CfgRedeem? GetCfgRedeem(string id) => _cfgRedeems.Find(r => r.id == id);
    /// <summary>By the word that the player has to write. Hidden things have none.</summary>
    public CfgRedeem? GetCfgRedeemByText(string text) => text == "" ? null : _cfgRedeems.Find(r => r.content == text);
}
