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
}
