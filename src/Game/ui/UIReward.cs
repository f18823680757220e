using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameData
{
    /// <summary>Found in a room, and shown with the next reward.</summary>
    public PropData? _roomFurnitureCollect;
}

/// <summary>Shows what the player has just got, the best first. What comes meanwhile waits until he has taken it.</summary>
public sealed class UIReward : Panel<UIReward, UIReward.Haul>
{
    /// <summary>So many of the things on the screen fly into the bag.</summary>
    const int Flying = 8;

    public sealed record Haul(IReadOnlyList<PropData> Props, Action? Taken, string Title, Element? Crown, Prelude? Prelude);

    readonly Queue<Haul> _waiting = [];
    readonly Element _place = new Element().Fill();
    Haul? _haul;

    protected override Element View() => _place;

    protected override void Appear()
    {
        _waiting.Enqueue(What);
        ShowNext();
    }

    void ShowNext()
    {
        while (_haul == null && UINewLeaseInfo.Shown == null && _waiting.TryDequeue(out var haul))
        {
            PropData[] props = [.. Sorted(haul.Props)];
            var game = GameManager.game;
            var extra = game._roomFurnitureCollect;
            // Nobody has to take an empty box.
            if (props.Length == 0 && extra == null) { App.Guard(haul.Taken); continue; }
            (_haul, game._roomFurnitureCollect) = (haul, null);
            _place.Refill(new Reward(haul.Title, [.. props.Select(CellOf)], extra == null ? null : (CellOf(extra), "房间里还捡到一件"), haul.Crown, haul.Prelude));
            if (haul.Prelude == null) AudioManager.PlaySmall("compose");
            base.Appear();
        }
    }

    static Cell CellOf(PropData prop)
    {
        var cell = new UIProp();
        cell.Show(prop);
        cell.Amount = prop.itemNum > 1 ? Numbers.Of(prop.itemNum) : "";
        return cell;
    }

    /// <summary>What can be shown, recipes first, then things for journeys and materials, then as the bag has them, the higher grades before the others.</summary>
    public static IEnumerable<PropData> Sorted(IEnumerable<PropData> props) =>
        props.Select(p => (Prop: p, Row: ConfigManager.Instance.GetCfgProp(p.itemType))).Where(p => p.Row != null)
            .OrderBy(p => p.Prop.recipe ? 0 : (int)p.Row!.type switch { 31 => 1, (int)PropType.ExploreItem => 2, (int)PropType.Material => 3, _ => 4 })
            .ThenBy(p => p.Row!.bagType).ThenByDescending(p => p.Row!.quality).ThenBy(p => p.Row!.Id, StringComparer.Ordinal).Select(p => p.Prop);

    /// <summary>Money flies into its purse, all else into the bag.</summary>
    public override void Close()
    {
        // With the menu rolled up the bag lies in the ball of yarn.
        var entry = UIApartment.Shown?.All<Entry>().FirstOrDefault(e => e.Icon == "signs/bag");
        var bag = entry != null ? InView.MiddleOf(entry) : new(Engine.View.Seen.Right - 92, Engine.View.Seen.Bottom - 96);
        foreach (var cell in _place.First<Reward>()?.Seen.Take(Flying) ?? [])
        {
            if (UIManager.HasPurse(cell.Id)) UIManager.ShowMoneyEffect(true, InView.MiddleOf(cell), currency: cell.Id);
            else UIManager.ShowItemEffectCustom(cell.Picture, InView.MiddleOf(cell), bag, () => entry?.Catch(), burst: 0, side: cell.Width * 0.7f);
        }
        base.Close();
    }

    public override void Hide()
    {
        base.Hide();
        if (_haul is not { } taken) return;
        _haul = null;
        if (taken.Props.Select(p => ConfigManager.Instance.GetCfgPropLodgerCloth(p.itemType)?.lodgerBelong).FirstOrDefault(l => l is not (null or "")) is { } wearer)
            UIManager.ShowHint(GameManager.game.Apartment.GetLodgerRoom(wearer) != null ? "时装已放入专属衣柜，请到住客房间查看" : $"{ConfigManager.Instance.GetCfgLodger(wearer)?.Name}搬来以后，就能穿上这件时装");
        App.Guard(taken.Taken);
        ShowNext();
    }
}
