using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// What hangs in the wardrobe of a lodger and what he wears. A touch lets him put it on; pieces of the bag are hung up the same way.
/// His special costumes lie on a page of their own.
/// </summary>
public sealed partial class UIWardrobe : Panel<UIWardrobe, string>
{
    const string Boutique = "S910", Coin = "coin";

    ApartmentRoomData _room = null!;
    AgentLodgerData _lodgerData = null!;
    string _selected = "", _suitId = "";
    List<string> _hanging = [];

    static ConfigManager Tables => ConfigManager.Instance;
    static ApartmentData House => GameManager.game.Apartment;

    bool IsSpecial => _typeTabs.Selected == Clothing.Parts.Length;
    string _wardrobeType => IsSpecial ? Clothing.Costume : Clothing.Parts[_typeTabs.Selected].Slot;
    bool IsBusy => _lodgerData.state == AgentData.State.Activity;

    protected override void Begin()
    {
        GameManager.network.GetShopGoodsList(Boutique);
        _typeTabs.Selected = UIManager.InTutorial ? Clothing.Parts.Length - 1 : 0;
        if (House.LodgerGet(What, true) is not { } lodger) return;
        _selected = lodger.clothes.GetValueOrDefault(_wardrobeType, "");
        _scroll.Show(Neighbours, lodger);
        _scroll.GoTo(lodger);
    }

    static List<AgentLodgerData> Neighbours => [.. House.GetAllLiveInLodgers().Where(l => l.Room != null).OrderBy(l => l.templateID)];

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnRoomWardrobeChange, EnumEvent.OnRoomClothesChange, EnumEvent.OnPropChange);
        this.Listen<string>(EnumEvent.OnLodgerClothesChange, OnDressed);
        this.Listen<string>(EnumEvent.OnShopRefresh, OnShopRefresh);
    }

    void OnDressed(string lodger) { if (lodger == _lodgerData.template) OnModelChange(); }
    void OnShopRefresh(string shop) { if (shop == Boutique) OnModelChange(); }

    // ---- what is there ----------------------------------------------------------------------------

    public override void Refresh()
    {
        if (House.LodgerGet(What, true) is not { Room: { } room } lodger) { Gone(); return; }
        (_lodgerData, _room) = (lodger, room);
        _page.Title = $"{lodger.Name}的衣柜";
        // What could be bought is told a moment after the rest.
        bool special = Costumes.Count > 0 || GameManager.game._shop.GetShopGoods(Boutique) == null;
        _typeTabs[Clothing.Parts.Length].Why = special ? null : $"{lodger.Name}没有专属时装";
        if (IsSpecial && !special) _typeTabs.Selected = 0;
        var worn = _lodgerData.clothes;
        _suitId = FindSuit(worn);
        _agent.Show(_lodgerData.LodgerConfig, LodgerLook.MovesIn(What, worn).FirstOrDefault("jichu/zhanzi"));
        _scroll.Show(Neighbours, lodger);
        _hanging = IsSpecial ? Costumes : _room.Hanging(_wardrobeType);
        int places = IsSpecial ? _hanging.Count : Math.Max(_hanging.Count, _room.Places(_wardrobeType));
        _clothes.Reload(places);
        _empty.Active = IsSpecial && !_hanging.Exists(piece => GameManager.game._bag.GetPropAmount(piece) > 0);

        // What is paid with here.
        (_bananas.Active, _fire.Active) = (!IsSpecial, IsSpecial);
        _places.Active = _bag.Active = !IsSpecial;
        _count.Text = $"{_hanging.Count}/{places}";
        var wider = RoomUpgrades.WidenWardrobe(_room, _wardrobeType);
        _unlock.Active = _next.Active = wider != null;
        if (wider?.Cost.FirstOrDefault() is { Key: not null } cost) (_next.Currency, _next.Amount) = (cost.Key, cost.Value);
        var fitting = IsSpecial ? [] : _lodgerData.ClothesFor(_wardrobeType);
        _shelf.Active = fitting.Count > 0;
        _shelf.Show(fitting, []);
        _bagName.Note = fitting.Count > 0 ? "点一下就挂进衣柜" : GameManager.game._switchData.IsTargetSwitchUnlocked(Opens.ClothesBench) ? "没有了，去工坊的服装台做几件吧" : "没有了";

        _dressOff.Active = worn.Values.Any(piece => !IsOwn(piece));
        _suit.Active = _suitId != "";
        if (_suit.Active) _suit.Text = $"换上{Tables.GetCfgTheme(_suitId)?.Name}套装";
        _remove.Active = !IsSpecial && _hanging.Contains(_selected) && !IsOwn(_selected);
        _disable.Active = IsBusy;
        _dressOff.Why = _suit.Why = _remove.Why = IsBusy ? _disable.Text : null;
    }

    void OnFill(UIProp cell, int index)
    {
        var piece = _hanging.ElementAtOrDefault(index) ?? "";
        cell.Show(piece == "" ? new PropData("", 0) : new PropData(piece, 1));
        cell.Amount = "";
        cell.Selected = piece != "" && piece == _selected;
        (cell.Flag, cell.FlagTone) = (piece != "" && IsWorn(piece) ? "穿着" : "", Pal.Leaf);
        cell.Locked = cell.Pale = IsSpecial && GameManager.game._bag.GetPropAmount(piece) == 0;
        if (cell.Children.OfType<Picture>().FirstOrDefault(p => p.Name == Coin) is not { } coin) cell.Add(coin = new Picture { Name = Coin }.Sized(44, 44).Pin(Place.BottomRight, -62, -10));
        coin.Active = cell.Locked;
        if (cell.Locked && Tables.GetCfgShopGoods(GoodsOf(piece)!.goodsId) is { } goods) (coin.Source, cell.Amount) = (Ink.Icon(goods.CurrencyID), Numbers.Of(goods.CurrencyNum));
    }

    /// <summary>What he has brought along is worn where nothing else is.</summary>
    bool IsWorn(string piece) => _lodgerData.clothes.ContainsValue(piece)
        || IsOwn(piece) && !_lodgerData.clothes.ContainsKey(Clothing.Costume) && _lodgerData.clothes.GetValueOrDefault(Tables.GetCfgPropLodgerCloth(piece)!.slot, "") == "";

    static bool IsOwn(string piece) => Tables.GetCfgPropLodgerCloth(piece)?.isDefault == 1;

    /// <summary>Costumes made for him alone that the player has or could buy.</summary>
    List<string> Costumes => [.. Tables.GetCfgPropLodgerClothBelong(_lodgerData.template).Where(c => c.isDefault == 0).Select(c => c.Id)
        .Where(c => GameManager.game._bag.GetPropAmount(c) > 0 || GoodsOf(c) != null)];

    static GoodsData? GoodsOf(string piece) =>
        GameManager.game._shop.GetShopGoods(Boutique)?.Find(g => Tables.GetCfgShopGoods(g.goodsId)?.Rewards.items.Exists(i => i.itemType == piece) == true);

    /// <summary>The suit of which he wears a part while the rest hangs there, too. His own clothes beside it do not count.</summary>
    string FindSuit(OrderedDictionary<string, string> worn)
    {
        var pieces = worn.Values.Where(piece => !IsOwn(piece)).ToList();
        var suits = pieces.Select(piece => Tables.GetCfgPropLodgerCloth(piece)?.theme ?? "").Distinct().ToList();
        if (suits is not [{ Length: > 0 } suit] || Tables.GetCfgTheme(suit)?.itemNum == pieces.Count) return "";
        return Tables.GetCfgPropLodgerClothSuit(suit).TrueForAll(piece => _room.clos.Contains(piece.Id)) ? suit : "";
    }

    protected override void Tick()
    {
        if (_disable.Active != IsBusy) Refresh();
        if (_lodgerData.dead) Close();
    }

    // ---- dressing ---------------------------------------------------------------------------------

    void OnTabClick(int tab)
    {
        _selected = _lodgerData.clothes.GetValueOrDefault(_wardrobeType, "");
        Refresh();
        _clothes.ScrollTo(0);
    }

    void OnClothClick(UIProp cell)
    {
        if (cell.Id == "") return;
        if (cell.Locked) { UIStoreConfirm.Show(GoodsOf(cell.Id)!.goodsId); return; }
        _selected = cell.Id;
        if (!IsBusy && !IsWorn(cell.Id))
        {
            if (IsSpecial) GameManager.network.LodgerSetSuit(_lodgerData.template, cell.Id);
            else PutOn(cell.Id);
        }
        Refresh();
    }

    void PutOn(params IEnumerable<string> pieces)
    {
        var clothes = new OrderedDictionary<string, string>(_lodgerData.clothes);
        clothes.Remove(Clothing.Costume);
        foreach (var piece in pieces) clothes[Tables.GetCfgPropLodgerCloth(piece)!.slot] = piece;
        Wear(clothes);
    }

    void Wear(OrderedDictionary<string, string> clothes)
    {
        if (IsBusy) return;
        AudioManager.PlayCustomAudioEffect("jiadao");
        _lodgerData.ResetClothTicks();
        GameManager.network.LodgerSetClothes(_lodgerData.template, clothes);
    }

    void OnDressOffClick() => Wear([]);
    void OnSuitClick() => PutOn(Tables.GetCfgPropLodgerClothSuit(_suitId).Select(piece => piece.Id));

    void OnRemoveClick()
    {
        if (IsBusy) return;
        GameManager.network.RoomDelClothes(_room.id, _selected, Refresh);
        _selected = "";
    }

    void OnUnlockClick() { if (RoomUpgrades.WidenWardrobe(_room, _wardrobeType) is { } upgrade) UIUnlock.Show(upgrade); }

    /// <summary>False when there is no place for it, or he cannot wear it.</summary>
    bool HangUp(string piece)
    {
        string? refusal = !_lodgerData.CanWear(piece) ? $"{_lodgerData.Name}穿不了这件衣服..." : _room.IsFull(_wardrobeType) ? "衣柜已满" : _room.clos.Contains(piece) ? "衣柜里已经有这件衣服了" : null;
        if (refusal != null) UIManager.ShowHint(refusal);
        else
        {
            AudioManager.PlayCustomAudioEffect("jiadao");
            GameManager.network.RoomAddClothes(piece, _room.id);
        }
        return refusal == null;
    }

    void OnLodgerClick(AgentLodgerData lodger)
    {
        if (lodger.template == What) return;
        (What, _selected) = (lodger.template, "");
        Refresh();
        _clothes.ScrollTo(0);
    }
}
