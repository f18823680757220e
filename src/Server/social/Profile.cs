using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>How the player shows himself.</summary>
public sealed class Profile : Topic
{
    public sealed class Card
    {
        /// <summary>Name of the house and of the player, picture, its frame, greeting, fairy, guide.</summary>
        public string nm = "", me = "", ava = "", avf = "", we = "", elf = "", host = "";
        public int bd, bm;
    }

    internal Card Mine => State<Card>("info");

    /// <summary>Whoever was born on 29 February celebrates a day earlier in most years.</summary>
    internal bool IsBirthday(DateTimeOffset day) => Mine is { bm: var month, bd: var born } && month == day.Month && Math.Min(born, DateTime.DaysInMonth(day.Year, day.Month)) == day.Day;

    [Login(LoginStage.Rest), Request("INFO_GET_SELF_DETAIL")]
    void SendMine()
    {
        var my = Mine;
        Send("INFO_SELF_DETAIL", new INFO_SELF_DETAIL_Data { ava = my.ava, avf = my.avf, bd = my.bd, bm = my.bm, nm = my.nm, me = my.me, vt = my.host, elf = my.elf });
    }

    [Request("INFO_SET_NAME")]
    void Rename(INFO_NAME_Data d)
    {
        string house = d.nm.Trim(), own = d.me.Trim();
        Demand(house != "" || own != "", "no name at all");
        foreach (var name in new[] { house, own }.Where(n => n != ""))
        {
            Demand(name.Length <= StaticData.LongestName, "no name for a player");
            Server.Words.Demand(name);
        }
        if (d.elf != "")
        {
            Demand(house != "" && Mine.nm == "" && Server.Tables._cfgVisitFairy.Take(StaticData.FirstFairies).Any(f => f.id == d.elf), "no fairy for a new house");
            Get<Switches>().Unlock((Opens.Fairy, d.elf));
            Mine.elf = d.elf;
        }
        if (house != "") Mine.nm = house;
        if (own != "") Mine.me = own;
        Send("INFO_NAME", new INFO_NAME_Data { nm = Mine.nm, me = Mine.me, elf = Mine.elf });
    }

    [Request("INFO_SET_BIRTH")]
    void SetBirth(INFO_BIRTH_Data d)
    {
        // A leap year, so that nobody is left out.
        Demand(d.bm is >= 1 and <= 12 && d.bd >= 1 && d.bd <= DateTime.DaysInMonth(2000, d.bm), "no such day");
        (Mine.bm, Mine.bd) = (d.bm, d.bd);
        Send("INFO_BIRTH", d);
    }

    [Request("INFO_SET_VISIT_TYPE")]
    void SetTraveller(INFO_VISIT_TYPE_Data d)
    {
        Demand(Get<Switches>().IsOpen(Opens.Traveller, d.vt), "not the player's traveller");
        Mine.host = d.vt;
        Send("INFO_VISIT_TYPE", d);
    }

    [Request("INFO_SET_ELF")]
    void SetFairy(INFO_ELF_Data d)
    {
        Demand(Get<Switches>().IsOpen(Opens.Fairy, d.elf), "not the player's fairy");
        Mine.elf = d.elf;
        Send("INFO_ELF", d);
    }

    [Request("INFO_SET_AVATAR")]
    void SetAvatar(INFO_AVATAR_Data d)
    {
        Demand(Server.Tables.GetCfgUserAvatar(d.ava) != null && Get<Switches>().IsOpen(Opens.Avatar, d.ava), "not the player's portrait");
        Mine.ava = d.ava;
        Send("INFO_AVATAR", d);
    }

    [Request("INFO_SET_AVATAR_FRAME")]
    void SetFrame(INFO_AVATAR_FRAME_Data d)
    {
        Demand(d.avf == "" || Server.Tables.GetCfgUserAvatarBg(d.avf) != null && Get<Switches>().IsOpen(Opens.AvatarFrame, d.avf), "not the player's frame");
        Mine.avf = d.avf;
        Send("INFO_AVATAR_FRAME", d);
    }
}
