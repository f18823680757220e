using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody whom the player has met elsewhere would like to live in the house.</summary>
public sealed class UINewLeaseInfo : Panel<UINewLeaseInfo, (string Lodger, Action? Seen)>
{
    readonly Arrival _agent = new("有人想来住");
    readonly Label _name = new("", Ink.Big, true), _job = new() { Colour = Pal.Muted }, _waits = new() { Align = Place.Centre };
    Button _button = null!;

    /// <summary>One after the other, then the gifts that have waited.</summary>
    public static void Introduce(IEnumerable<string> lodgers)
    {
        if (lodgers.FirstOrDefault() is not { } first) { UIManager.ShowReward([]); return; }
        AudioManager.PlayAudioEffect(AudioNameEnum.Compose);
        Show((first, () => Introduce(lodgers.Skip(1))));
    }

    protected override Element View() => new Element
    {
        _agent,
        new Frame(new Column(24), 940, top: 1120) { Above = 44, Below = 58, Side = 56 }.Holding(
            _name.Centred(),
            _job.Centred(),
            _waits.Centred(),
            new Row(equal: true) { (_button = new Button("知道了", Close, Kind.Main)).Sized(0, 112) }),
    }.Fill();

    protected override void Begin()
    {
        if (ConfigManager.Instance.GetCfgLodger(What.Lodger) is not { } row) return;
        _agent.Show(row, luggage: false);
        (_name.Text, _job.Text, _waits.Text) = (row.Name, row.Job, $"{row.Pronoun}的名片放在前台，等你邀请。");
        _agent.Onward = _button;
        _button.Enabled = false;
        Call(() => _button.Enabled = true, 0.15f);
        Motion.FadeIn(_name, 0.15f).After(0.15f);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        OnBack(_button.Tap, enter: true);
    }

    public override void Hide()
    {
        base.Hide();
        var seen = What.Seen;
        What = default;
        seen?.Invoke();
    }
}
