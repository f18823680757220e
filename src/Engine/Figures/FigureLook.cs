using System.Text.RegularExpressions;

namespace Lamplight.Engine;

/// <summary>Pieces, colours and build that a set of skins adds up to, and its pieces as images.</summary>
sealed partial class FigureLook(FigureData figure, bool[] shown, Dictionary<string, string> colours, Build?[] build, float scale)
{
    readonly List<FigureSheet> sheets = [];

    public bool[] Shown => shown;
    public Build?[] Build => build;
    public float Scale => scale;

    /// <summary>
    /// The images for a scale, with at least these pieces. While they are being made, what there is: another scale or fewer pieces; null at first.
    /// </summary>
    public FigureSheet? Sheet(float pixels, bool[] wanted)
    {
        var figures = App.Current.Figures;
        FigureSheet? near = null, same = null;
        foreach (var sheet in sheets)
        {
            if (sheet.Pixels == pixels) same = sheet;
            if (sheet.Ready && (near == null || MathF.Abs(sheet.Pixels - pixels) <= MathF.Abs(near.Pixels - pixels))) near = sheet;
        }
        if (same == null || !same.Has(wanted))
        {
            // Whatever an animation brought in once it will bring again.
            var all = same == null ? (bool[])shown.Clone() : (bool[])same.Wanted.Clone();
            for (int i = 0; i < all.Length; i++) all[i] |= wanted[i];
            same = new FigureSheet(this, figure, pixels, all);
            sheets.Add(same);
            figures.Order(same);
        }
        if (same.Ready)
        {
            for (int i = sheets.Count - 1; i >= 0; i--)
                if (sheets[i].Pixels == pixels && sheets[i] != same && sheets[i].Ready) { figures.Drop(sheets[i]); sheets.RemoveAt(i); }
            near = same;
        }
        if (near != null) near.Seen = App.Current.Clock.Frame;
        return near;
    }

    public void Forget(FigureSheet sheet) => sheets.Remove(sheet);

    public string Source(int piece)
    {
        var source = figure.Pieces[piece].Source;
        return colours.Count == 0 ? source : Colour().Replace(source, m => colours.GetValueOrDefault(m.Value.ToUpperInvariant(), m.Value));
    }

    [GeneratedRegex("#[0-9A-Fa-f]{6}")]
    private static partial Regex Colour();
}
