using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>One thing from near, and how many of it are to be made.</summary>
sealed class MakeDialog : Dialog
{
    readonly UIProp _target = new();
    readonly Paragraph _desc = new();
    readonly Note _suit = new();
    readonly Materials _materials = new();
    readonly Stepper _num = new();
    readonly Button _btnMake;
    string _item = "";

    public MakeDialog() : this(new Button("制作", kind: Kind.Main) { Costs = true }) { }

    MakeDialog(Button make) : base("", make)
    {
        (_btnMake = make).Tapped = OnMakeClick;
        _num.OnChange = _ => Refresh();
        Add(new Card(gap: 32) { _target.Sized(200, 200), new Column(12) { _desc, _suit } });
        Add(new Heading("材料"));
        Add(_materials.Centred());
        Add(_num.Sized(420, 0).Centred());
    }

    /// <summary>More can be counted than the materials last for, to see what that would take.</summary>
    public bool Plans;

    /// <param name="num">So many are wanted; fewer if the materials do not last.</param>
    public MakeDialog Show(string item, int num = 1)
    {
        _item = item;
        Refresh();
        _num.Value = num;
        Refresh();
        return this;
    }

    CfgRecipe? Recipe => ConfigManager.Instance.GetCfgRecipeByReward(_item);

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnPropChange, EnumEvent.OnNetworkReconnectDone);
    }

    public void Refresh()
    {
        _target.Show(_item);
        (Title, _desc.Text) = _target.Tip ?? default;
        var furniture = ConfigManager.Instance.GetCfgPropRoomFURN(_item);
        _suit.Active = furniture != null;
        if (furniture != null) _suit.Text = $"房租 {furniture.rentAdd}/次 · 套装：{ConfigManager.Instance.GetCfgTheme(furniture.suit)?.Name ?? "无"}";
        _num.Most = Plans ? Craft.MostAtOnce : Math.Max(1, Recipe?.Most ?? 0);
        _materials.Show(Recipe, _num.Value);
        _btnMake.Why = Recipe == null ? "工坊里做不出这个" : Recipe.Obstacle ?? (Recipe.Most < _num.Value ? Craft.Short : null);
    }

    void OnMakeClick()
    {
        AudioManager.PlayAudioEffect(AudioNameEnum.Shengxiao);
        GameManager.network.RecipeMake(Recipe!.recipeId, _num.Value, Close);
    }
}

/// <summary>Makes the item that it is opened with.</summary>
public abstract class UIComposeDetail<TSelf> : Panel<TSelf, string> where TSelf : UIComposeDetail<TSelf>
{
    private protected readonly MakeDialog _dialog = new();

    protected override Element View() => _dialog;

    protected override void Begin() => _dialog.Show(What);
    public override void Refresh() => _dialog.Refresh();

    /// <summary>Those for whom it is made.</summary>
    private protected void LeadToLodgers() =>
        _dialog.Add(new Button("看看住客", () => UIManager.Show(UIType.LodgerMaterialViewAll, CanvasLayer.Top), icon: "signs/lodgers").Sized(0, 68).Centred());
}

public sealed class UIComposeFacilityDetail : UIComposeDetail<UIComposeFacilityDetail>
{
    public UIComposeFacilityDetail() => LeadToLodgers();
}

public sealed class UIComposeFurnitureDetail : UIComposeDetail<UIComposeFurnitureDetail>
{
    public UIComposeFurnitureDetail() => LeadToLodgers();
}

public sealed class UIComposeClothDetail : UIComposeDetail<UIComposeClothDetail>
{
    public UIComposeClothDetail() => _dialog.Plans = true;
}
