using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Asks a new player for a name, and others whether they want another one.</summary>
public sealed class UISetUserName : UIBaseFullRect
{
    readonly Field _nameInput = new("名字", StaticData.LongestName);
    bool _popup;

    protected override Element View() => new Dialog("怎么称呼你？", new Button("随便起一个", RandomName, icon: "signs/game-dice"), new Button("就叫这个", OnDoClick, Kind.Main))
    {
        new Paragraph("门口的牌子会写上它，朋友来串门时也看得到。"),
        _nameInput,
        new Space(8),
    };

    /// <summary>With any argument it is the first of the panels after a login.</summary>
    public override void Open(params object[] args)
    {
        base.Open(args);
        _popup = args.Length > 0;
        _nameInput.Text = GameManager.selfGame._nickName;
        if (_nameInput.Text == "") RandomName();
    }

    public override void Hide()
    {
        base.Hide();
        if (_popup) GameManager.selfGame.ProceedPopup();
    }

    void RandomName() => _nameInput.Text = ConfigManager.Instance.GetRandomPlayerName();

    void OnDoClick()
    {
        var name = _nameInput.Text.Trim();
        if (name == "") return;
        GameManager.network.InfoSetName(name, ended: () =>
        {
            if (GameManager.selfGame._nickName == name) Close();
            else if (!GameManager.network.Explained) Toast.Show("名字设定失败，请重试");
        });
    }
}
