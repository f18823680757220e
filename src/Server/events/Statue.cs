using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>The statue on its hill: embers and dreams let it rise, it thanks with a gift, and some levels open a shop.</summary>
public sealed class Statue : Topic
{
    const string Embers = "M15";

    sealed class Stand { public int level; }

    Stand Mine => State<Stand>("statue");
    List<CfgGodStatue> Levels => Server.Tables._cfgGodStatue;
    CfgGodStatue Present => Levels[Math.Min(Mine.level, Levels.Count - 1)];
    int Gathered => Math.Min(Get<Purse>()[Embers], Present.need);

    int told = -1;

    protected internal override void Tick() { if (told >= 0 && told != Gathered) Tell(); }

    [Login(LoginStage.Rest)]
    void Tell()
    {
        told = Gathered;
        Send("STATUE_YANG", new StatueData { sid = Present.id, cur = told, max = Present.need });
    }

    [Request("STATUE_YANG_GET_REWARD")]
    void Rise()
    {
        Demand(Get<Switches>().IsOpen(Opens.Statue) && Mine.level + 1 < Levels.Count, "it rises no more, or nobody can go there yet");
        Get<Purse>().Pay(Embers, Present.need);
        Get<Purse>().Pay(Present.costItemMap);
        Mine.level++;
        Tell();
        Get<Gifts>().Give(Present.reward, RewardReason.STATUE_STEP);
    }

    /// <summary>Its shops open with its levels.</summary>
    internal bool Sells(string shop) => Levels.FindIndex(l => l.shopId == shop) is var level && (level < 0 || Mine.level >= level);
}
