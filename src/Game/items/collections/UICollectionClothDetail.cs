using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A suit of clothes with what hangs on every part of the body.</summary>
public sealed class UICollectionClothDetail : Panel<UICollectionClothDetail, string>
{
    readonly Picture _image = new Picture().Sized(320, 320);
    readonly Paragraph _desc = new() { Align = Place.Top };
    readonly Row _cloth = new(8);
    Window _window = null!;

    protected override Element View() => _window = new Window("") { _image.Centred(), _desc, _cloth.Centred() };

    public override void Refresh()
    {
        var suit = ConfigManager.Instance.GetCfgTheme(What)!;
        (_window.Title, _image.Source, _desc.Text) = (suit.Name, suit.res, suit.desc);
        _cloth.Refill();
        foreach (var piece in ConfigManager.Instance.GetCfgPropLodgerClothSuit(suit.id).DistinctBy(c => c.slot))
        {
            var cell = new CollectedCell();
            cell.Tell(piece.Id, Collected.HasCloth(piece.Id));
            _cloth.Add(cell);
        }
    }
}
