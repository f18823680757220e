using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What a level of the house brings: things, new places with the way there, and what else changes.</summary>
public sealed class UIPanelReward : Element
{
    const float Side = 112, Gap = 12, Middle = 556, Line = 62;
    const int Things = 5, Places = 4;

    readonly Label _levelText = new("", Ink.Body, true), _newText = new("新开放", Ink.Body, true);
    readonly UIProp[] _itemList = [.. Enumerable.Range(0, Things).Select(_ => new UIProp())];
    readonly Way[] _ways = [.. Enumerable.Range(0, Places).Select(i => new Way().Box(Middle + 24, 68 + i * Line, 340, Line))];
    readonly Paragraph _descText = new("", Ink.Note);
    readonly Part _rule = new Rule();

    public UIPanelReward()
    {
        Add(new Ground().Fill());
        Add(_levelText.At(28, 18));
        Add(_newText.At(Middle + 28, 18));
        Add(_rule);
        Add(_descText);
        foreach (var item in _itemList) Add(item);
        foreach (var way in _ways) Add(way);
    }

    public void SetRewardInfo(int level)
    {
        var tables = ConfigManager.Instance;
        if (tables.GetCfgApartmentLevel(level) is not { } row) return;
        _levelText.Text = $"<color=#E44E36>{level}级</color>奖励内容";
        var rewards = tables.GetReward(row.reward).items;
        float side = Math.Min(Side, (Middle - 52 + Gap) / Math.Max(1, rewards.Count) - Gap);
        for (int i = 0; i < Things; i++)
        {
            _itemList[i].Active = i < rewards.Count;
            if (i >= rewards.Count) continue;
            _itemList[i].Box(28 + i * (side + Gap), 72 + (Side - side) / 2, side, side);
            _itemList[i].Show(rewards[i]);
            // In so small a cell the letters of the grade would hide the thing.
            (_itemList[i].Amount, _itemList[i].Quality) = (Numbers.Brief(rewards[i].itemNum), Quality.N);
        }
        int ways = 0;
        for (int i = 0; i < row.unlock.Count && ways < Places; i++)
            if (NameOf(row.unlock[i]) is { Length: > 0 } name) _ways[ways++].Show(SignOf(row.unlock[i]), name, i < row.jump.Count ? Jump(row.jump[i], row.unlock[i]) : null);
        for (int i = 0; i < Places; i++) _ways[i].Active = i < ways;
        _newText.Active = _rule.Active = ways > 0;

        float top = 72 + Math.Max(Side + 20, ways * Line);
        _descText.Text = string.Join('\n', row.ability.Select(a => GameTexts.ToColoredString(tables.GetCfgContext(a))));
        _descText.Box(28, top, Width - 56, 0);
        _rule.Box(Middle, 26, 3, top - 40);
        Height = top + _descText.HeightFor(Width - 56) + 22;
    }

    const string Market = "A14";

    // Cans are bought there before.
    static string NameOf(string opened) => opened == Market ? "大市场的种子店" :
        ConfigManager.Instance.GetCfgArea(opened)?.Name ?? ConfigManager.Instance.GetCfgWork(opened, 1)?.Name ?? GoodsOf(opened)?.Name ?? ConfigManager.Instance.GetCfgShop(opened)?.Name ?? "";

    /// <summary>What is neither a place nor a post is called as in the shop that opens it.</summary>
    static CfgShopGoods? GoodsOf(string opened) =>
        ConfigManager.Instance.GetCfgSwitchByUnlockId(opened) is { } row ? ConfigManager.Instance.GetCfgShopGoodsByReward(row.id) : null;

    static string SignOf(string opened) => opened switch
    {
        Opens.FacilityBench => "signs/bench-facility",
        Opens.FurnitureBench => "signs/bench-furniture",
        Opens.ClothesBench => "signs/bench-clothes",
        _ when ConfigManager.Instance.GetCfgArea(opened) is { } place => (AreaScene.Read(place.enumArea) ?? new()).sign,
        _ => GoodsOf(opened) != null ? "signs/lock-open" : $"signs/work-{opened}",
    };

    static Action Jump(int code, string opened) => () => StaticData.DoJump(code, opened);

    sealed class Ground : Part
    {
        protected override void Paint(SkiaSharp.SKCanvas c) => Ink.Fill(c, Rect, 28, Pal.Sand.Light);
    }

    sealed class Rule : Part
    {
        protected override void Paint(SkiaSharp.SKCanvas c) => Ink.Fill(c, Rect, 1, Pal.Sand.Dark);
    }

    /// <summary>A place that opens; with an arrow when one can go there.</summary>
    sealed class Way : Control
    {
        readonly Picture sign = new Picture().Box(0, 9, 44, 44);
        string name = "";

        public Way() => Add(sign);

        public void Show(string sign, string name, Action? go)
        {
            this.sign.Source = sign;
            (this.name, Tapped) = (name, go);
            Changed();
        }

        public override string Says => name;

        protected override void Paint(SkiaSharp.SKCanvas c)
        {
            if (Risen + Sunk > 0) Ink.Fill(c, Rect, 16, Pal.Cream.Light.WithAlpha((byte)(255 * Math.Min(1, Risen + Sunk))));
            Ink.Fitted(c, name, 58, Height / 2, Ink.Body, Width - 106, Pal.Ink);
            if (Tapped != null) Ink.Sign(c, Sign.Next.Path, Ink.Around(Width - 26, Height / 2, 30, 30), Pal.Muted, 14);
        }
    }
}
