using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Asks a new player for a name, and others whether they want another one.</summary>
public sealed class UISetUserName : UIBaseFullRect
{
    readonly Field _nameInput = new("名字", StaticData.LongestName);
    Dialog _window = null!;

    protected override Element View() => _window = new Dialog("怎么称呼你？", new Button("随便起一个", RandomName, icon: "signs/game-dice"), new Button("就叫这个", OnDoClick, Kind.Main))
    {
        new Paragraph("门口的牌子会写上它，朋友来串门时也看得到。"),
        _nameInput,
        new Space(8),
    };

    public override void Open(params object[] args)
    {
        base.Open(args);
        _nameInput.Text = GameManager.selfGame._nickName;
        if (_nameInput.Text == "") RandomName();
    }

    void RandomName() => _nameInput.Text = ConfigManager.Instance.GetRandomPlayerName();

    void OnDoClick()
    {
        var name = _nameInput.Text.Trim();
        if (name == "") return;
        GameManager.network.InfoSetName(name, () =>
        {
            if (GameManager.selfGame._nickName == name) Close();
            else Toast.Show("名字设定失败，请重试");
        });
    }
}
