using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the kitchen has ready, on its counter in the hall, and beside it what lodgers have paid for their meals.</summary>
public sealed class FoodCounter : Node
{
    const float Left = 41.05f, Step = 0.97f, Top = -0.87f, Size = 0.5f;

    readonly Sprite[] dishes = [.. Enumerable.Range(0, 5).Select(i => new Sprite { Scale = new(Size), Depth = -2.5f }.At(Left + i * Step, Top))];
    readonly Fixture pile;
    /// <summary>The dishes can be handed out while somebody stands in line for them.</summary>
    readonly TapArea serve = new TapArea { Size = new(5, 0.9f), ComesFirst = true, Tapped = () => UICookSend.Show() }.At(Left + 2 * Step, Top + 0.35f);

    public FoodCounter(Fixture pile)
    {
        this.pile = pile;
        foreach (var dish in dishes) Add(dish);
        serve.Depth = -2.6f;
        Add(serve);
    }

    protected override void Tick() => serve.Active = GameManager.SelfSave && Game.Apartment.FoodWaitingLodgers.Count > 0;

    static GameData Game => GameManager.game;

    protected override void OnActivated()
    {
        this.Listen(EnumEvent.OnPropChange, RefreshFood);
        this.Listen(EnumEvent.OnCookBananaChange, ShowCookBanana);
        RefreshFood();
        ShowCookBanana();
    }

    /// <summary>Of each kind one, the most plentiful first.</summary>
    void RefreshFood()
    {
        var ready = Game._bag.GetTypeProps(PropType.LodgerSnack).Where(p => p.itemNum > 0).OrderByDescending(p => p.itemNum).ToList();
        for (int i = 0; i < dishes.Length; i++)
        {
            dishes[i].Active = i < ready.Count;
            if (dishes[i].Active) dishes[i].Picture = ConfigManager.Instance.GetCfgProp(ready[i].itemType)!.iconRes;
        }
    }

    void ShowCookBanana() => pile.State = PileOf(Game._cookMoney);

    const int LargePile = 2000;
    internal static string PileOf(int bananas) => !GameManager.SelfSave ? "none" : bananas switch { < 1 => "none", < LargePile => "small", _ => "large" };

    public void PickUp() => PickUp(pile, Game._cookMoney, EAT_DROP_Data.Snacks);

    internal static void PickUp(Fixture pile, int bananas, string kind)
    {
        if (bananas < 1) return;
        AudioManager.PlayAudioEffect(AudioNameEnum.CollectMoney);
        GameManager.network.EatDropPick(kind, () => UIManager.ShowCollected(Coins.Bananas, pile.Position + System.Numerics.Vector2.UnitY, bananas));
    }
}

public sealed class EAT_DROP_Handler : NetworkHandler<EAT_DROP_Data>
{
    protected override void Handle(EAT_DROP_Data d)
    {
        if (d.eat.TryGetValue(EAT_DROP_Data.Snacks, out int bananas)) GameManager.selfGame._cookMoney = bananas;
        if (d.eat.TryGetValue(EAT_DROP_Data.Guests, out int left)) GameManager.selfGame._serveMoney = left;
        EventController.Invoke(EnumEvent.OnCookBananaChange);
    }
}

partial class GameData
{
    /// <summary>Bananas that lie at the kitchen's counter, and on a table of the canteen.</summary>
    public int _cookMoney, _serveMoney;
}
