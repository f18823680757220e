using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Whom a lodger is closest to. Whoever he loves comes first.</summary>
public sealed class UILodgerRelation : Panel<UILodgerRelation, string>
{
    const int Closest = 5;

    readonly UIAgentInfo _relationAgent = new UIAgentInfo().Sized(220, 260);
    readonly Strong _name = new("");
    readonly Note _count = new("");
    readonly Empty _empty = new("还没和谁熟起来", "多住几天，楼道里总会遇上");
    ListView<BondRow> _relations = null!;
    List<Bond> _data = [];

    protected override Element View() => new Window("关系", height: 1500)
    {
        new Card { _relationAgent, new Column(12) { _name, _count }, new Space(), new Button("所有人", OnScrollClick).Sized(180, 68) },
        (_relations = new ListView<BondRow> { OnFill = (row, i) => row.Show(_data[i]), OnTap = row => Show(row.Other) }),
        _empty,
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnLodgerDetailRelationChange, Refresh);
    }

    public override void Refresh()
    {
        if (GameManager.game.Apartment.LodgerGet(What, true) is not { } lodger) { Gone(); return; }
        _relationAgent.Show(AgentType.Lodger, What);
        var all = Bond.All(lodger).FindAll(b => b.Value > 0);
        (_name.Text, _count.Text) = (lodger.Name, $"和 {all.Count} 位邻居有交情");
        _data = [.. all.Take(Closest)];
        _relations.Reload(_data.Count);
        (_relations.Active, _empty.Active) = (_data.Count > 0, _data.Count == 0);
    }

    void OnScrollClick()
    {
        // He may have moved out since.
        if (GameManager.game.Apartment.LodgerGet(What, true) != null) UILodgerRelationAll.Show(What);
        else UIManager.ShowHint("住客在公寓里时才能查看呀", 3);
    }
}

/// <summary>What a lodger is to everybody in the house, by what they are to each other.</summary>
public sealed class UILodgerRelationAll : Panel<UILodgerRelationAll, string>
{
    static readonly int[] levels = [-1, 0, 1, 2, 3, Bond.Married];

    readonly Empty _empty = new("这里还没有人");
    Chips _tabs = null!;
    ListView<BondRow> _relationScroll = null!;
    List<Bond> _data = [];

    protected override Element View() => new Window("和所有人的关系", height: 1500)
    {
        (_tabs = new Chips([.. levels.Select(Words.GetLodgerRelationLevelStr)]) { OnSelect = _ => Refresh() }),
        (_relationScroll = new ListView<BondRow> { OnFill = (row, i) => row.Show(_data[i]), OnTap = OnLodgerClick }),
        _empty,
    };

    void OnLodgerClick(BondRow row)
    {
        Close();
        UILodgerRelation.Show(row.Other);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnLodgerDetailRelationChange, Refresh);
    }

    /// <summary>Opens where the closest ones are.</summary>
    protected override void Begin()
    {
        if (GameManager.game.Apartment.LodgerGet(What, true) is { } lodger) _tabs.Selected = Math.Max(0, Array.IndexOf(levels, Bond.All(lodger).FirstOrDefault()?.Level ?? 0));
    }

    public override void Refresh()
    {
        if (GameManager.game.Apartment.LodgerGet(What, true) is not { } lodger) { Gone(); return; }
        int level = levels[Math.Max(0, _tabs.Selected)];
        _data = Bond.All(lodger).FindAll(b => level < 0 ? b.Level < 0 : b.Level == level);
        _empty.Hint = level switch { Bond.Married => "恋人想好了，会来请你帮忙求婚", > 0 => "一起出游、实现两个人的心愿，慢慢就近了", < 0 => "没有合不来的邻居，真好", _ => "" };
        _relationScroll.Reload(_data.Count);
        (_relationScroll.Active, _empty.Active) = (_data.Count > 0, _data.Count == 0);
    }
}

/// <summary>What one lodger feels for another.</summary>
sealed record Bond(AgentLodgerData One, AgentLodgerData Other)
{
    public const int Married = 4;

    public int Value => One.GetRelation(Other.template);
    /// <summary>From -2, disgust, to 4, married.</summary>
    public int Level => StaticData.GetLodgerRelationLevel(Value, One.LodgerConfig.gender == Other.LodgerConfig.gender);
    public CfgRelation? Row => ConfigManager.Instance.GetLodgerRelation(One.template, Other.template, Value);

    /// <summary>All neighbours, the closest first.</summary>
    public static List<Bond> All(AgentLodgerData lodger) =>
        [.. GameManager.game.Apartment.GetAllLiveInLodgers().Where(l => l != lodger).Select(l => new Bond(lodger, l)).OrderByDescending(b => b.Level > 2).ThenByDescending(b => b.Value)];
}

sealed class BondRow : Plate
{
    /// <summary>Where most relations end. Some go further, and their bar stays full.</summary>
    const int Full = 100;

    readonly Avatar face = new Avatar().Box(24, 20, 112, 112);
    readonly Angry angry = new Angry().Box(24, 20, 112, 112);
    readonly Picture sign = new Picture().Box(160, 24, 44, 44);
    readonly Strong name = new Strong("").At(216, 22), value = new Strong("").Pin(Place.TopRight, -30, 22);
    readonly Bar bar = new Bar().Fill(160, 96, 30, 30);

    public BondRow()
    {
        Body = Body.Flat;
        foreach (var part in new Element[] { face, angry, sign, name, value, bar }) Add(part);
    }

    public string Other { get; private set; } = "";
    public override string Says => name.Text;
    protected override Vector2 Natural => new(0, 152);

    public void Show(Bond bond)
    {
        Other = bond.Other.template;
        face.Face = bond.Other.Face;
        face.Alpha = (angry.Active = bond.Level < 0) ? 0.5f : 1;
        sign.Source = bond.Row is { } row ? $"icons/relation-{row.Id[1..]}" : "";
        name.Text = $"{bond.Other.Name}  {bond.Row?.Name}";
        value.Text = bond.Value > Full ? Numbers.Of(bond.Value) : Numbers.Part(bond.Value, Full);
        (bar.Value, bar.Tone) = (Math.Min(1, Math.Abs(bond.Value) / (double)Full), bond.Value < 0 ? Pal.Brick : Pal.Leaf);
    }
}

/// <summary>A cross little mark that hops about over somebody's face.</summary>
sealed class Angry : Element
{
    const float Rate = 2, Side = 48;

    readonly Picture mark = new Picture("signs/hint-anger").Sized(Side, Side);

    public Angry()
    {
        Touchable = false;
        Add(mark);
    }

    protected override void OnActivated()
    {
        Hop();
        if (Motion.Less) return;
        Repeat(Hop, Rate, Rate);
        AtEnd(() => StopRepeating(Hop));
    }

    void Hop()
    {
        mark.At(GameManager.random.NextSingle() * (Width - Side), GameManager.random.NextSingle() * (Height - Side));
        if (!Motion.Less) mark.PunchScale(0.2f, 0.25f);
    }
}
