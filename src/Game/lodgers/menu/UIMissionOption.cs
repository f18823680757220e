using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A lodger has something on his mind: the player chooses what to talk about.</summary>
public sealed class UIMissionOption : Panel<UIMissionOption, string>
{
    Window _window = null!;
    Column _options = null!;

    protected override Element View() => _window = new Window("", 820)
    {
        new Label("想聊点什么？") { Align = Place.Centre, Colour = Pal.Muted }.Centred(),
        new Picture("foot/tea").Sized(704, 220).Centred(),
        (_options = new Column(20)),
    };

    public override void Refresh()
    {
        // He has told already.
        if (GameManager.game._lodgerMissionOption is not { opts.Count: > 0 } offer) { Gone(); return; }
        _window.Title = ConfigManager.Instance.GetCfgLodger(What)?.Name ?? "";
        _options.Refill(offer.opts.Select(topic => new Row(equal: true)
        {
            new Button(ConfigManager.Instance.GetCfgMissionOption(topic.option)?.Name ?? topic.option, () => OnOptionSelect(topic)) { Name = topic.option }.Sized(0, 112),
        }));
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnTutorialMissionSelect, ChooseFirst);
    }

    void ChooseFirst() => _options.First<Button>()?.Tap();

    void OnOptionSelect(LodgerOption.Topic topic)
    {
        var tables = ConfigManager.Instance;
        if (tables.GetCfgMissionOption(topic.option) is not { } option || tables.GetCfgLodgerPurpose(option.occurId) == null) { Close(); return; }
        var id = What;
        GameManager.network.MissionChooseOption(id, option.optGroupId, ended: () => GameManager.game.Apartment.LodgerGet(id, true)?.ProceedPurpose());
        Dismiss();
    }

    protected override void Tick() => GameManager.game.Apartment.LodgerGet(What)?._stateMachine.MovePause();
}

partial class GameData
{
    /// <summary>What the lodger who was asked last would talk about.</summary>
    public LodgerOption? _lodgerMissionOption;
}

public sealed class MISSION_LODGER_OPTIONS_Handler : NetworkHandler<LodgerOption>
{
    protected override void Handle(LodgerOption d) => GameManager.selfGame._lodgerMissionOption = d;
}

partial class NetworkManager
{
    public void MissionGetOptions(string lodger, Action? ended = null) => Request("MISSION_GET_OPTIONS", new LodgerRequestData { lodgerId = lodger }, ended: ended);
    public void MissionChooseOption(string lodger, string group, Action? ended = null) =>
        Request("MISSION_CHOOSE_OPTION", new MISSION_CHOOSE_OPTION_Data { lodgerId = lodger, group = group }, ended: ended);
}
