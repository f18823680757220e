using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Tests.Play;

/// <summary>Plays the lessons as somebody who does what he is shown.</summary>
public sealed class LessonTests
{
    static UITutorial? Panel => UIManager.GetActiveUI(UIType.Tutorial) as UITutorial;
    static (int, int) Step => (GameManager.selfGame.tutorialStep, GameManager.selfGame.tutorialID);

    /// <summary>One moment of a player who reads quickly and touches what the hand shows.</summary>
    static void Do(Player player)
    {
        player.Wait(0.2f);
        if (Panel is not { } panel) return;
        if (panel.All<LessonSpot>().ToList() is [var thing, ..] && panel.First<Hand>() is { } hand)
        {
            if (hand.To is { } goal) player.Drag(Middle(thing), Middle(goal), 0.6f);
            else player.TapAt(Middle(thing));
        }
        else if (panel.First<UITutorialDialog>() is { } talk) player.TapAt(talk.All<Button>().FirstOrDefault() is { } answer ? Middle(answer) : new(540, 700));
        else if (panel.First<UITutorialDataScrollGuide>() != null) player.Drag(new(300, 1000), new(900, 1000));
        else if (UIManager.GetActiveUI(UIType.Reward) != null) player.TapAt(new(540, 1700));
    }

    static void Say(string line) => File.AppendAllText("/tmp/lesson.log", line + "\n");

    static System.Numerics.Vector2 Middle(Element e) => new(e.ScreenRect.MidX, e.ScreenRect.MidY);

    [Fact]
    public void First_morning()
    {
        using var player = new Player(empty: true);
        player.App.Logged += e => Say("   " + e.Message);
        var seen = new HashSet<(int, int)>();
        for (int i = 0; i < 600 && Panel != null; i++)
        {
            if (seen.Add(Step)) { Say($"{i} {Step}"); player.Wait(1); player.Picture($"lesson-{Step.Item1:00}-{Step.Item2:00}"); }
            Do(player);
        }
        Say(string.Join("\n", player.Errors));
        player.NoErrors();
    }
}
