using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

static class PlayerFaces
{
    const string First = "HP001";

    const string Lodger = "figures/";

    /// <summary>A portrait: a picture, or one of the lodgers. Clerks who sit down with the player have their own face.</summary>
    public static Element Of(string avatar)
    {
        var tables = ConfigManager.Instance;
        if (tables.GetCfgUserAvatar(avatar) == null && Portrait.Of(AgentType.Clerk, avatar) is { } clerk) return new Face(clerk.Figure, clerk.Skins);
        var source = (tables.GetCfgUserAvatar(avatar) ?? tables.GetCfgUserAvatar(First))?.rsrc ?? "";
        return source.StartsWith(Lodger, StringComparison.Ordinal) && tables.GetCfgLodger(source[Lodger.Length..]) is { } lodger
            ? new Face("lodger", LodgerLook.SkinsOf(lodger))
            : new Picture(source);
    }

    /// <summary>The portrait and frame that a player has chosen.</summary>
    public static void Show(this Avatar face, string avatar, string frame)
    {
        face.Face = Of(avatar);
        face.Frame = Frame(frame);
    }

    public static string Frame(string id) => ConfigManager.Instance.GetCfgUserAvatarBg(id)?.rsrc ?? "";

    /// <summary>The player's own, as it is now.</summary>
    public static void ShowSelf(this Avatar face) => face.Show(GameManager.selfGame._avatar, GameManager.selfGame._avatarBg);
}
