using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using ItemCell = Lamplight.Game.Ui.Cell;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>One row of cells that is pushed to the side.</summary>
sealed class CellStrip() : Scroll(horizontal: true, vertical: false)
{
    const float Side = 170, Step = 186, Edge = 24;

    readonly List<ItemCell> cells = [];
    public required Action<string> OnTap { get; init; }

    public void Reload(int count, Action<ItemCell, int> fill)
    {
        while (cells.Count < count)
        {
            var cell = new ItemCell().Box(Edge + cells.Count * Step, 12, Side, Side);
            cell.Tapped = () => OnTap(cell.Id);
            cells.Add(cell);
            Add(cell);
        }
        for (int i = 0; i < cells.Count; i++)
        {
            cells[i].Active = i < count;
            if (i < count) fill(cells[i], i);
        }
        Content.Size = new(2 * Edge + count * Step - (Step - Side), Height);
        Tighten();
    }

    public ItemCell? Reveal(string id)
    {
        var cell = cells.Find(c => c.Active && c.Id == id);
        if (cell != null) Offset = new(cell.Position.X + Side / 2 - Width / 2, 0);
        return cell;
    }
}

/// <summary>Opens and closes the drawer: a word and an arrow.</summary>
sealed class MoreButton : Control
{
    public MoreButton(Action tapped) => Tapped = tapped;

    public bool Open { get; set => Show(ref field, value); }

    public override string Says => Open ? "收起" : "更多";
    protected override Vector2 Natural => new(120, 60);

    protected override void Paint(SKCanvas c)
    {
        Ink.Text(c, Says, Width - 52, Height / 2 + Shift, Ink.Body, Pal.Ink, true, SKTextAlign.Right);
        Ink.Sign(c, (Open ? Sign.Down : Sign.Up).Path, Ink.Around(Width - 22, Height / 2 + Shift, 30, 30), Pal.Ink, 20);
    }
}
