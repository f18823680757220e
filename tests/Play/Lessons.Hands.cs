using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Tests.Play;

// How he does what he is shown.
partial class Lessons
{
    private protected static Vector2 Middle(Element e) => new(e.ScreenRect.MidX, e.ScreenRect.MidY);

    /// <summary>What he has pressed last, and how often in a row.</summary>
    (Button? Button, int Times) pressed;

    /// <summary>One moment of somebody who reads quickly and touches what the hand shows.</summary>
    private protected void Follow(Player player, UITutorial panel)
    {
        player.Wait(0.2f);
        bool plays = GameManager.Instance._smallGame != null && UISmallGameResult.Shown == null;
        // He does not really want to leave the lessons out, but he has played enough.
        if (UIMessageBox.Shown is { GetCanvas: CanvasLayer.Network } asks) player.TapAt(Middle(plays ? asks.All<Button>().Last() : asks.First<Button>()!));
        else if (plays) player.Tap("exit");
        else if (UIDialog.Shown is { } story) player.TapAt(story.All<Button>().FirstOrDefault() is { } reply ? Middle(reply) : new(540, 700));
        else if (panel.First<LessonSpot>() is { } thing && panel.First<Hand>() is { } hand)
        {
            if (hand.Way.Count == 0) player.TapAt(Middle(thing));
            else Carry(player, [Middle(thing), .. hand.Way.Select(Middle)]);
        }
        else if (panel.First<UITutorialDialog>() is { } talk) player.TapAt(talk.First<Button>() is { } answer ? Middle(answer) : new(540, 700));
        else if (panel.First<UITutorialDataScrollGuide>() != null) player.Drag(new(300, 1000), new(900, 1000));
        else if (new[] { CanvasLayer.Top, CanvasLayer.Message, CanvasLayer.Network }.SelectMany(c => player.App.Canvas(c).All<Button>()).LastOrDefault(b => b.Kind == Kind.Main && b.Above<UITutorial>() == null) is { } main)
        {
            pressed = (main, pressed.Button == main ? pressed.Times + 1 : 1);
            // What he has opened by mistake, and can do nothing with, he closes.
            var leaves = pressed.Times % 4 == 0 ? main.Above<Canvas>()!.All<Round>().LastOrDefault(b => b.Name is "close" or "back") : null;
            player.TapAt(Middle(leaves ?? (Element)main));
        }
        // And where nothing at all goes on for a quarter of a minute, he turns back.
        else if ((pressed = (null, pressed.Button == null ? pressed.Times + 1 : 1)).Times % 75 == 0 && player.Texts().Contains("返回")) player.Tap("返回");
    }

    private protected static string Stuck(Player player) => $"stuck at {Step}; there is: {string.Join(" | ", player.Texts())}";

    /// <summary>Does what he is shown until something has come of it.</summary>
    private protected void FollowUntil(Player player, Func<bool> done)
    {
        for (int moments = 0; !done(); moments++)
        {
            Assert.True(moments < 500, Stuck(player));
            Follow(player, Panel!);
        }
    }

    /// <summary>What is carried hangs above the finger.</summary>
    private protected static void Carry(Player player, params List<Vector2> way)
    {
        player.Fingers.Down(way[0]);
        foreach (var (from, to) in way.Zip(way.Skip(1)))
            for (float t = 0; t <= 1; t += 0.05f)
            {
                player.Fingers.Move(Vector2.Lerp(from, to, t) + new Vector2(0, from == way[0] ? 70 * t : 70));
                player.Step();
            }
        player.Fingers.Up(way[^1] + new Vector2(0, 70));
        player.Step();
    }

    /// <summary>Touches a task in a list.</summary>
    internal static void SetOut(Player player, CfgAchive task)
    {
        var row = new UIArchiveItem().Box(40, 900, 1000, 0);
        player.App.Canvas(CanvasLayer.Top).Add(row);
        row.Show(task);
        player.Wait(0.5f);
        player.TapAt(Middle(row.First<Button>()!));
        row.Destroy();
    }

    /// <summary>What happens in every step, once.</summary>
    public enum Trouble { None, Leaves, LosesLine, LosesTouch, LosesAnswer }

    /// <summary>The first one shows the rest of what somebody says.</summary>
    const int Touches = 2;

    /// <summary>The line is back, and the lesson has found where it was.</summary>
    static void Return(Player player)
    {
        player.Until(() => GameManager.network.LoginDone, 8, "the server");
        player.Wait(2);
    }

    /// <summary>Plays until no lesson runs, and returns the steps.</summary>
    private protected List<(int Chapter, int Id)> Play(Player player, Trouble trouble = Trouble.None)
    {
        List<(int Chapter, int Id)> steps = [];
        var wrong = new Random(7);
        for (int moments = 0; Panel is { } panel; moments++)
        {
            Assert.True(moments < 2000, Stuck(player));
            if (trouble >= Trouble.LosesTouch && steps.Count(s => s == Step) < Touches)
            {
                steps.Add(Step);
                player.Wait(1);
                if (Panel == null) break;
                if (trouble == Trouble.LosesTouch) player.CutLine(() => Follow(player, Panel)); else player.LoseAnswer(() => Follow(player, Panel));
                Return(player);
                Assert.True(Panel != null || GameManager.selfGame.IsTutorialDone(steps[^1].Chapter), $"{steps[^1]} does not go on");
                continue;
            }
            if (!steps.Contains(Step))
            {
                steps.Add(Step);
                if (trouble != Trouble.None)
                {
                    if (trouble == Trouble.Leaves) player.Again();
                    else
                    {
                        player.CutLine();
                        Return(player);
                    }
                    Assert.True(Panel != null || GameManager.selfGame.IsTutorialDone(steps[^1].Chapter), $"{steps[^1]} does not go on");
                    continue;
                }
                player.Wait(1);
                player.Picture($"lesson-{Step.Chapter:00}-{Step.Id:00}");
                // Before the right thing he touches some others.
                for (int i = 0; i < 3 && Panel == panel && Step == steps[^1]; i++) player.TapAt(new(wrong.Next(40, 1040), wrong.Next(40, 1880)));
                continue;
            }
            Follow(player, panel);
        }
        return steps;
    }
}
