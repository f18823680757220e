using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What counts as the player's own, wherever in the house it is.</summary>
static class Collected
{
    static GameData Game => GameManager.game;

    /// <summary>Built somewhere, or still in the bag.</summary>
    public static bool HasFacility(string id) => Game._bag.GetPropAmount(id) > 0 || Game.Apartment.HaveFacility(id);
    public static bool HasFurniture(string id) => Game._bag.GetPropAmount(id) + Game._bag.GetUsedNum(id) > 0;
    /// <summary>In the bag, or in somebody's wardrobe.</summary>
    public static bool HasCloth(string id) => Game._bag.GetPropAmount(id) > 0 || Game.Apartment._rooms.Exists(room => room.clos.Contains(id));
}

/// <summary>A thing of the handbook with its name; what the player has not got is pale and locked.</summary>
public sealed class CollectedCell : Element
{
    /// <summary>Five stand side by side in a window.</summary>
    public const int Across = 5;
    public const float High = 1560;

    readonly Ui.Cell cell = new Ui.Cell { TakesTouch = false }.Pin(Place.Top);
    readonly Label name = new Label("", Ink.Note, true) { Align = Place.Centre }.Pin(Place.Bottom, 0, -4);

    public CollectedCell() : this(172) { }

    public CollectedCell(float side)
    {
        SizeDelta = new(side, side + 48);
        name.Width = side + 8;
        (name.Least, name.Cuts) = (22, true);
        Add(cell.Sized(side, side));
        Add(name);
    }

    /// <param name="amount">Written into the corner: "1/2".</param>
    /// <param name="tip">What a touch tells of it.</param>
    public void Show(string id, bool owned, string amount = "", string tip = "")
    {
        cell.Show(id);
        (cell.Locked, cell.Amount, cell.TakesTouch) = (!owned, amount, tip != "");
        (name.Text, name.Colour) = (ConfigManager.Instance.GetCfgProp(id)?.Name ?? "", owned ? Pal.Ink : Pal.Muted);
        cell.Tapped = () => Tooltip.Show(cell, name.Text, tip);
    }
}

/// <summary>A style or suit: its picture, its name, and how much of it the player has.</summary>
public abstract class SuitCard : Plate
{
    protected const float High = 274;

    readonly Picture _image = new Picture { Fit = Fit.Cover, Clips = true }.Box(24, 24, 340, 220);
    readonly Strong _name = new Strong().At(400, 48);
    readonly Note _progressTxt = new Note().At(400, 112);
    readonly Bar _progress = new Bar().Box(400, 156, 400, 24);
    readonly Button _previewBtn;

    protected SuitCard()
    {
        Add(_image);
        Add(_name);
        Add(_progressTxt);
        Add(_progress);
        Add((_previewBtn = new Button("摆出来看看", () => Preview(Theme.id))).Sized(0, 60).At(400, 194));
    }

    /// <summary>Shows it in the house.</summary>
    protected abstract void Preview(string suit);

    public CfgTheme Theme { get; private set; } = new();
    public override string Says => _name.Text;
    protected override System.Numerics.Vector2 Natural => new(0, High);

    /// <summary>Of what he does not know at all there is no picture.</summary>
    protected void Show(CfgTheme theme, int owned, int all)
    {
        Theme = theme;
        (_name.Text, _progressTxt.Text) = (theme.Name, $"已有 {owned}/{all}");
        (_image.Source, _image.Fit, _image.Alpha) = owned > 0 ? (theme.img, Fit.Cover, 1) : ("signs/help", Fit.Inside, 0.4f);
        _progress.Set(owned, Math.Max(1, all));
        _previewBtn.Active = owned > 0;
    }
}
