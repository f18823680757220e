using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class UIComposeBase<TSelf>
{
    const int Across = 5;
    const float High = 1480;

    readonly UIProp _target = new();
    readonly Strong _name = new();
    readonly Note _own = new() { Align = Place.Centre };
    readonly Tag _gain = new(""), _tag = new("", Pal.Mint);
    readonly Picture _sign = new Picture().Sized(48, 48);
    readonly Materials _materials = new();
    readonly Stepper _num = new();
    readonly Price _price = new() { Due = true };
    Tabs _tabs = null!;
    GridView<RecipeCell> _scroll = null!;
    Empty _empty = null!;
    Card _detail = null!;
    Row _makes = null!, _learns = null!;
    Button _btnAd = null!, _btnMake = null!, _btnUnlock = null!;

    /// <summary>The choice below the tabs.</summary>
    protected abstract Element Filter();

    protected override Element View()
    {
        _all = ConfigManager.Instance._cfgRecipes.FindAll(r => r.recipeType == RecipeType);
        _num.OnChange = _ => RefreshDetail();
        return new Window(Title, height: High, gap: 20)
        {
            (_tabs = new Tabs([.. Kinds.Select(k => k.Name)]) { OnSelect = OnTabClick }),
            new Row { Filter(), new Space(), new Purse(_all.SelectMany(r => r.costCurMap.Keys).First(), small: true) { Own = true } },
            (_scroll = new GridView<RecipeCell>(Across, () => new RecipeCell(OnItemClick)) { OnFill = OnFill, Padding = 14 }),
            (_empty = new Empty("")),
            new Foot("workshop"),
            (_detail = new Card
            {
                new Column(20)
                {
                    new Row(12) { _name, _gain, _sign, _tag },
                    new Row(32) { new Column(6) { _target.Sized(160, 160), _own.Sized(160, 44) }, _materials },
                    (_makes = new Row(20)
                    {
                        _num.Sized(300, 0), new Space(),
                        (_btnAd = new AdvertButton("免材料", OnAdClick)).Sized(264, 100),
                        (_btnMake = new Button("制作", OnMakeClick, Ui.Kind.Main) { Costs = true }).Sized(240, 100),
                    }),
                    (_learns = new Row(20) { new Note("学会这张配方"), _price, new Space(), (_btnUnlock = new Button("解锁", OnUnlockClick, Ui.Kind.Main)).Sized(240, 100) }),
                },
            }),
        };
    }
}
