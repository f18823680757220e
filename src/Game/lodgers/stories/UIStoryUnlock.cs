using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A story has come into the file of its lodger, and what he thanks with.</summary>
public sealed class UIStoryUnlock : PrizePanel<UIStoryUnlock, string>
{
    protected override Prize? PrizeFor(string id)
    {
        GameManager.storage.Hear("");
        var tables = ConfigManager.Instance;
        if (tables.GetLodgerStoryProperty(id) is not { } story || tables.GetCfgLodger(story.lodger) is not { } lodger) return null;
        AudioManager.PlayAudioEffect(AudioNameEnum.StoryUnlock);
        var thanks = new Row(20);
        foreach (var (currency, amount) in story.giveCurMap) thanks.Add(Cell.Of(currency, amount).Sized(130, 130));
        // He himself, and what the story is about.
        var teller = new Element
        {
            new UIAgentInfo().Show(Portrait.Of(lodger, "jichu/liaotian")).Fill(0, 0, 70, 0),
            new Picture(tables.GetCfgLodgerStoryPackage(story.storyPack)?.res ?? "").Sized(150, 150).Pin(Place.BottomRight, -25, -45),
        };
        var news = new StorageData.NoticeData { simple = "{0}的故事增加了", name = lodger.Key("name"), notice = story.Key("name"), lodger = lodger.id };
        GameManager.storage.AddNotice(news);
        return new Prize("新故事", teller, story.Name, news.Title, moment: Moment.Story) { Extra = thanks };
    }

    public override void Close()
    {
        foreach (var thanks in All<Cell>().Where(cell => UIManager.HasPurse(cell.Id))) UIManager.ShowMoneyEffect(true, InView.MiddleOf(thanks), count: 5, currency: thanks.Id);
        base.Close();
        GameManager.game.StartTutorial(EnumTutorial.Story, 1);
        GameManager.storage.CheckEasterEgg(CfgRedeem.Reader, GameManager.selfGame.Apartment._unlockStories.Count);
        GameManager.selfGame.ProceedPopup();
    }
}
