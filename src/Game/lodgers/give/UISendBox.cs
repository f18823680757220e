using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Gives one lodger something out of the bag: it is carried from the paper to him, and he answers. What he gets and says stands in
/// UISendBox.Answers.cs.
/// </summary>
public sealed partial class UISendBox : Panel<UISendBox, UISendBox.Errand>
{
    public enum GiftCatergry { Food, Gift, Drug }

    /// <param name="Clothes">The kind of clothes to begin with; null where it is about other things.</param>
    public readonly record struct Errand(string Lodger, string? Clothes = null, GiftCatergry? Kind = null);

    static readonly string[] clothTypes = [Clothing.All, Clothing.Suits, .. Clothing.Parts.Select(p => p.Slot)];
    static readonly PropType[] kinds = [PropType.LodgerSnack, PropType.Gift, PropType.Drug];

    string _clothType = Clothing.All;
    GiftCatergry _selectGiftType;
    List<PropData> _data = [];

    AgentLodgerData? Lodger => GameManager.game.Apartment.LodgerGet(What.Lodger, true);
    /// <summary>His figure, from which comes what he gives for a meal.</summary>
    public AgentRender? _agent => Lodger is { } lodger ? People.Find(lodger) : null;

    bool IsCloth => What.Clothes != null;

    protected override void Begin()
    {
        _satisfaction = Lodger?.Satisfaction ?? 0;
        if (Lodger is { } lodger)
        {
            if (_agent == null) lodger.Locate();
            ShowHead(lodger);
        }
        var game = GameManager.game;
        (_giftTabs.Active, _clothTabs.Active) = (!IsCloth, IsCloth);
        _giftTabs[(int)GiftCatergry.Gift].Why = game.IsTutorialDone(EnumTutorial.Gift)
            || UIManager.IsTutorial(EnumTutorial.Gift) || game._bag.GetTypeProps(PropType.Gift).Count > 0 ? null : Shopkeepers.Closed(EnumTutorial.Gift);
        _giftTabs[(int)GiftCatergry.Drug].Why = game.IsBaseTutorialDone || game.Apartment.GetAllLiveInLodgers().Any(l => l.HasCure) ? null : "现在大家都很健康";
        if (IsCloth) ChooseCloth(Math.Max(0, Array.IndexOf(clothTypes, What.Clothes)));
        else if (What.Kind is { } kind) _selectGiftType = kind;
        else if (Lodger is { IsSick: true } ill) _selectGiftType = ill.HasCure ? GiftCatergry.Drug : GiftCatergry.Food;
        _giftTabs.Selected = (int)_selectGiftType;
        _items.ToStart();
        _closeup.Top = Top;
    }

    void ChooseCloth(int tab) => _clothType = clothTypes[_clothTabs.Selected = tab];

    void ShowHead(AgentLodgerData lodger)
    {
        _name.Text = lodger.Name;
        _face.Face = lodger.Face;
        _face.Tone = LodgerPicture.ToneOf(lodger.LodgerConfig);
        _plate.Box(140, 34, 130 + Ink.Width(_name.Text, Ink.Strong, true), 84);
        // On the right his portrait hangs on the wall.
        _purse.Position.X = _plate.Position.X + _plate.Width + 24;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnPropChange, Refresh);
        this.Listen<int>(EnumEvent.OnLodgerSatifactionChange, _ => Call(ShowGain, 0));
        this.Listen<string>(EnumEvent.OnLodgerStatusStateChange, who => { if (who == What.Lodger) Refresh(); });
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (Lodger is { state: AgentData.State.Food } eats) eats._stateMachine.FinishState();
    }

    protected override void Tick()
    {
        // He does not walk off while the player looks for something.
        Lodger?._stateMachine.MovePause();
        if (_agent is { } figure)
        {
            _closeup.Follow(figure);
            _him.Position = App.Current.World.Camera.ToScreen(figure.Feet + Vector2.UnitY);
        }
        else if (_closeup.HasLost(Lodger)) Close();
    }

    // ---- what there is ----------------------------------------------------------------------------

    public override void Refresh()
    {
        _data = !IsCloth ? Gifts() : (_clothType == Clothing.Suits ? Lodger?.WholeSuits : Lodger?.ClothesFor(_clothType)) ?? [];
        var liked = Liked;
        _items.Show(_data, liked);
        _items.Active = _data.Count > 0;
        _empty.Active = _data.Count == 0;
        _liked.Active = !IsCloth && _data.Exists(p => liked.Contains(p.itemType));
        _likedWord.Text = _selectGiftType == GiftCatergry.Drug ? "对症的" : "喜欢的";
        _hint.Text = _data.Count == 0 ? "" : $"拖到{Lodger?.Name}身上，就送出去了";
        (_empty.Text, _empty.Hint, _more.Text, _more.Icon) = IsCloth
            ? (_clothType == Clothing.Suits ? "还没有成套的衣服" : $"没有{Lodger?.Name}能穿的衣服", "去工坊的服装台做几件吧", "去服装台", "signs/bench-clothes") : _selectGiftType switch
            {
                GiftCatergry.Food => ("小吃都送完了", "去厨房做一些吧", "去厨房", "signs/kitchen"),
                GiftCatergry.Gift when WaitsForGifts => ("没有礼物了", "前台有位卖礼物的客人", "去前台", "signs/gift-box"),
                GiftCatergry.Gift => ("没有礼物了", "去礼物店看看吧", "去礼物店", "signs/gift-box"),
                _ when NeedsDish => ("药箱空着", Lodger!.GetHintBuff!.Help, "去请客", "signs/kitchen"),
                _ => ("药箱空着", "挑夫的担子里有", "去买药", "signs/shop"),
            };
        _more.Why = WaitsForGifts ? null : Closed;
        _wardrobe.Active = IsCloth && Lodger?.Room != null;
        // Who has never given a present is shown how.
        PointAt(_selectGiftType == GiftCatergry.Gift && _data.Count > 0 && TaskLists.IsFirstPresent && !_given ? _items.First<UIProp>() : null, _him);
    }

    CfgLodger? Row => ConfigManager.Instance.GetCfgLodger(What.Lodger);

    /// <summary>What he likes most, of all that the open page offers.</summary>
    List<string> Liked => Row is not { } row || IsCloth ? [] : _selectGiftType switch
    {
        GiftCatergry.Food => row.food,
        GiftCatergry.Gift => [.. row.exSpecialItems, .. row.exNormalItems],
        _ => Cures,
    };

    /// <summary>What helps against his ailments; some of it is food.</summary>
    List<string> Cures => [.. Lodger?.StatusState.SelectMany(state => ConfigManager.Instance.GetCfgStateBuff(state)?.food ?? []).Distinct() ?? []];

    /// <summary>The porter sells nothing against a mood; a meal in the serve room helps.</summary>
    bool NeedsDish => Lodger is { HasCure: true, IsSickBed: false };

    /// <summary>Favourites come first, also those of another kind.</summary>
    List<PropData> Gifts()
    {
        var bag = GameManager.game._bag;
        var row = Row;
        var liked = Liked;
        HashSet<string> known = [.. liked, .. row?.food ?? [], .. row?.exSpecialItems ?? [], .. row?.exNormalItems ?? []];
        return [.. liked.Select(bag.GetPropByTemplate).OfType<PropData>(), .. bag.GetTypeProps(kinds[(int)_selectGiftType]).Where(p => !known.Contains(p.itemType))];
    }

    // ---- pages ------------------------------------------------------------------------------------

    void OnCategoryClick(int tab)
    {
        _selectGiftType = (GiftCatergry)tab;
        _items.ToStart();
        Refresh();
    }

    void OnClothTabClick(int tab)
    {
        ChooseCloth(tab);
        _items.ToStart();
        Refresh();
    }

    /// <summary>Where there is more of what the page shows.</summary>
    UIType Source => IsCloth ? UIType.ComposeCloth : _selectGiftType switch
    {
        GiftCatergry.Food => UIType.CookBook,
        GiftCatergry.Gift => UIType.StoreGift,
        _ when NeedsDish => UIType.CookServe,
        _ => UIType.NPCStore,
    };

    /// <summary>Why there is nothing to be had there yet.</summary>
    string? Closed => Source switch
    {
        UIType.ComposeCloth => GameManager.game._switchData.IsTargetSwitchUnlocked(Opens.ClothesBench) ? null : "需要解锁服装台",
        UIType.StoreGift => GameManager.game.IsTutorialDone(EnumTutorial.Gift) ? null : Shopkeepers.Closed(EnumTutorial.Gift),
        UIType.CookServe => GameManager.game.Apartment.IsAreaUnlocked(EnumArea.ServeRoom) ? null : "需要解锁厨房",
        _ => GameManager.game.IsTutorialDone(EnumTutorial.Food) ? null : "需要解锁厨房",
    };

    /// <summary>Who will open the shop for gifts is in the hall, and has not been heard yet.</summary>
    bool WaitsForGifts => !IsCloth && _selectGiftType == GiftCatergry.Gift && Closed != null && AgentNPCData.Find(GameManager.game, AgentNPCData.TeacherOf(EnumTutorial.Gift)) != null;

    void OnMoreClick()
    {
        if (Source == UIType.CookServe)
        {
            var guest = Lodger;
            Close();
            UICookServe.Show();
            UICookServe.Shown?.Choose(guest);
        }
        else if (WaitsForGifts)
        {
            Close();
            StaticData.DoJump(Jumps.ToGift);
        }
        else UIManager.Show(Source, CanvasLayer.Top);
    }

    void OnWardrobeClick()
    {
        if (Lodger?.Room == null) return;
        Close();
        UIWardrobe.Show(What.Lodger);
    }

    // ---- the way to him ---------------------------------------------------------------------------

    void Explain() => UIManager.ShowHint(_hint.Text);

    void OnDragPropBegin()
    {
        PointAt(null);
        _closeup.Aside = true;
    }

    void OnDragPropEnd()
    {
        _closeup.Light(default);
        _closeup.Aside = false;
    }

    internal void GiveFirst() { if (Lodger is { } lodger && _data is [var first, ..]) Give(lodger, first.itemType); }

    /// <summary>The player knows how to, also before the server counts it.</summary>
    bool _given;

    bool OnDrop(string item, Vector2 at) => _closeup.IsOver(at) && Lodger is { } lodger && Give(lodger, item) && (_given = true);
}
