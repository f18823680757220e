using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The recipes of the kitchen. Portions are collected in a few pans and cooked together.</summary>
public sealed partial class UICookBook : Panel<UICookBook>
{
    const int Pans = 8, PansInRow = 4;
    const float Cooks = 1;
    const string Learned = "Audio/Ogg0308/RecipeUnlock", TakenOut = "meishu/yinxiao/tongyong/XieXia";

    List<CfgFood> _cookItems = [];
    /// <summary>Portions of each recipe that wait in the pans.</summary>
    OrderedDictionary<string, int> _selected = [];
    /// <summary>Recipes that show who loves them.</summary>
    readonly HashSet<string> _cookItemExpanded = [];

    static GameData Game => GameManager.game;

    /// <summary>The stove belongs to the canteen, and opens with it, from wherever the player comes.</summary>
    protected override void Appear()
    {
        if (Unlocks.IsClosed(EnumArea.ServeRoom)) Unlocks.Ask(EnumArea.ServeRoom); else base.Appear();
    }

    protected override void Begin()
    {
        _anim.Stop();
        _selected = [];
        _cookItemExpanded.Clear();
        _helper.Active = Game.Apartment.LodgerGet(Helper) != null;
        LodgerPicture.Dress(_helper, ConfigManager.Instance.GetCfgLodger(Helper)!, "jichu/zuofan");
        Game._switchData.CheckRecipe([Opens.Dish, CfgShopGoods.Unlocks], Refresh);
        _foodScroll.ScrollTo(0);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnPropChange, EnumEvent.OnCurrencyChange, EnumEvent.OnRoomFoodChange);
    }

    /// <summary>Before the id of a dish that somebody looks for; the other stands for the first that can be learned.</summary>
    internal const string Dish = "dish_", Unknown = "?";

    /// <summary>At the first dish that can be cooked, or the one he looks for, as soon as the list is there.</summary>
    protected override void OnTutorialQuestHint(string hint)
    {
        PointAt(null);
        if (hint == "hint_cook") Call(() => Seek((_cookItems.Find(f => !IsLocked(f) && f.needItems.All(m => Left(m.Key) >= m.Value)) ?? _cookItems[0]).foodId), 0.3f);
        if (hint.StartsWith(Dish)) Call(() => Seek(hint[Dish.Length..]), 0.3f);
    }

    void Seek(string dish)
    {
        int index = _cookItems.FindIndex(f => dish == Unknown ? IsLocked(f) : f.foodId == dish);
        if (index < 0)
        {
            if (dish != Unknown) UIManager.ShowHint($"{ConfigManager.Instance.GetCfgProp(dish)?.Name}的做法还没人听说过，过些日子再看看吧");
            return;
        }
        _foodScroll.ScrollTo(index, centred: true);
        // What it takes has to be there first.
        var cell = _foodScroll.CellOf(index);
        PointAt(!IsLocked(_cookItems[index]) && cell?.All<UICookBookMat>().FirstOrDefault(m => !m.Enough) is { } missing ? missing : cell?.All<Button>().FirstOrDefault());
    }

    internal static bool IsLocked(CfgFood row) => !Game._switchData.IsTargetSwitchUnlocked(row.recipeId);

    /// <summary>Somebody will tell of the dish when the seed shop has grown.</summary>
    internal static bool ComesWithSeeds(string dish) =>
        ConfigManager.Instance.GetCfgFood(dish)?.showUnlock.Split(',') is [Opens.Shop, var shop] && !Game._switchData.IsTargetSwitchUnlocked(shop);

    /// <summary>Known ones first. Of some nobody has heard yet.</summary>
    internal static List<CfgFood> Recipes(int kind) =>
        [.. ConfigManager.Instance._cfgFoods
            .Where(f => f.foodType == kind && (!IsLocked(f) || f.showUnlock == "" || Game._switchData.IsTargetSwitchUnlocked(f.showUnlock.Split(',')[^1])))
            .OrderBy(IsLocked).ThenBy(f => f.index)];

    public override void Refresh()
    {
        TakeOutSold();
        _cookItems = Recipes(CfgFood.Snack);
        _foodScroll.Reload(_cookItems.Count);
        for (int i = 0; i < Pans; i++)
        {
            var (recipe, portions) = i < _selected.Count ? _selected.GetAt(i) : new("", 0);
            _slots[i].Show(ConfigManager.Instance.GetCfgFoodByRecipe(recipe)?.foodId ?? "", portions);
            // The second row is there from the start for whoever knows so many dishes: nothing moves under his finger.
            _slots[i].Active = i < PansInRow || _cookItems.Count(row => !IsLocked(row)) > PansInRow;
        }
        _make.Why = _selected.Count == 0 ? "先选几份想做的小吃" : null;
        _fillAll.Active = Lived.Count() > 1;
        _fillAll.Why = Game._bag.GetTypeProps(PropType.LodgerSnack).Count == 0 ? "还没有做好的小吃" : Fridges == Places ? "大家的冰箱都满着呢" : null;
    }

    /// <summary>What the pans have not taken yet.</summary>
    int Left(string material) => Game._bag.GetPropAmount(material) - _selected.Sum(s => s.Value * ConfigManager.Instance.GetCfgFoodByRecipe(s.Key)!.needItems.GetValueOrDefault(material));

    /// <summary>From here the player may go and sell what he has put into the pans.</summary>
    void TakeOutSold()
    {
        foreach (var (recipe, portions) in _selected.ToList())
        {
            int sold = ConfigManager.Instance.GetCfgFoodByRecipe(recipe)!.needItems.Max(m => (m.Value - 1 - Left(m.Key)) / m.Value);
            if (sold >= portions) _selected.Remove(recipe);
            else if (sold > 0) _selected[recipe] = portions - sold;
        }
    }

    /// <param name="button">Its name ends with the dish.</param>
    internal override void LookFor(string button) { if (_cookItems.FindIndex(f => button.EndsWith(f.foodId, StringComparison.Ordinal)) is >= 0 and var index) _foodScroll.ScrollTo(index); }

    void OnFill(UICookBookItem cell, int index)
    {
        var row = _cookItems[index];
        cell.Show(row, IsLocked(row), Left, _cookItemExpanded.Contains(row.recipeId));
    }

    float HeightOf(int index) => UICookBookItem.HeightOf(_cookItems[index], IsLocked(_cookItems[index]), _cookItemExpanded.Contains(_cookItems[index].recipeId));

    void OnCookItemExpand(CfgFood row)
    {
        if (!_cookItemExpanded.Remove(row.recipeId)) _cookItemExpanded.Add(row.recipeId);
        _foodScroll.Reload(_cookItems.Count);
    }

    // ---- pans ---------------------------------------------------------------------------------------

    /// <summary>Snacks in the fridges of the whole house, and how many would fit.</summary>
    static int Fridges => Lived.Sum(r => r.foodCount);
    static int Places => Lived.Count() * StaticData.ROOM_FRIDGE_LIMIT;
    static IEnumerable<ApartmentRoomData> Lived => Game.Apartment._rooms.Where(r => r.Lodger != 0);

    void OnFillAllClick()
    {
        int before = Fridges;
        GameManager.network.RoomFillFood(() =>
        {
            AudioManager.PlayAudioEffect(AudioNameEnum.FridgeIn);
            UIManager.ShowHint($"放了 {Fridges - before} 份，冰箱空的先放");
            Refresh();
        });
    }

    void OnCookItemSelect(CfgFood row) => Select(row, 1);
    void OnCookMostSelect(CfgFood row) => Select(row, row.needItems.Min(m => Left(m.Key) / m.Value));

    void Select(CfgFood row, int portions)
    {
        PointAt(null);
        if (!_selected.ContainsKey(row.recipeId) && _selected.Count >= Pans)
        {
            UIManager.ShowHint("料理制作队列没有空位了~", 3);
            return;
        }
        _selected[row.recipeId] = Math.Min(999, _selected.GetValueOrDefault(row.recipeId) + portions);
        Refresh();
    }

    void OnSlotClick(int pan)
    {
        if (pan >= _selected.Count) return;
        AudioManager.PlayCustomAudioEffect(TakenOut);
        var (recipe, portions) = _selected.GetAt(pan);
        if (portions > 1) _selected[recipe] = portions - 1;
        else _selected.Remove(recipe);
        Refresh();
    }

    void OnMakeClick()
    {
        AudioManager.PlayAudioEffect(AudioNameEnum.Cook_Food);
        // A lesson does not let him wait.
        _anim.Start(UIManager.InTutorial ? 0 : Cooks, () => GameManager.network.FoodMake(_selected, done: () =>
        {
            _selected = [];
            Refresh();
        }, ended: _anim.End));
    }

    // ---- learning -----------------------------------------------------------------------------------

    void DoUnlock(CfgFood row)
    {
        PointAt(null);
        Learn(row, () =>
        {
            Refresh();
            _foodScroll.ScrollTo(_cookItems.IndexOf(row), true);
        });
    }

    /// <summary>Asks whether the player wants to pay for a recipe.</summary>
    internal static void Learn(CfgFood row, Action done)
    {
        var (currency, price) = row.costCurMap.FirstOrDefault();
        var cost = StaticData.GetCurrencyText(currency, price);
        MessageBox.Ask("", row.foodType == CfgFood.Snack ? $"是否花费{cost}解锁食谱?" : $"是否花费{cost}解锁\n{ConfigManager.Instance.GetCfgProp(row.foodId)?.Name}?", "解锁", () => GameManager.network.FoodUnlock(row.recipeId, () =>
        {
            AudioManager.PlayCustomAudioEffect(Learned);
            done();
            if (!UIManager.InTutorial && ConfigManager.Instance.GetCfgProp(row.foodId) is { } dish)
                App.Current.Canvas(CanvasLayer.Top).Add(new Prize("学会了", new Picture(dish.iconRes), dish.Name, "有材料就能下锅", moment: Moment.Dish));
        }), cost: new(currency, price));
    }
}
