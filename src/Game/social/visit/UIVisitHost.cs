using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>What the fairy at the door keeps for the host: the guest book, the greeting, and new looks.</summary>
public sealed class UIVisitHost : Panel<UIVisitHost>
{
    readonly ListRow _notes = new(new Picture("signs/guest-book"), "留言簿", "", () => UIVisitHostNote.Show());
    readonly ListRow _welcome = new(new Picture("signs/welcome"), "欢迎语", "", () => UIVisitHostSetting.Show());

    protected override Element View() => new Window("迎客小精灵", 940)
    {
        _notes,
        _welcome,
        new ListRow(new Picture("signs/fairy"), "换小精灵", "门口迎客，出门作伴", () => UIVisitSkin.Show()),
        new ListRow(new Picture("signs/visit"), "旅人衣帽间", "出门串门时的样子", () => UIStoreVisitSkin.Show()),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnChatNoteChange, EnumEvent.OnVisitGiftChange);
    }

    protected override void Begin() => GameManager.network.VisitWelcomeData(Refresh);

    public override void Refresh()
    {
        var own = GameManager.selfGame;
        int eggs = own._visitGifts.Sum(g => g.gift.Values.Sum(e => e.Count));
        _notes.Dot = eggs > 0;
        _notes.Note = eggs > 0 ? $"有{eggs}个蛋等你打开" : "谁来过，留下了什么";
        _welcome.Note = own.VisitStr;
    }
}
