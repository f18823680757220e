using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// The dishes to which lodgers can be invited. At the hatch wait those who wish to eat with somebody, who do not feel well, and who are hungry;
/// a touch chooses one and shows what is right for him.
/// </summary>
public sealed class UICookServe : Panel<UICookServe>
{
    const int MostWaiting = 3;
    const float Top = 760, Cooks = 2.6f;

    readonly Cooking _cover = new();
    readonly Waiting[] _waiting = [.. Enumerable.Range(0, MostWaiting).Select(_ => new Waiting())];
    ListView<UICookBookItem> _scroll = null!;
    Chips _filter = null!;
    Note _tip = null!;
    List<CfgFood> _cookData = [];
    AgentLodgerData? _lodger;
    /// <summary>What the chosen one would like to eat with somebody.</summary>
    WishTaskData? _wish;
    Round _more = null!, _guests = null!;
    int _first;

    protected override Element View()
    {
        var room = new Element { new Backdrop("areas/serveroom", indoors: true).At(0, -130), new Cook().Box(150, 300, 320, 190) };
        for (int i = 0; i < MostWaiting; i++) room.Add(_waiting[i].Box(850 - 205 * i, 350, 200, 420));
        room.Add((_more = new Round(Sign.Next, Leaf) { Name = "others" }).At(976, 560));
        var sheet = new Sheet(Top)
        {
            new Row { (_filter = new Chips("全部", "增进好感", "治不舒服") { OnSelect = _ => Choose() }), new Space(), (_tip = new Note()) },
            (_scroll = new ListView<UICookBookItem>(1, () => new UICookBookItem(OnMakeClick, OnLearnClick, null, "开火")) { OnFill = OnFill,
                HeightOf = i => UICookBookItem.HeightOf(_cookData[i], UICookBook.IsLocked(_cookData[i]), false) }),
            new Foot("kitchen"),
        };
        var page = new CookPage("请客", room, sheet) { _cover };
        page.Add(new Round("signs/storybook", () => UICookServeRecipe.Show()) { Word = "笔记" }.At(28, 190));
        page.Add((_guests = new Round("signs/lodgers", () => App.Current.Canvas(CanvasLayer.Top).Add(new GuestList(Choose))) { Word = "谁来吃" }).At(28, 330));
        return page;
    }

    protected override void Begin()
    {
        _cover.Stop();
        GameManager.game._switchData.CheckRecipe([Opens.Dish], Refresh);
        (_filter.Selected, _first, _lodger, _wish) = (0, 0, null, null);
        _scroll.ScrollTo(0);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnPropChange, EnumEvent.OnCurrencyChange, EnumEvent.OnSwitchChange, EnumEvent.OnLodgerStatusStateChange);
    }

    /// <summary>Somebody looks for a dish to learn.</summary>
    protected override void OnTutorialQuestHint(string hint)
    {
        PointAt(null);
        if (hint == UICookBook.Unknown) Call(() =>
        {
            int index = _cookData.FindIndex(UICookBook.IsLocked);
            if (index < 0) return;
            _scroll.ScrollTo(index, centred: true);
            PointAt(_scroll.CellOf(index)?.All<Button>().FirstOrDefault());
        }, 0.3f);
    }

    public override void Refresh()
    {
        // After a broken line another record tells of him.
        if (_lodger != null && GameManager.network.LoginDone && GameManager.game.Apartment.LodgerGet(_lodger.templateID) is var known && known != _lodger) (_lodger, _wish) = (known, _wish == null ? null : WishOf(known));
        var dishes = UICookBook.Recipes(CfgFood.ForGuests);
        _cookData = dishes.FindAll(d => ConfigManager.Instance.GetCfgFoodDetail(d.foodId) is { } food && (_wish != null ? _wish.Dish == d : IsIll(_lodger) ? Helps(food, _lodger!)
            : _filter.Selected switch { 1 => food.addFavour > 0, 2 => food.debuff != "", _ => true }));
        _scroll.Reload(_cookData.Count);
        _guests.Dot = GuestList.IsAnybody;
        _tip.Text = _lodger == null ? "" : _wish != null ? _wish.Sentence : IsIll(_lodger) ? $"对{_lodger.Name}有用的菜" : $"做给{_lodger.Name}吃";

        var all = GameManager.game.Apartment.GetAllLiveInLodgers().Where(l => l.CanCome).OrderByDescending(l => WishOf(l) != null).ThenByDescending(IsIll).ThenBy(l => l.Satiety).ToList();
        _more.Circle = (all.Count + MostWaiting - 1) / MostWaiting;
        if (_first >= all.Count) _first = 0;
        // Who was chosen comes to the hatch.
        if (all.IndexOf(_lodger!) is >= 0 and var at && (at < _first || at >= _first + MostWaiting)) _first = at - at % MostWaiting;
        for (int i = 0; i < MostWaiting; i++)
        {
            var lodger = all.ElementAtOrDefault(_first + i);
            _waiting[i].Active = lodger != null;
            if (lodger == null) continue;
            _waiting[i].Show(lodger, _lodger == null || _lodger == lodger, WishOf(lodger));
            _waiting[i].Tapped = () => Choose(_lodger == lodger ? null : lodger, WishOf(lodger));
        }
    }

    /// <summary>The next ones come to the hatch.</summary>
    void Leaf()
    {
        _first += MostWaiting;
        Choose();
    }

    /// <summary>He would like to eat something with somebody who can come, too.</summary>
    static WishTaskData? WishOf(AgentLodgerData? lodger) => GameManager.game._wishTasks.Find(w => w.lid == lodger?.template && w is { IsMeal: true, st: WishTaskData.Open }
        && GameManager.game.Apartment.LodgerGet(w.tid) is { } other && other.CanCome && w.Dish is { } dish && !UICookBook.IsLocked(dish));

    /// <summary>With something that a dish helps against.</summary>
    static bool IsIll(AgentLodgerData? lodger) => lodger != null
        && ConfigManager.Instance._cfgFoods.Exists(f => f.foodType == CfgFood.ForGuests && Helps(ConfigManager.Instance.GetCfgFoodDetail(f.foodId)!, lodger));
    static bool Helps(CfgFoodDetail food, AgentLodgerData lodger) => food.debuff != "" && lodger.StatusState.Contains(food.debuff);

    internal void Choose(AgentLodgerData? lodger = null, WishTaskData? wish = null)
    {
        (_lodger, _wish) = (lodger, lodger == null ? null : wish);
        Refresh();
    }

    void OnFill(UICookBookItem cell, int index) =>
        cell.Show(_cookData[index], UICookBook.IsLocked(_cookData[index]), UIProp.Owned);

    void OnLearnClick(CfgFood row)
    {
        PointAt(null);
        UICookBook.Learn(row, Refresh);
    }

    void OnMakeClick(CfgFood row)
    {
        if (GameManager.game.Apartment.IsServeAvaliable)
        {
            UIManager.ShowHint("上一桌还没吃完，等他们吃好再开火吧", 3);
            return;
        }
        AudioManager.PlayAudioEffect(AudioNameEnum.Guogai);
        List<string> guests = _lodger == null ? [] : _wish != null ? [_wish.lid, _wish.tid] : [_lodger.template];
        _cover.Start(Cooks, () =>
        {
            _cover.End();
            Close();
            UIGetFood.Show((row.foodId, guests));
        });
    }

    /// <summary>Somebody at the hatch, and what he suffers from.</summary>
    sealed class Waiting : Pressable
    {
        readonly FigureView figure = new FigureView().Fill(0, 70);
        readonly Wish wish = new Wish("").Pin(Place.Top);
        string name = "";
        OrderedDictionary<string, string>? worn;

        public Waiting()
        {
            Add(figure);
            Add(wish);
            wish.Touchable = false;
        }

        public override string Says => name;
        protected override bool TakesSecond(bool both) => false;

        /// <param name="meal">What he would like to eat with somebody.</param>
        public void Show(AgentLodgerData lodger, bool meant, WishTaskData? meal)
        {
            if (worn != lodger.clothes) LodgerPicture.Dress(figure, lodger.LodgerConfig, "jichu/zhanzi");
            (name, worn) = (lodger.Name, lodger.clothes);
            wish.Icon = meal?.Dish is { } dish ? Ink.Icon(dish.foodId) : lodger.Ailments.FirstOrDefault()?.rsrc ?? "signs/hint-hungry";
            Alpha = meant ? 1 : 0.5f;
        }
    }
}

/// <summary>The dish is ready; now somebody is asked to the table. Without guests the player chooses them.</summary>
public sealed class UIGetFood : PrizePanel<UIGetFood, (string Food, List<string> Guests)>
{
    protected override Prize? PrizeFor((string Food, List<string> Guests) meal) => ConfigManager.Instance.GetCfgProp(meal.Food) is { } dish
        ? new Prize("出锅啦", new Picture(dish.iconRes), dish.Name, "趁热请住客来吃吧", word: "去邀请", moment: Moment.Dish) { OnClose = OnPlaceClick } : null;

    void OnPlaceClick()
    {
        Close();
        // Who was meant may have fallen ill or moved out meanwhile: others are hungry, too.
        if (What.Guests.Count > 0 && What.Guests.TrueForAll(id => GameManager.game.Apartment.LodgerGet(id, true) is { CanCome: true })) UICookServeSelect.Serve(What.Food, What.Guests);
        else UICookServeSelect.Show(What.Food);
    }
}
