using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The best clerks who can be in the cans, by name.</summary>
sealed class CanStars : Plate
{
    const int Best = 5;
    const float Apart = 256;

    public CanStars(string pool) : base(() => UIStoreCanInfo.Show())
    {
        Body = Body.Flat;
        Add(new Label("罐里的绝品毛球", Ink.Body, true) { Align = Place.Left }.Box(36, 0, 260, 92));
        float x = 312;
        foreach (var prize in ConfigManager.Instance._cfgDraw.Where(d => d.pool == pool && d.lv == Best && d.clerk != ""))
        {
            Add(new UIAgentInfo().Show(AgentType.Clerk, prize.clerk).Box(x, -14, 112, 112));
            Add(new Label(ConfigManager.Instance.GetCfgClerk(prize.clerk)!.Name, Ink.Body, true) { Align = Place.Left }.Box(x + 120, 0, 130, 92));
            x += Apart;
        }
    }
}
