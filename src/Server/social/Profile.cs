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
    void SendMine() => Send("INFO_SELF_DETAIL", new INFO_SELF_DETAIL_Data
    {
        ava = Mine.ava, avf = Mine.avf, bd = Mine.bd, bm = Mine.bm, nm = Mine.nm, vt = Mine.host, elf = Mine.elf,
    });
}
