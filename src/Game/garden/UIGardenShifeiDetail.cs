using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>How much of a fertiliser a plant gets. It is fed only once, so what takes long may get several portions together.</summary>
public sealed class UIGardenShifeiDetail : Panel<UIGardenShifeiDetail, (string Kind, int Ground, string Food)>
{
    readonly UIProp _item = new();
    readonly Paragraph _desc = new() { Align = Place.Top };
    readonly Strong _seedTime = new();
    readonly Note _time = new();
    readonly Stepper _selectNum = new();
    Button _btnConfirm = null!, _most = null!;

    static int Seconds(string food) => ConfigManager.Instance.GetCfgFertilizer(food)!.subMins * 60;
    Plot? Plot => GameManager.game._plantData.Find(What.Kind, What.Ground);

    /// <summary>So many are of use; the last one may reach beyond the harvest.</summary>
    public static int Most(Plot plot, string food) => Math.Min(GameManager.game._bag.GetPropAmount(food), (int)(plot.RemainTime / Seconds(food)) + 1);

    protected override Element View()
    {
        _selectNum.OnChange = _ => RefreshNum();
        return new Dialog("施肥", _btnConfirm = new Button("确定", OnConfirmClick, Kind.Main) { Costs = true }) { _item.Sized(150, 150).Centred(),
            _desc, _seedTime.Centred(), new Row(24) { _selectNum.Sized(420, 0), (_most = new Button("最多", OnMostClick)).Sized(0, 68) }.Centred(), _time.Centred() };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        EverySecond(Refresh);
    }

    protected override void Begin()
    {
        _selectNum.Value = 1;
        _item.Show(What.Food);
        _desc.Text = $"消耗一次{ConfigManager.Instance.GetCfgProp(What.Food)?.Name}可加速{Seconds(What.Food) / 60}分钟";
    }

    public override void Refresh()
    {
        if (Plot is not { } plot) { Gone(); return; }
        _seedTime.Text = plot.IsGrowing ? $"地块{Numbers.Left(plot.RemainTime)}" : "地块可收获";
        _selectNum.Most = Most(plot, What.Food);
        _btnConfirm.Why = plot is { IsGrowing: true, su: 0 } ? null : "现在不用施肥";
        RefreshNum();
    }

    void RefreshNum()
    {
        _time.Text = $"一共加速 <color=#d77045>{Numbers.Left(_selectNum.Value * Seconds(What.Food))}</color>?";
        _most.Why = _selectNum.Value < _selectNum.Most ? null : "已经是最多了";
    }

    void OnMostClick()
    {
        _selectNum.Value = _selectNum.Most;
        RefreshNum();
    }

    void OnConfirmClick()
    {
        var (kind, place, food) = What;
        GameManager.network.PlantSpeedUp(Plot!, food, _selectNum.Value);
        (GameRenderManager.Instance.CurrentArea as AreaGarden)?.Grounds.Find(g => g.Kind == kind && g.Pos == place)?.Feed();
        Close();
    }
}
