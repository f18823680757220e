using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A line in a list of prizes: a heading, a suit with its odds, or up to four things.</summary>
public sealed record PrizeLine(string Title = "", string Note = "", CfgTheme? Suit = null, string[]? Things = null);

sealed class PrizeRow : Element
{
    public const int Across = 4;
    const float Side = 172, Banner = 250;

    readonly Heading title = new Heading("").Box(0, 8, 900, 48);
    readonly Plate suit = new();
    readonly Picture picture = new Picture { Fit = Fit.Cover }.Box(12, 12, 330, 216);
    readonly Label name = new("", Ink.Strong, true), more = new("", Ink.Note, true);
    readonly Tag grade = new(""), odds = new("");
    readonly UIProp[] things = [.. Enumerable.Range(0, Across).Select(i => new UIProp().Box(i * (Side + 58), 6, Side, Side))];
    readonly FigureView[] clerks = [.. Enumerable.Range(0, Across).Select(i => new FigureView().Box(i * (Side + 58) + 10, 14, Side - 20, Side - 20))];
    readonly Label[] names = [.. Enumerable.Range(0, Across).Select(i => new Label("", Ink.Note) { Align = Place.Centre, Cuts = true }.Box(i * (Side + 58) - 24, Side + 12, Side + 48, 40))];
    PrizeLine line = new();

    public PrizeRow(Action<PrizeLine> tapped)
    {
        suit.Tapped = () => tapped(line);
        foreach (var part in new Element[] { picture, new Row(16) { name, grade }.At(372, 32), odds.At(372, 94), more.At(372, 168),
            new Button("看布置", () => UIRoomPreview.Show(line.Suit!.id), icon: "signs/eye").Box(660, 152, 216, 68) }) suit.Add(part);
        Add(title);
        Add(suit.Box(0, 0, 904, Banner - 16));
        foreach (var part in things) Add(part);
        foreach (var part in clerks) Add(part);
        foreach (var part in names) Add(part);
    }

    public static float HeightOf(PrizeLine line) => line.Suit != null ? Banner : line.Things != null ? Side + 64 : 64;

    /// <param name="open">The pieces of the suit lie below it.</param>
    public void Show(PrizeLine line, bool open)
    {
        this.line = line;
        (title.Active, suit.Active) = (line is { Suit: null, Things: null }, line.Suit != null);
        (title.Text, title.Note) = (line.Title, line.Note);
        if (line.Suit is { } theme)
        {
            (picture.Source, name.Text, more.Text) = (theme.showAssetImg, theme.Name, open ? "收起" : "看看每一件");
            var quality = (Quality)(theme.quality - 1);
            (grade.Text, grade.Tone) = ($"{quality}", Cell.ToneOf(quality));
            (odds.Text, odds.Tone) = (line.Note, theme.id switch { "ST2022" => Pal.Honey, "ST2016" => Pal.Coral, "ST2012" => Pal.Sky, _ => Pal.Sand });
        }
        for (int i = 0; i < Across; i++)
        {
            things[i].Active = names[i].Active = i < line.Things?.Length;
            clerks[i].Active = false;
            if (!things[i].Active) continue;
            var id = line.Things![i];
            var clerk = ConfigManager.Instance.GetCfgClerk(id);
            clerks[i].Active = clerk != null;
            if (clerk != null) clerks[i].Show("clerk", id);
            things[i].Show(id);
            // How much of it the player has would look like the prize.
            things[i].Amount = "";
            names[i].Text = clerk?.Name ?? ConfigManager.Instance.GetCfgProp(id)?.Name ?? "";
        }
    }
}
