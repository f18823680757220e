using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody on the way has a question. One of two answers helps him; for some it takes a thing that the team has with it.</summary>
public sealed class UIExploreTask : Panel<UIExploreTask, (string Car, string Event)>
{
    readonly Picture _area = new Picture { Fit = Fit.Cover, Clips = true }.Fill(), _image = new Picture().Pin(Place.Bottom, 0, -20).Sized(320, 320);
    readonly UIAgentInfo _agent = new UIAgentInfo().Pin(Place.Bottom, 0, -10).Sized(380, 390);
    readonly Paragraph _text = new();
    readonly UIProp _item = new();
    readonly Note _itemName = new();
    Row _needs = null!, _answers = null!;
    Button _btnConfirm = null!, _btnCancel = null!, _done = null!;

    static ConfigManager Tables => ConfigManager.Instance;
    CarrierInfo? Car => GameManager.selfGame._exploreData.GetCarByID(What.Car);
    CfgExploreEvent Event => Tables.GetCfgExploreEvent(What.Event)!;
    CfgAdvTask Task => Tables.GetCfgAdvTask(Event.task)!;

    protected override Element View() => new Window("有人拦路", 940)
    {
        new Element { _area, _image, _agent }.Sized(828, 420).Centred(),
        _text,
        (_needs = new Row(20) { _item.Sized(112, 112), _itemName }),
        (_answers = new Row(24, equal: true) { (_btnConfirm = new Button("", () => OnSelectionClick(true))).Sized(0, 112),
            (_btnCancel = new Button("", () => OnSelectionClick(false))).Sized(0, 112) }),
        (_done = new Button("知道了", Close, Kind.Main)).Sized(420, 112).Centred(),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        Sky.Follow(this, ShowLand);
    }

    void ShowLand() => _area.Source = Sky.Outdoors(Tables.GetCfgExploreArea(Event.areaId)?.Land ?? "");

    protected override void Begin()
    {
        ShowLand();
        (_image.Source, _image.Active) = (Task.texture, Task.texture != "");
        _agent.Show(Task.npcId == "" ? null : Portrait.Of(AgentType.NPC, Task.npcId));
        _text.Text = GameTexts.ToColoredString(Task.Text("text"));
        (_btnConfirm.Text, _btnCancel.Text) = (Task.Text("right"), Task.Text("exit"));
        _needs.Active = Task.needItem != "";
        if (_needs.Active)
        {
            _item.Show(new PropData(Task.needItem, 0));
            _itemName.Text = $"要带着{Tables.GetCfgProp(Task.needItem)?.Name}";
        }
        // Which one helps can't be told from its place.
        if (Task.needItem != "" || GameManager.random.Next(2) == 0) _btnConfirm.ToBack(); else _btnCancel.ToBack();
        (_answers.Active, _done.Active) = (true, false);
    }

    public override void Refresh() { if (Car == null) Gone(); }

    void OnSelectionClick(bool confirm)
    {
        if (confirm && Task.needItem != "" && Car?.HaveItem(Task.needItem) == false) { UIManager.ShowHint("探险小队没有携带这个道具呀", 3); return; }
        GameManager.network.AdvOutInteract(What.Car, What.Event, confirm, () =>
        {
            var result = Task.Text(confirm ? "rightText" : "exitText");
            if (result == "") { Hide(); return; }
            _text.Text = GameTexts.ToColoredString(result);
            (_answers.Active, _needs.Active, _done.Active) = (false, false, true);
        });
    }
}
