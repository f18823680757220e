using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What can be in the cans, and how often.</summary>
public abstract class CanInfo<TSelf> : Panel<TSelf> where TSelf : CanInfo<TSelf>
{
    readonly HashSet<string> _expandState = [];
    readonly Paragraph _desc = new() { Align = Place.Top };
    readonly Label _odds = new("", Ink.Body, true);
    ListView<PrizeRow> _scroll = null!;
    List<PrizeLine> _lines = [];

    protected static ConfigManager Tables => ConfigManager.Instance;
    protected abstract string Pool { get; }
    protected virtual string Title => "罐头里有什么";
    /// <summary>What there is to say of chances that no heading tells.</summary>
    protected virtual string Odds(double[] chances) => "";
    protected abstract IEnumerable<PrizeLine> Lines(double[] chances, Predicate<string> open);

    protected override Element View() => new Window(Title)
    {
        _desc,
        _odds.Centred(),
        (_scroll = new ListView<PrizeRow>(make: () => new PrizeRow(OnExpand))
        {
            OnFill = (row, i) => row.Show(_lines[i], _lines[i].Suit is { } suit && _expandState.Contains(suit.id)),
            HeightOf = i => PrizeRow.HeightOf(_lines[i]),
        }),
    };

    protected override void Begin()
    {
        var pool = Tables.GetCfgDrawPool(Pool)!;
        _desc.Text = GameTexts.ToColoredString(pool.desc);
        _odds.Text = Odds(Chances);
        _odds.Active = _odds.Text != "";
        _scroll.ScrollTo(0);
    }

    public override void Refresh()
    {
        _lines = [.. Lines(Chances, _expandState.Contains)];
        _scroll.Reload(_lines.Count);
    }

    double[] Chances => Tables.GetCfgDrawPool(Pool) is { } p ? [p.prob1, p.prob2, p.prob3, p.prob4] : [];

    void OnExpand(PrizeLine line)
    {
        if (!_expandState.Remove(line.Suit!.id)) _expandState.Add(line.Suit.id);
        Refresh();
    }

    /// <summary>Never more than it is; the rest of a sum may lie a hair below a whole number.</summary>
    protected static string Percent(double chance) => $"{Math.Floor(chance * 10_000 + 1e-6) / 100:0.##}%";
    protected static string ThingOf(CfgDraw prize) => prize.curMap.Keys.FirstOrDefault() ?? prize.itemMap.Keys.FirstOrDefault() ?? Tables.GetCfgClerk(prize.clerk)?.needItem ?? "";
    protected static IEnumerable<PrizeLine> Rows(IEnumerable<string> things) => things.Chunk(PrizeRow.Across).Select(four => new PrizeLine(Things: four));
}

/// <summary>The cans with clerks: all prizes, grade by grade.</summary>
public sealed class UIStoreCanInfo : CanInfo<UIStoreCanInfo>
{
    static readonly string[] grades = ["特等奖", "一等奖", "二等奖", "三等奖", "四等奖"];

    protected override string Pool => CfgDrawPool.Cans;

    protected override IEnumerable<PrizeLine> Lines(double[] chances, Predicate<string> open)
    {
        for (int grade = 1; grade <= grades.Length; grade++)
        {
            var prizes = Tables.GetCfgDrawItemListByPoolIdAndRlv(Pool, grade);
            if (prizes.Count == 0) continue;
            yield return new($"{grades[grade - 1]}({prizes.Count})", Percent(grade <= chances.Length ? chances[grade - 1] : 1 - chances.Sum()));
            foreach (var four in prizes.Chunk(PrizeRow.Across)) yield return new(Things: [.. four.Select(p => p.clerk != "" ? p.clerk : ThingOf(p))]);
        }
    }
}

/// <summary>The cans with furniture: three suits, clothes, and bells where none of them comes out.</summary>
public sealed class UIStoreCanJackpotInfo : CanInfo<UIStoreCanJackpotInfo>
{
    protected override string Pool => CfgDrawPool.HouseCans;

    protected override string Odds(double[] chances) => $"<color=#D77045>小铃铛</color>概率：{Percent(1 - chances.Sum())}";

    protected override IEnumerable<PrizeLine> Lines(double[] chances, Predicate<string> open)
    {
        var pool = Tables.GetCfgDrawPool(Pool)!;
        yield return new("家具");
        foreach (var (i, id) in new[] { pool.fur1, pool.fur2, pool.fur3 }.Index())
        {
            if (Tables.GetCfgTheme(id) is not { } suit) continue;
            yield return new(Note: $"{Percent(chances[i])}概率可获得任意一件", Suit: suit);
            if (!open(id)) continue;
            foreach (var row in Rows(Tables.GetCfgFurnitureBySuit(id).Where(f => f.cat != 7).Select(f => f.Id))) yield return row;
        }
        yield return new("服装", Percent(chances[3]));
        foreach (var row in Rows(Tables.GetCfgDrawItemListByPoolIdAndRlv(Pool, 1).Select(ThingOf))) yield return row;
    }
}

/// <summary>The machine of the star festival.</summary>
public sealed class UIStarMachineInfo : CanInfo<UIStarMachineInfo>
{
    protected override string Pool => StarMachine.Pool;
    protected override string Title => "星签机里有什么";

    protected override void OnActivated()
    {
        base.OnActivated();
        this.EndsWith(UIQixi.Festival);
    }

    protected override IEnumerable<PrizeLine> Lines(double[] chances, Predicate<string> open)
    {
        foreach (var (name, grade, chance) in new[] { ("家具", 1, chances[0]), ("礼物", 2, chances[1]), ("种子和香蕉", 5, 1 - chances.Sum()) })
        {
            yield return new(name, Percent(chance));
            foreach (var row in Rows(Tables.GetCfgDrawItemListByPoolIdAndRlv(Pool, grade).Select(ThingOf).Distinct())) yield return row;
        }
    }
}
