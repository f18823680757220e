using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>What counts as the player's own, wherever in the house it is.</summary>
static class Collected
{
    static GameData Game => GameManager.game;

    /// <summary>Built somewhere, or still in the bag.</summary>
    public static bool HasFacility(string id) => Game._bag.GetPropAmount(id) > 0 || Game.Apartment.HaveFacility(id);
    /// <summary>In the bag, or in somebody's wardrobe.</summary>
    public static bool HasCloth(string id) => Game._bag.GetPropAmount(id) > 0 || Game.Apartment._rooms.Exists(room => room.clos.Contains(id));
}

/// <summary>A thing of the handbook with its name; what the player has not got is pale and locked.</summary>
public sealed class CollectedCell : Element
{
    /// <summary>Five stand side by side in a window.</summary>
    public const int Across = 5;
    public const float High = 1560;
    const float NameHigh = 48;

    readonly Cell cell = new Thing { TakesTouch = false }.Pin(Place.Top);
    readonly Label name = new Label("", Ink.Note, true) { Align = Place.Centre }.Pin(Place.Bottom, 0, -4);

    public CollectedCell() : this(172) { }

    public CollectedCell(float side)
    {
        SizeDelta = new(side, side + NameHigh);
        name.Width = side + 8;
        (name.Least, name.Cuts) = (22, true);
        Add(cell.Sized(side, side));
        Add(name);
    }

    /// <param name="amount">Written into the corner: "1/2".</param>
    /// <param name="tip">What a touch tells of it.</param>
    /// <param name="instead">What a touch does where there is more than that.</param>
    /// <param name="word">Stands in place of the name.</param>
    public void Show(string id, bool owned, string amount = "", string tip = "", Action? instead = null, string? word = null)
    {
        string called = ConfigManager.Instance.GetCfgProp(id)?.Name ?? "";
        cell.Show(id);
        (cell.Locked, cell.Amount, cell.TakesTouch) = (!owned, amount, tip != "");
        (name.Text, name.Colour) = (word ?? called, owned ? Pal.Ink : Pal.Muted);
        cell.Tapped = instead ?? (() => Tooltip.Show(cell, called, tip));
    }

    /// <summary>A touch tells what it is.</summary>
    public void Tell(string id, bool owned) => Show(id, owned, tip: ConfigManager.Instance.GetCfgProp(id)?.Desc ?? "");

    /// <summary>Something that is no thing to own, such as a suit.</summary>
    public void Show(string picture, string called, string tip)
    {
        cell.Show("");
        (cell.Picture, cell.Locked, cell.TakesTouch, name.Text, name.Colour) = (picture, false, true, called, Pal.Ink);
        cell.Tapped = () => Tooltip.Show(cell, called, tip);
    }

    /// <summary>Whoever touches its name means it, and not the card on which it lies.</summary>
    sealed class Thing : Cell
    {
        protected override bool Covers(Vector2 point) => base.Covers(point.Y > Height ? point with { Y = point.Y - NameHigh } : point);
    }
}

/// <summary>Somebody whom the player has met; of others only the outline is seen.</summary>
public class MetCard : Plate
{
    readonly UIAgentInfo figure = new UIAgentInfo().Box(27, 16, 240, 246);
    readonly Label name = new Label("", Ink.Body, true).Pin(Place.Bottom, 0, -18);

    public MetCard()
    {
        Add(figure);
        Add(name);
    }

    public override string Says => name.Text;
    protected override Vector2 Natural => new(294, 330);

    /// <param name="unknown">Stands in place of the name.</param>
    public void Show(AgentType type, string id, bool met, string unknown)
    {
        figure.Show(type, id);
        figure.View.Colour = met ? SKColors.White : Pal.Muted;
        figure.Alpha = met ? 1 : 0.35f;
        (name.Text, name.Colour) = (met ? figure.Who?.Name ?? "" : unknown, met ? Pal.Ink : Pal.Muted);
    }

    /// <summary>Opponents are known once they have been beaten.</summary>
    public void ShowFoe(string id)
    {
        bool beaten = GameManager.game._switchData.IsTargetSwitchUnlocked(Opens.Beaten, id);
        Show(AgentType.Enemy, id, beaten, "???");
        Tapped = beaten ? () => UIExploreMapBoss.Show(id) : () => Tooltip.Show(this, "???", "在探险中遭遇并成功战胜后解锁");
    }
}

/// <summary>A letter or a story; of what is still out there nobody knows the name.</summary>
public sealed class ReadingCard : Plate
{
    readonly Picture picture = new Picture { Clips = true }.Box(18, 18, 260, 220);
    readonly Label name = new Label("", Ink.Body, true) { Align = Place.Centre, Cuts = true }.Box(8, 250, 280, 48);

    public ReadingCard()
    {
        Body = Body.Flat;
        Add(picture);
        Add(name);
    }

    public CfgCollection Row { get; private set; } = new();
    public override string Says => name.Text;
    protected override Vector2 Natural => new(296, 314);

    public static bool IsFound(CfgCollection row) => GameManager.game._switchData.IsTargetSwitchUnlocked(row.type == CfgCollection.Letters ? Opens.Letter : Opens.Story, row.id);

    /// <summary>It can be read, and has not been.</summary>
    public static bool IsNew(CfgCollection row) => IsFound(row) && GameManager.storage._exploreStories.Contains(row.id);

    public void Show(CfgCollection row)
    {
        Row = row;
        bool letter = row.type == CfgCollection.Letters, found = IsFound(row);
        (picture.Source, picture.Fit) = letter ? (found ? "explore/letter-found" : "explore/letter-missing", Fit.Inside) : found ? (row.res, Fit.Cover) : ("signs/storybook", Fit.Inside);
        (picture.Grey, picture.Alpha) = (!letter && !found, letter || found ? 1 : 0.4f);
        (name.Text, name.Colour) = found ? (row.Name, Pal.Ink) : ("? ? ?", Pal.Muted);
        Dot = GameManager.storage._exploreStories.Contains(row.id);
    }

    /// <summary>Reads it, or says where it is.</summary>
    public void Open()
    {
        if (IsFound(Row)) Discoveries.Read(Row);
        else UIManager.ShowHint(Row.type == CfgCollection.Letters ? "这封信还在路上，派毛球去远处看看" : "这个故事还在远处等着毛球");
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
    public override string Says => Theme.Name;
    protected override Vector2 Natural => new(0, High);
    /// <summary>It tells how much of it there is.</summary>
    protected bool Counts { set => (_progressTxt.Active, _progress.Active, _name.Position.Y) = (value, value, value ? 48 : 112); }

    /// <summary>Of what he does not know at all there is no picture.</summary>
    /// <param name="word">What is counted; without it the numbers stand behind the name.</param>
    /// <param name="known">How it looks is no secret.</param>
    /// <param name="pale">Until all of it is there.</param>
    protected void Show(CfgTheme theme, int owned, int all, string word = "", bool known = false, bool pale = false)
    {
        known |= owned > 0;
        Theme = theme;
        (_name.Text, _progressTxt.Text) = word == "" ? ($"{theme.Name}({owned}/{all})", "") : (theme.Name, $"{word}:{owned}/{all}");
        (_image.Source, _image.Fit, _image.Alpha) = known ? (theme.img, Fit.Cover, pale && owned < all ? 0.5f : 1) : ("signs/help", Fit.Inside, 0.4f);
        _progress.Position.Y = word == "" ? 124 : 156;
        _progress.Set(owned, Math.Max(1, all));
        _previewBtn.Active = known;
    }
}

/// <summary>A suit that unfolds and shows its pieces.</summary>
public abstract class FoldingSuit : SuitCard
{
    const int Across = CollectedCell.Across;
    const float Side = 162, CellWidth = 178, CellHeight = 226;

    readonly Round _foldImg = new Round(Sign.Down) { Bare = true, TakesTouch = false }.Pin(Place.TopRight, -16, 92);
    readonly List<CollectedCell> _cells = [];

    protected FoldingSuit() => Add(_foldImg);

    /// <summary>It is always unfolded.</summary>
    public bool Open { get; init { field = value; _foldImg.Active = !value; } }

    protected static float HeightOf(int cells) => High + (cells > 0 ? (cells + Across - 1) / Across * CellHeight + 8 : 0);

    /// <summary>Leads to where the player gets a piece; null where a touch only tells of it.</summary>
    protected virtual Action? WayTo(string piece) => null;
    /// <summary>What stands under a piece in place of its name.</summary>
    protected virtual string? WordFor(string piece) => null;

    /// <param name="pieces">Each with whether it is owned, the words in its corner and those for a touch; null while it is folded.</param>
    protected void Unfold(IEnumerable<(string Id, bool Owned, string Amount, string Tip)>? pieces)
    {
        _foldImg.Sign = pieces != null ? Sign.Up : Sign.Down;
        int shown = 0;
        foreach (var (id, owned, amount, tip) in pieces ?? [])
        {
            if (shown == _cells.Count)
            {
                _cells.Add(new CollectedCell(Side).At(24 + shown % Across * CellWidth, High - 8 + shown / Across * CellHeight));
                Add(_cells[shown]);
            }
            _cells[shown].Active = true;
            _cells[shown++].Show(id, owned, amount, tip, WayTo(id), WordFor(id));
        }
        for (int i = shown; i < _cells.Count; i++) _cells[i].Active = false;
    }
}
