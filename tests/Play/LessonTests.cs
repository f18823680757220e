using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;

namespace Lamplight.Tests.Play;

/// <summary>Plays the lessons as somebody who does what he is shown.</summary>
public sealed class LessonTests
{
    static UITutorial? Panel => UIManager.GetActiveUI(UIType.Tutorial) as UITutorial;
    static (int Chapter, int Id) Step => (GameManager.selfGame.tutorialStep, GameManager.selfGame.tutorialID);
    static Vector2 Middle(Element e) => new(e.ScreenRect.MidX, e.ScreenRect.MidY);

    /// <summary>One moment of somebody who reads quickly and touches what the hand shows.</summary>
    static void Follow(Player player, UITutorial panel)
    {
        player.Wait(0.2f);
        if (panel.First<LessonSpot>() is { } thing && panel.First<Hand>() is { } hand)
        {
            if (hand.To is { } goal) player.Drag(Middle(thing), Middle(goal), 0.6f);
            else player.TapAt(Middle(thing));
        }
        else if (panel.First<UITutorialDialog>() is { } talk) player.TapAt(talk.First<Button>() is { } answer ? Middle(answer) : new(540, 700));
        else if (panel.First<UITutorialDataScrollGuide>() != null) player.Drag(new(300, 1000), new(900, 1000));
        else if (player.App.Canvas(CanvasLayer.Top).All<Button>().LastOrDefault(b => b.Kind == Kind.Main) is { } main) player.TapAt(Middle(main));
    }

    /// <summary>Plays until no lesson runs, and returns the steps.</summary>
    static List<(int Chapter, int Id)> Play(Player player)
    {
        var steps = new List<(int, int)>();
        for (int moments = 0; Panel is { } panel; moments++)
        {
            Assert.True(moments < 900, $"stuck at {Step}");
            if (steps.LastOrDefault() != Step)
            {
                steps.Add(Step);
                player.Wait(1);
                player.Picture($"lesson-{Step.Chapter:00}-{Step.Id:00}");
            }
            Follow(player, panel);
        }
        return steps;
    }

    [Fact]
    public void The_first_morning_is_learned_by_doing()
    {
        using var player = new Player(empty: true, lessons: true);
        var steps = Play(player);
        Assert.Equal([2, 3, 4, 5], steps.Select(s => s.Chapter).Distinct());
        Assert.Equal((5, 9), steps[^1]);
        player.NoErrors();
    }
}
