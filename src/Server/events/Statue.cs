using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The statue on its hill: embers and dreams let it rise, it thanks with a gift, and some levels open a shop.</summary>
public sealed class Statue : Topic
{
    const string Embers = Coins.Embers;

    /// <summary>What it has got since it last rose lies in its fire.</summary>
    sealed class Stand { public int level, given; }

    Stand Mine => State<Stand>("statue");
    List<CfgGodStatue> Levels => Server.Tables._cfgGodStatue;
    CfgGodStatue Present => Levels[Math.Min(Mine.level, Levels.Count - 1)];
    bool IsHighest => Mine.level + 1 >= Levels.Count;
    bool Rises => Get<Switches>().IsOpen(Opens.Statue) && !IsHighest;

    /// <summary>On its highest level it lacks nothing any more.</summary>
    [Login(LoginStage.Rest)]
    void Tell() => Send("STATUE_YANG", new StatueData { sid = Present.id, cur = IsHighest ? Present.need : Mine.given, max = Present.need });

    /// <summary>Never more than the fire still takes.</summary>
    [Request("STATUE_YANG_ADD_POWER")]
    void Feed(STATUE_YANG_ADD_POWER_Data d)
    {
        int add = Math.Min(d.add, Present.need - Mine.given);
        Demand(Rises && add > 0, "it takes no embers now");
        Get<Purse>().Pay(Embers, add);
        Mine.given += add;
        Tell();
    }

    [Request("STATUE_YANG_GET_REWARD")]
    void Rise()
    {
        Demand(Rises && Mine.given >= Present.need, "its fire is too small, it rises no more, or nobody can go there yet");
        Get<Purse>().Pay(Present.costItemMap);
        (Mine.level, Mine.given) = (Mine.level + 1, 0);
        Tell();
        Get<Gifts>().Give(Present.reward, RewardReason.STATUE_STEP);
    }

    /// <summary>Its shops open with its levels.</summary>
    internal bool Sells(string shop) => Levels.FindIndex(l => l.shopId == shop) is var level && (level < 0 || Mine.level >= level);
}
