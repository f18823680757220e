using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Changes the names of the house and of the player, and asks for them where there are none yet. It may be the first in the row of panels after a login.</summary>
public sealed class UISetUserName : Panel<UISetUserName, bool>
{
    readonly Field _nameInput = new("公寓的名字", StaticData.LongestName), _ownInput = new("你的名字", StaticData.LongestName);

    static GameData Own => GameManager.selfGame;

    protected override Element View() => new Dialog("起个名字", new Button("随便起一个", RandomName, icon: "signs/game-dice"), new Button("就叫这个", OnDoClick, Kind.Main))
    {
        new Paragraph("门口的牌子，朋友来串门时也看得到："),
        _nameInput,
        new Paragraph("住在里面的你："),
        _ownInput,
        new Space(8),
    };

    protected override void Begin()
    {
        RandomName();
        if (Own._nickName != "") _nameInput.Text = Own._nickName;
        if (Own._ownName != "") _ownInput.Text = Own._ownName;
    }

    public override void Hide()
    {
        base.Hide();
        if (What) Own.ProceedPopup();
    }

    void RandomName()
    {
        _nameInput.Text = ConfigManager.Instance.GetRandomHouseName();
        _ownInput.Text = ConfigManager.Instance.GetRandomPlayerName();
    }

    void OnDoClick()
    {
        string name = _nameInput.Text.Trim(), own = _ownInput.Text.Trim();
        if (name == "")
        {
            Toast.Show("公寓名字不能为空噢");
            return;
        }
        if (own == "")
        {
            Toast.Show("先写个名字吧");
            return;
        }
        GameManager.network.InfoSetName(name, own: own, done: Close);
    }
}
