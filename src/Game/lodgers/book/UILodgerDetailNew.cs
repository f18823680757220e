using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>The first neighbour has his key: his card.</summary>
public sealed class UILodgerDetailNew : Panel<UILodgerDetailNew, string>
{
    readonly NewLodgerCard _card = new() { OnGreet = id => { if (!UIManager.InTutorial) GameManager.selfGame.Apartment.LodgerGet(id)?.Locate(); } };

    protected override Element View() => _card;
    public override void Refresh() => _card.Show(What);
}
