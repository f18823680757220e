using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The station where parcels wait that nobody took. From afar one sees whether any are there.</summary>
public sealed class AreaExpress() : AreaScene(EnumArea.Express)
{
    static readonly string[] idle = ["今天没有包裹。空柜子也擦过了，里面住着回声。", "我跑得不慢，是路太长了。", "门牌写反了也没关系，我倒着走过来。"];

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnRedChange, Refresh);
    }

    public void OnPostmanClick() => UIAgentBubblePool.ShowBubble(this["postman"]!, new(0, 2.9f),
        GameManager.selfGame._expressData.ExsitsPackage ? "柜子里有东西在等人。它们不敲门，只是等。" : GameManager.random.Pick(idle), 3);

    public override void Refresh()
    {
        base.Refresh();
        this["lockers"]!.State = GameManager.selfGame._expressData.ExsitsPackage ? "parcel" : "empty";
    }
}
