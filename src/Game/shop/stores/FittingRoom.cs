using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody puts on what is for sale. All others whom it fits wait in line.</summary>
sealed class FittingRoom : Element
{
    readonly LodgerPicture _agent;
    readonly Tag _noLodger = new("还没住进来", Pal.Dusk);
    string _curLdg = "";

    public FittingRoom(string room)
    {
        Add((_agent = new LodgerPicture(36, stage: true) { Room = room }).Fill());
        Add(_noLodger.Pin(Place.TopLeft, 24, 24).Hidden());
    }

    public Row Line { get; } = new(12, wrap: true);

    public void Show(CfgShopGoods goods)
    {
        var tables = ConfigManager.Instance;
        var house = GameManager.game.Apartment;
        var pieces = goods.Rewards.items.Select(i => tables.GetCfgPropLodgerCloth(i.itemType)).OfType<CfgPropLodgerCloth>().ToList();
        if (pieces.Count == 0) return;
        List<string> fits = pieces[0].lodgerBelong != "" ? [pieces[0].lodgerBelong] : pieces[0].availableLodgers;
        // Who lives here comes first.
        var wearers = fits.Select(tables.GetCfgLodger).OfType<CfgLodger>().OrderByDescending(LivesHere).ToList();
        var wearer = wearers.Find(l => l.id == _curLdg) ?? wearers[0];
        // A costume made for somebody else does not change who tries on the next suit.
        if (fits.Count > 1) _curLdg = wearer.id;
        _agent.Show(wearer, pieces.ToDictionary(p => p.slot, p => p.Id));
        _noLodger.Active = !LivesHere(wearer);
        Line.Active = wearers.Count > 1;
        Line.Refill(wearers.Select(l =>
        {
            var face = new Avatar(new Face("lodger", LodgerLook.SkinsOf(l)), LodgerPicture.ToneOf(l))
            {
                Name = l.id,
                Alpha = LivesHere(l) ? 1 : 0.5f,
                Selected = l == wearer,
                Tapped = () => { _curLdg = l.id; Show(goods); },
            }.Sized(88, 88);
            if (!LivesHere(l)) face.Add(new Picture("signs/lock").Pin(Place.BottomRight).Sized(36, 36));
            return face;
        }));

        bool LivesHere(CfgLodger lodger) => house.LodgerGet(lodger.id, true) != null;
    }
}
