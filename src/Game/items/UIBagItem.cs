using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>One item from near, told by its id: what it is, and how many the player has.</summary>
public sealed class UIBagItem : Panel<UIBagItem, string>
{
    readonly UIProp _prop = new();
    readonly Paragraph _desc = new() { Align = Place.Top };
    readonly Note _source = new() { Wrap = true, Align = Place.Top };
    Window _window = null!;
    Button _way = null!;
    CfgShop? _shop;
    bool _pedlar;
    /// <summary>The jump to where it can be put up; 0 for all that can't.</summary>
    int _stands;

    protected override Element View() => _window = new Window("", 820) { _prop.Sized(280, 280).Centred(), new Space(8), _desc, _source, (_way = new Button("", GoThere)).Sized(0, 100).Centred() };

    public override void Refresh()
    {
        _prop.Show(What);
        // There is room for the whole number.
        if (UIProp.Owned(What) is > 0 and var owned) _prop.Amount = $"{owned:N0}";
        (_window.Title, _desc.Text) = _prop.Tip is var (name, text) ? (name, text) : ("", "");
        _source.Text = string.Join('\n', new[] { ItemSources.GoesTo(What), ItemSources.Of(What) }.Where(line => line != ""));
        _pedlar = ItemSources.IsWithPedlar(What);
        var place = _pedlar ? null : ItemSources.OnTheWay(What);
        bool fetches = place?.material.Contains(What) == true;
        _shop = _pedlar || fetches && GameManager.selfGame._exploreData.Awaited == null ? null : ItemSources.FoundShop(What);
        _stands = GameManager.SelfSave && !UIManager.InTutorial && UIProp.Owned(What) > 0 ? ItemSources.WayToStand(What) : 0;
        (_way.Active, _way.Text) = (_stands > 0 || _pedlar || place != null || _shop != null, _stands > 0 ? "去摆放" : $"去{(_pedlar ? ConfigManager.Instance.GetCfgShop(UINPCStore.Groceries) : _shop)?.Name ?? place?.Name}");
        if (place != null && !fetches && _shop == null) _source.Text += $"\n路还没通到那里，先走完{place.Name}";
        // The window says it all.
        _prop.Tip = null;
    }

    void GoThere()
    {
        Close();
        if (_stands > 0) StaticData.DoJump(_stands, What);
        else if (_pedlar) UINPCStore.Show();
        else if (_shop != null) UIExploreStore.Seek(What, _shop.shopId);
        else if (ItemSources.OnTheWay(What) is { } place) UIExploreMapAreaDetail.Show(place.id);
    }
}
