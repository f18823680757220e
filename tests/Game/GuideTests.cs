using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Tests.Play;

namespace Lamplight.Tests.Game;

public sealed class GuideTests
{
    [Fact]
    public void The_book_is_read_from_its_contents_and_back()
    {
        using var player = new Player();
        player.Tap("攻略");
        player.See("第 1/32 页");
        player.SeeNot("目录");
        player.Picture("guide");
        player.Tap("会叮当的罐子");
        player.Wait(0.4f);
        player.Picture("guide-page");
        player.Tap("目录");
        player.Wait(0.4f);
        player.See("第 1/32 页");
        player.NoErrors();
    }

    [Fact]
    public void Films_are_shown_one_after_the_other()
    {
        using var player = new Player();
        player.Tap("攻略");
        player.TapAt(InView.MiddleOf(UIGuide.Shown!.All<Round>().Last()));
        player.Wait(0.4f);
        player.TapAt(InView.MiddleOf(UIGuide.Shown.All<Button>().First(film => film.Says == "看影片")));
        player.Wait(2);
        player.Picture("guide-film");
        player.See("先垫垫");
        player.SeeNot("再看一遍");
        player.Wait(6);
        player.See("再看一遍");
        player.Tap("previous");
        player.See("松一点，紧一点");
        player.Tap("close");
        Assert.Null(UIGuideContent.Shown);
        player.NoErrors();
    }
}
