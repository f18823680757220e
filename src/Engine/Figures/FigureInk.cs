using System.Text.RegularExpressions;

namespace Lamplight.Engine;

/// <summary>A figure in one set of colours, as images: one sheet for each size in which it is seen.</summary>
sealed partial class FigureInk(FigureData figure, IReadOnlyDictionary<string, string> colours)
{
    readonly List<FigureSheet> sheets = [];

    /// <summary>A ready sheet that has the pieces shown, as near as possible to the size; null while there is none.</summary>
    /// <param name="wanted">All pieces that will be needed soon: they are painted together.</param>
    /// <param name="steady">False while the size changes from frame to frame: then the nearest one will do.</param>
    public FigureSheet? Find(float pixels, bool[] shown, bool[] wanted, bool steady)
    {
        var best = Nearest(pixels, shown);
        bool good = best != null && (best.Fits(pixels) || !steady) && Covers(best.Pieces, wanted);
        if (!good && !IsComing(pixels, wanted))
        {
            // What an animation or a mood brought in once it will bring again.
            var all = (bool[])wanted.Clone();
            foreach (var sheet in sheets)
                if (sheet.Fits(pixels))
                    for (int i = 0; i < all.Length; i++) all[i] |= sheet.Pieces[i];
            var ordered = new FigureSheet(this, figure, pixels, all);
            sheets.Add(ordered);
            App.Current.Figures.Order(ordered);
            best = Nearest(pixels, shown);
        }
        return best;
    }

    bool IsComing(float pixels, bool[] wanted)
    {
        foreach (var sheet in sheets)
            if (sheet.Fits(pixels) && Covers(sheet.Pieces, wanted)) return true;
        return false;
    }

    FigureSheet? Nearest(float pixels, bool[] shown)
    {
        FigureSheet? best = null;
        foreach (var sheet in sheets)
            if (sheet.Ready && Covers(sheet.Pieces, shown) && (best == null || sheet.Distance(pixels) <= best.Distance(pixels))) best = sheet;
        return best;
    }

    static bool Covers(bool[] all, bool[] some)
    {
        for (int i = 0; i < some.Length; i++)
            if (some[i] && !all[i]) return false;
        return true;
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
