using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What makes plants grow quicker. It goes to the plant that was touched first, then to all that it is drawn across.</summary>
public sealed class UIGardenShifei : GardenStrip<UIGardenShifei>
{
    /// <summary>The two of the first lesson.</summary>
    static readonly string[] lesson = [CfgFertilizer.Plain, CfgFertilizer.Precious];

    Shelf _items = null!;
    Empty _empty = null!;
    Button _fell = null!, _buy = null!;
    GardenGround? _ground;
    /// <summary>Portions in the hand; the bag hears of what it has given only from the server.</summary>
    int _portions;

    protected override string Title => "施肥";
    protected override string Advice => "点一下，或者拖过去";
    protected override float Reach => 150;
    protected override Element More => new Row(16) { (_fell = new Button("", OnFellClick)).Sized(0, 84), (_buy = new Button("买肥料", OnBuyClick)).Sized(0, 84) };
    protected override Element Things => new Column
    {
        (_items = new Shelf
        {
            OnTap = Use, OnLift = BeginDrag, OnOver = Drag, OnDrop = (_, at) => _finished.Count > 0 || Explain(at), OnEnd = EndDrag,
            WordOf = id => $"-{Durations.SecondsToString(60 * ConfigManager.Instance.GetCfgFertilizer(id)?.subMins ?? 0)}",
        }),
        (_empty = new Empty("没有肥料了")),
    };

    void Choose(GardenGround? ground)
    {
        _ground?.Chosen = false;
        _ground = ground;
        _ground?.Chosen = true;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        EverySecond(ShowFell);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        _ground?.Chosen = false;
    }

    public override void Refresh()
    {
        Choose(Garden?.Grounds.Find(g => g.Kind == Kind && g.Pos == What.Ground));
        ShowFell();
        _buy.Active = CanBuy;
        _empty.Hint = CanBuy ? "去种子店看看吧" : "";
        var bag = GameManager.game._bag;
        if (_items.Carried is { Length: > 0 } carried && bag.GetPropAmount(carried) == 0)
        {
            if (!UIManager.InTutorial) _items.EmptyHand();
            return;
        }
        var items = bag.GetTypeProps(PropType.Fertilizer);
        if (UIManager.IsTutorial(EnumTutorial.Plant) && items.Exists(i => lesson.Contains(i.itemType))) items = items.FindAll(i => lesson.Contains(i.itemType));
        _items.Show([.. items.OrderBy(i => i.itemType, StringComparer.Ordinal)], []);
        _items.Active = items.Count > 0;
        _empty.Active = items.Count == 0;
    }

    /// <summary>What is ripe is harvested.</summary>
    void ShowFell() => (_fell.Active, _fell.Text) = (_ground?.Plot is { IsGrowing: true } && !UIManager.InTutorial, Kind == PlantData.Trees ? "砍掉" : "铲掉");

    /// <summary>What was sown by mistake makes room again.</summary>
    internal void OnFellClick()
    {
        if (_ground?.Plot is not { IsGrowing: true } plot) return;
        var name = ConfigManager.Instance.GetCfgProp(plot.Seed!.product)?.Name;
        Ui.MessageBox.Ask(_fell.Text, $"{_fell.Text}{name}？{(plot.IsBare ? "留着它，过些时候还会结果。" : "种子就拿不回来了。")}", _fell.Text, () =>
        {
            // It may have got ripe while he thought about it.
            if (_ground?.Plot is { IsGrowing: true }) GameManager.network.PlantFell(plot, () =>
            {
                AudioManager.PlayAudioEffect(AudioNameEnum.GroundAdd);
                Close();
            });
        });
    }

    static bool Wants(GardenGround ground) => ground.Plot is { IsGrowing: true, su: 0 };

    /// <summary>For the plant that was touched before.</summary>
    void Use(string fertilizer)
    {
        if (_ground != null && Wants(_ground) && UIGardenShifeiDetail.Most(_ground.Plot!, fertilizer) > 1) UIGardenShifeiDetail.Show((_ground.Kind, _ground.Pos, fertilizer));
        else if (_ground?.Plot?.IsGrowing == true) Feed(_ground, fertilizer);
        else UIManager.ShowHint("拖到正在长的植物上吧");
    }

    /// <summary>The plant that was touched has its portion before this one.</summary>
    bool IsLater(GardenGround ground) => _ground != null && ground != _ground && Wants(_ground) && !_finished.Contains(_ground);

    void BeginDrag()
    {
        _portions = GameManager.game._bag.GetPropAmount(_items.Carried);
        Mark(ground => Wants(ground) && !IsLater(ground));
    }

    bool Explain(Vector2 at)
    {
        // A lesson shows which one it means.
        if (!UIManager.InTutorial && Passed(at) is { } ground && Wants(ground) && IsLater(ground)) UIManager.ShowHint("先喂点开的那块地，再喂别的");
        return false;
    }

    void Drag(Vector2 at)
    {
        if (Passed(at) is not { } ground || ground.Plot?.IsGrowing != true) return;
        if (IsLater(ground)) return;
        // The first lesson has one portion last for two.
        if (Wants(ground) && _portions-- <= 0 && !UIManager.InTutorial) return;
        _finished.Add(ground);
        Feed(ground, _items.Carried);
        if (ground == _ground) Mark(other => Wants(other) && !_finished.Contains(other));
    }

    static void Feed(GardenGround ground, string fertilizer)
    {
        if (!Wants(ground)) { UIManager.ShowHint("地块已经施过肥了", 3); return; }
        if (GameManager.game._bag.GetPropAmount(fertilizer) == 0) return;
        ground.Wanted = false;
        ground.Feed();
        GameManager.network.PlantSpeedUp(ground.Plot!, fertilizer);
    }
}
