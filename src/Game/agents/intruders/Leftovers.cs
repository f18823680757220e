using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What beaten intruders have left in a place, until the player picks it up.</summary>
public sealed class Leftovers(EnumArea area) : Node
{
    const float Lowest = -5.5f, InFront = 8;

    readonly Dictionary<string, Drop> lying = [];
    bool began;

    protected override void Tick()
    {
        if (!GameManager.SelfSave) return;
        var drops = GameManager.game.Apartment._npcDrops;
        foreach (var (gid, drop) in lying)
        {
            if (drops.Exists(d => d.gid == gid)) continue;
            lying.Remove(gid);
            drop.Leave();
        }
        foreach (var told in drops)
            if (!lying.ContainsKey(told.gid) && AreaOf(told) == area) Lay(told);
        began = true;
    }

    static EnumArea AreaOf(NPCDropData drop) => int.TryParse(drop.xyz.Split('_')[0], out int number) ? (EnumArea)number : EnumArea.Hall;

    void Lay(NPCDropData told)
    {
        if (ConfigManager.Instance.GetAreaMapData(area) is not { } map || ConfigManager.Instance.GetCfgNegativeNPC(told.cid) is not { } row) return;
        var drops = GameManager.game.Apartment._npcDrops;
        var at = told.xyz.Split('_') is [_, var r, var c] && int.TryParse(r, out int line) && int.TryParse(c, out int column) ? new Square(line, column) : default;
        var foot = GameMap.GetMapPosition(map, at);
        // Neither behind the bars of the screen nor behind a desk.
        var drop = lying[told.gid] = new Drop(told.cid, row.res) { Position = new(foot.X, Math.Max(foot.Y, Lowest)), Depth = foot.Y - InFront };
        drop.Picked = () =>
        {
            AudioManager.PlayAudioEffect(AudioNameEnum.Compose);
            // Refused, it still lies there.
            GameManager.network.NpcDropPick(told.gid, ended: () => { if (drops.Contains(told)) drop.Return(); });
        };
        Add(drop);
        if (began) drop.Fall(drop.Position.X < 0 ? 1 : -1);
    }
}
