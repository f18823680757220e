using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class UpgradePanel<TSelf, T>
{
    const int MostLines = 4, MostCosts = 6;

    readonly Paragraph[] _descItems = [.. Enumerable.Range(0, MostLines).Select(_ => new Paragraph())];
    readonly Requirement[] _requireItems = [.. Enumerable.Range(0, MostCosts).Select(_ => new Requirement())];
    readonly Requirement _aptLv = new();
    Window _window = null!;
    readonly FigureView _figure = new();
    Picture _unlockImg = null!;
    Button _btnConfirm = null!;

    protected override Element View()
    {
        var desc = new Column(12);
        foreach (var line in _descItems) desc.Add(line);
        var needs = new Column(12) { _aptLv };
        foreach (var row in _requireItems) needs.Add(row);
        _unlockImg = new Picture { _figure.Fill() };
        return _window = new Dialog("", new Button("再想想", Close), _btnConfirm = new Button("", OnConfirmClick, Kind.Main) { Costs = true })
        {
            new Card(gap: 32) { _unlockImg.Sized(200, 200), desc },
            new Heading("需要"),
            needs,
            new Space(8),
        };
    }

    /// <summary>One thing that it takes, and how much of it is there.</summary>
    sealed class Requirement : Row
    {
        readonly Picture icon = new Picture().Sized(64, 64), tick = new Picture("signs/done").Sized(44, 44);
        readonly Label name = new("", Ink.Body), amount = new("", Ink.Strong, true);

        public Requirement() : base(20)
        {
            Add(icon);
            Add(name);
            Add(new Space());
            Add(amount);
            Add(tick);
        }

        public void Show(string id, int have, int need) =>
            Show(ConfigManager.Instance.GetCfgProp(id)?.iconRes ?? "", ConfigManager.Instance.GetCfgProp(id)?.Name ?? id, have, need);

        public void Show(string picture, string text, int have, int need)
        {
            (icon.Source, name.Text, amount.Text) = (picture, text, Numbers.Part(have, need));
            amount.Colour = have < need ? Pal.Brick.Dark : Pal.Ink;
            tick.Alpha = have < need ? 0 : 1;
        }
    }
}
