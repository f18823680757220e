using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameRenderManager
{
    /// <summary>Lodgers and clerks spend their time in the hall.</summary>
    void LetPeopleIn(AreaScene scene)
    {
        if (GameManager.map.GetMap(scene.Area) is not { } map) return;
        var house = GameManager.game.Apartment;
        var reach = (range.From - 4, range.To + 4);
        var lodgers = scene is AreaRoom inside ? house.GetAllLiveInLodgers().Where(l => l.templateID == inside.Room.Lodger) : scene.Area == EnumArea.Hall ? house.GetAllLiveInLodgers() : [];
        foreach (var lodger in lodgers)
            scene.Add(new Stroller(new Figure("lodger", [lodger.template, .. lodger.clothes.Values]), map, reach, 1.6f, "jichu/xingzou",
                "jichu/zhanzi", "jichu/zhanzi", "jichu/liaotian", "jichu/kanshu", "jichu/kaixin", "jichu/zhaohu"));
        if (scene.Area != EnumArea.Hall) return;
        foreach (var clerk in house._clerks.Values)
            scene.Add(new Stroller(new Figure("clerk", clerk.template), map, reach, 1.2f, "zhengchang/xingzou", "zhengchang/zhanzi", "zhengchang/zuo", "gongzuo/dasao")
            {
                new TapArea { Size = new(1.4f, 1.5f), Centre = new(0, 0.75f), Tapped = () => ClerkWindow.Show(clerk) },
            });
    }
}
