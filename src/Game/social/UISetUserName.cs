using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Changes the names of the house and of the player, and asks for them where there are none yet.</summary>
public sealed class UISetUserName : UIBaseFullRect
{
    readonly Field _nameInput = new("公寓的名字", StaticData.LongestName), _ownInput = new("你的名字", StaticData.LongestName);
    bool _popup;

    static GameData Own => GameManager.selfGame;

    protected override Element View() => new Dialog("起个名字", new Button("随便起一个", RandomName, icon: "signs/game-dice"), new Button("就叫这个", OnDoClick, Kind.Main))
    {
        new Paragraph("门口的牌子，朋友来串门时也看得到："),
        _nameInput,
        new Paragraph("住在里面的你："),
        _ownInput,
        new Space(8),
    };

    /// <summary>With any argument it is the first of the panels after a login.</summary>
    public override void Open(params object[] args)
    {
        base.Open(args);
        _popup = args.Length > 0;
        RandomName();
        if (Own._nickName != "") _nameInput.Text = Own._nickName;
        if (Own.PlayerName != "") _ownInput.Text = Own.PlayerName;
    }

    public override void Hide()
    {
        base.Hide();
        if (_popup) Own.ProceedPopup();
    }

    void RandomName()
    {
        _nameInput.Text = ConfigManager.Instance.GetRandomHouseName();
        _ownInput.Text = ConfigManager.Instance.GetRandomPlayerName();
    }

    void OnDoClick()
    {
        string name = _nameInput.Text.Trim(), own = _ownInput.Text.Trim();
        if (name == "") return;
        GameManager.network.InfoSetName(name, own: own, ended: () =>
        {
            if (Own._nickName == name) Close();
            else if (!GameManager.network.Explained) Toast.Show("名字设定失败，请重试");
        });
    }
}
