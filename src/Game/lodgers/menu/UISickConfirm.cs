using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody has fallen ill. Who sees it for the first time is told what helps.</summary>
public sealed class UISickConfirm : Panel<UISickConfirm, string>
{
    readonly LodgerPicture _agent = new LodgerPicture(28, stage: true).Sized(420, 440);
    readonly Label _words = new("", Ink.Body) { Wrap = true, Align = Place.Centre };

    protected override Element View() => new Window("有人病了", 820)
    {
        _agent.Centred(),
        _words,
        new Row(equal: true) { new Button("送点药", OnOkClick, Kind.Main).Sized(0, 112) },
    };

    public override void Refresh()
    {
        if (ConfigManager.Instance.GetCfgLodger(What) is not { } row) return;
        _agent.Show(row, "jichu/nanguo");
        _words.Text = $"{row.Name}不太舒服，躺着不想动。给{row.Pronoun}送点药吧。";
    }

    public void OnOkClick()
    {
        Close();
        UISendBox.Show(new(What, Kind: UISendBox.GiftCatergry.Drug));
    }
}
