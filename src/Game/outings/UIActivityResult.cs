using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>They are back: who likes whom how much better.</summary>
public sealed class UIActivityResult : Panel<UIActivityResult>
{
    readonly record struct Pair(string One, string Other, int Change);

    readonly Print _back = new Print().Fill();
    readonly OutingCar _skel = new OutingCar().Box(150, 76, 623, 319);
    readonly Paragraph _words = new("") { Align = Place.Top };
    ListView<PairRow> _scroll = null!;
    List<Pair> _data = [];

    static ApartmentData House => GameManager.selfGame.Apartment;

    protected override Element View() => new Window("玩得开心吗", height: 1240)
    {
        new Element { _back, _skel }.Sized(828, 420).Centred(),
        _words,
        (_scroll = new ListView<PairRow> { OnFill = (row, i) => row.Show(_data[i]) }),
        new Button("真好", Close, Kind.Main).Sized(420, 112).Centred(),
    };

    /// <summary>Whoever learns something or sees two marry reads it afterwards, and at home.</summary>
    protected override void Appear()
    {
        if (House.activityResult == null) return;
        if (!UIManager.InTutorial && !AreaWedding.IsWatched) base.Appear();
        else GameManager.Instance.Call(() => { if (Shown == null && GameManager.SelfSave) Show(); }, 1);
    }

    protected override void Begin()
    {
        var result = House.activityResult!;
        var outing = ConfigManager.Instance.GetCfgActivity(result.actId);
        // Who has stayed in the house needs no car.
        _skel.Active = outing is not { InDoor: true };
        _back.Source = _skel.Active ? "pictures/outing-back" : outing!.res;
        // Each pair once, whoever of the two it is told of.
        _data = [.. result.ret.SelectMany(one => one.Value.Select(other => new Pair(one.Key, other.Key, other.Value)))
            .DistinctBy(p => string.CompareOrdinal(p.One, p.Other) < 0 ? (p.One, p.Other) : (p.Other, p.One))];
        _words.Text = $"{outing?.Name}结束了，{(_data.Exists(p => p.Change > 0) ? "大家走得比去的时候近一点" : "大家还是那么好")}。";
        _skel.Seat([.. _data.SelectMany(p => new[] { p.One, p.Other }).Distinct()], drives: false);
        _scroll.Reload(_data.Count);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        House.activityResult = null;
    }

    public override void Close()
    {
        base.Close();
        GameManager.selfGame.ProceedPopup();
    }

    sealed class PairRow : Plate
    {
        const string Same = "还是那么好";

        readonly Avatar one = new Avatar().Box(24, 20, 112, 112), other = new Avatar().Box(156, 20, 112, 112);
        readonly Strong gain = new Strong("").Pin(Place.TopRight, -30, 24);
        readonly Label name = new Strong("").At(300, 24);
        readonly Bar bar = new Bar(0, Pal.Coral).Box(300, 96, 580, 26);

        public PairRow()
        {
            (Body, Touchable) = (Body.Flat, false);
            foreach (var part in new Element[] { one, other, gain, name, bar }) Add(part);
        }

        protected override System.Numerics.Vector2 Natural => new(0, 152);

        public void Show(Pair pair)
        {
            foreach (var (avatar, id) in new[] { (one, pair.One), (other, pair.Other) })
                if (Portrait.Of(AgentType.Lodger, id) is { } who) avatar.Face = new Face(who.Figure, who.Skins);
            int value = House.LodgerGet(pair.One)?.GetRelation(pair.Other) ?? 0;
            var kind = ConfigManager.Instance.GetLodgerRelation(pair.One, pair.Other, value);
            gain.Text = pair.Change > 0 ? $"+{pair.Change}" : value < kind?.range[1] ? Same : ConfigManager.Instance.GetLodgerRelation(pair.One, pair.Other, value + 1)?.Id switch
            {
                // One of them loves somebody else.
                CfgRelation.Lovers => "做好朋友也很好",
                CfgRelation.Couple => "等一个天台的心愿",
                _ => Same,
            };
            name.Text = $"{kind?.Name}  {value}/{kind?.range[1]}";
            bar.Value = kind == null ? 0 : value / (double)Math.Max(1, kind.range[1]);
        }
    }
}
