using Lamplight.Rules;

namespace Lamplight.Game.Ui;

partial class Cell
{
    /// <summary>A cell for something that can be owned, with its grade and what there is to say about it.</summary>
    public static Cell Of(string id, long count = 0)
    {
        var cell = new Cell();
        cell.Show(id, count);
        return cell;
    }

    /// <summary>What lies in the cell; empty for nothing.</summary>
    public string Id { get; private set; } = "";

    /// <summary>Shows another thing. An empty id leaves the place free.</summary>
    public void Show(string id, long count = 0)
    {
        Id = id;
        var row = ConfigManager.Instance.GetCfgProp(id);
        (Picture, Quality) = (row?.iconRes ?? "", (Quality)Math.Clamp((row?.quality ?? 1) - 1, 0, 4));
        Tell(count);
        Tip = row == null ? null : (row.Name, row.Desc);
    }

    /// <summary>Of money the player wants to know how much.</summary>
    protected void Tell(long count)
    {
        if (count > 0 && Id.Length > 1 && Id[0] == 'M' && char.IsAsciiDigit(Id[1])) Amount = Numbers.Of(count);
        else Count = count;
    }
}
