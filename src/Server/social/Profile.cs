using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>How the player shows himself.</summary>
public sealed class Profile : Topic
{
    public sealed class Card
    {
        /// <summary>Name, picture, its frame, greeting, fairy, guide.</summary>
        public string nm = "", ava = "", avf = "", we = "", elf = "", host = "";
        public int bd, bm;
    }

    Card Mine => State<Card>("info");

    [Login(LoginStage.Rest), Request("INFO_GET_SELF_DETAIL")]
    void SendMine()
    {
        var my = Mine;
        Send("INFO_SELF_DETAIL", new INFO_SELF_DETAIL_Data { ava = my.ava, avf = my.avf, bd = my.bd, bm = my.bm, nm = my.nm, vt = my.host, elf = my.elf });
    }

    [Request("INFO_SET_NAME")]
    void Rename(INFO_NAME_Data d)
    {
        var name = d.nm.Trim();
        Demand(name.Length is > 0 and <= StaticData.LongestName && !name.Any(char.IsControl), "no name for a player");
        Mine.nm = name;
        Send("INFO_NAME", new INFO_NAME_Data { nm = name });
    }
}
