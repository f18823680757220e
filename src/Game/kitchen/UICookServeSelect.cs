using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using static Lamplight.Game.AgentData;

namespace Lamplight.Game;

/// <summary>Who is invited to a dish: one lodger or two.</summary>
public sealed class UICookServeSelect : UIBaseFullRect
{
    const int MostGuests = 2;

    ListView<Guest> _lodgers = null!;
    Button _btnStart = null!;
    Heading _dish = null!;
    CfgFood _food = null!;
    List<AgentLodgerData> _lodgerData = [];
    readonly List<string> _selected = [];

    protected override Element View() => new Page("请谁来吃")
    {
        (_dish = new Heading("")),
        (_lodgers = new ListView<Guest> { OnFill = OnFill, OnTap = OnLodgerSelect }),
        new Row(equal: true) { (_btnStart = new Button("开饭", OnStartClick, Kind.Main)).Sized(0, 112) },
    };

    public override void Open(params object[] args)
    {
        _food = (CfgFood)args[0];
        base.Open(args);
        _selected.Clear();
        _lodgerData = [.. GameManager.game.Apartment.GetAllLiveInLodgers()
            .Where(l => l.state is not (State.CheckIn or State.SickBed or State.Activity or State.WeddingMain or State.Travel)).OrderBy(l => l.templateID)];
        _lodgers.Reload(_lodgerData.Count);
        Refresh();
    }

    public override void Refresh()
    {
        _lodgers.Refresh();
        _dish.Text = ConfigManager.Instance.GetCfgProp(_food.foodId)?.Name ?? "";
        _dish.Note = $"已邀请 {_selected.Count}/{MostGuests}";
        _btnStart.Why = _selected.Count > 0 ? null : "先选一位住客吧";
    }

    void OnFill(Guest row, int index)
    {
        var lodger = _lodgerData[index];
        row.Face = new Avatar(new Face("lodger", LodgerLook.SkinsOf(lodger.LodgerConfig, clothes: lodger.clothes)));
        (row.Text, row.Note) = (lodger.Name, $"饱食度 {lodger.Satiety}");
        row.Mark.Active = _selected.Contains(lodger.template);
    }

    void OnLodgerSelect(Guest row)
    {
        var lodger = _lodgerData[_lodgers.IndexOf(row)].template;
        if (!_selected.Remove(lodger))
        {
            if (_selected.Count >= MostGuests) { UIManager.ShowHint("最多选择两个住客哦", 3); return; }
            _selected.Add(lodger);
        }
        Refresh();
    }

    void OnStartClick()
    {
        Close();
        UIManager.Hide(UIType.CookServe);
        GameRenderManager.Instance.ShowArea(EnumArea.ServeRoom);
        GameManager.game.Apartment.StartCookServe(_food.recipeId, [.. _selected]);
    }

    sealed class Guest : ListRow
    {
        public readonly Picture Mark = new Picture("signs/tick").Sized(56, 56);
        public Guest() { Arrow = false; Add(Mark); }
    }
}
