/*
 * Puts single lesson steps on the Message canvas, acts as the player would and checks when each
 * one reports that it is over. Begin creates the step and returns a function that tells whether
 * its callback has run; the tests ask it before and after the touch, pull or change of state that
 * should end the step. The last two tests leave steps aside and check the light frame and the
 * placing of the hint text directly.
 */
using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Tests.Play;

/// <summary>What the steps of a lesson show and wait for, each on its own.</summary>
public sealed class LessonStepTests
{
    /// <summary>
    /// Reads the camera anew at every use, so it can stand in checks before and after a move.
    /// </summary>
    static float Now => App.Current.World.Camera.Position.X;

    /// <summary>Runs a step, and tells whether it is over.</summary>
    static Func<bool> Begin(Player player, LessonTask task, string picture = "")
    {
        bool over = false;
        // The callback sets a captured variable and the returned function reads it at each call,
        // so callers must ask again after every action. Half a unit of time has already passed
        // when Begin returns, which timed steps have to reckon with.
        player.App.Canvas(CanvasLayer.Message).Add(UITutorialData.Of(task, () => over = true));
        player.Wait(0.5f);
        if (picture != "") player.Picture(picture);
        return () => over;
    }

    [Fact]
    public void What_is_shown_stays_until_the_player_has_seen_it()
    {
        using var player = new Player();
        foreach (var task in new LessonTask[]
        {
            new() { kind = "Image", show = "guide/card-15" }, new() { kind = "ImgAndTxt", show = "guide/card-12", words = "guide_12_text" },
            new() { kind = "Prop", show = "SD1011" }, new() { kind = "Animation", show = "boat-1 fumo" },
        })
        {
            var over = Begin(player, task, "lesson-shows-" + task.kind);
            Assert.False(over());
            player.TapAt(new(540, 1500));
            Assert.True(over(), task.kind);
        }
        var book = Begin(player, new() { kind = "GuideCard", show = "t_card_3_-1" }, "lesson-shows-cards");
        // Taps next once less than there are pages: four rows would mean three taps. On the last
        // page only the closing button ends the step.
        for (int pages = ConfigManager.Instance._cfgGuides.Count(row => row.subId == 3); pages > 1; pages--) player.Tap("next");
        Assert.False(book());
        player.Tap("明白了");
        Assert.True(book());
        // A card that is not in the table ends its step without a touch, so a lesson cannot get
        // stuck on it.
        Assert.True(Begin(player, new() { kind = "GuideCard", show = "t_card_3_999" })());
        player.NoErrors();
    }

    [Fact]
    public void The_player_pulls_the_view_to_its_place_and_not_back()
    {
        using var player = new Player();
        var scene = GameRenderManager.Instance;
        scene.ResetCamera(30);
        var over = Begin(player, new() { kind = "ScrollGuide", to = 21, near = 2 });
        // Pulling the finger to the left would move the view away from 21, so the step must hold
        // it at 30, give or take 0.2.
        player.Drag(new(900, 700), new(300, 700));
        // A hand slips a little as it lifts.
        Assert.Equal(30, Now, 0.2f);
        player.Drag(new(200, 700), new(700, 700));
        // The view has moved but is still at least 2 from its goal, the value of near, so the step
        // goes on. The next pull brings it close enough, and it then settles on exactly 21.
        Assert.InRange(Now, 23, 29);
        Assert.False(over());
        player.Drag(new(200, 700), new(500, 700));
        player.Wait(1);
        Assert.Equal((21, true), (Now, over()));

        // On a slow computer a quick pull is seen only when it is over.
        scene.ResetCamera(30);
        over = Begin(player, new() { kind = "ScrollGuide", to = 21, near = 2 });
        // Moves the finger by hand instead of with Drag, so that the whole way of 880 falls into a
        // single step.
        player.Fingers.Down(new(100, 700));
        player.Step();
        player.Fingers.Move(new(980, 700));
        player.Step(0.1f);
        player.Fingers.Up(new(980, 700));
        player.Wait(1);
        Assert.Equal((21, true), (Now, over()));

        over = Begin(player, new() { kind = "ScrollCamera", to = 40, time = 1 });
        // Begin has used up half of the time of 1, so the camera must be caught between 21 and 40
        // here.
        Assert.InRange(Now, 22, 39);
        player.Wait(1);
        Assert.Equal((40, true), (Now, over()));

        over = Begin(player, new() { kind = "RenderScroll" });
        // A thumb rests on the screen all the time.
        player.Fingers.Down(new(1000, 1800), 2);
        player.Step();
        player.Drag(new(200, 700), new(900, 700));
        player.Wait(0.2f);
        Assert.True(over());
        player.NoErrors();
    }

    [Fact]
    public void A_step_waits_for_what_comes_of_it()
    {
        using var player = new Player();
        var cars = GameManager.selfGame._exploreData._carrierMap;
        cars["Car101"] = new() { carId = "Car101", status = ADV_OUT_Data.Out };
        var over = Begin(player, new() { kind = "WaitExplore", show = "Car101" });
        Assert.False(over());
        // Whoever is lost does not come home.
        cars.Clear();
        player.Wait(0.1f);
        Assert.True(over());

        var piece = GameRenderManager.Instance.CurrentArea!.Facilities.First();
        // The callback puts an entry named "over" into the car map as a mark. Remove below returns
        // true only if the callback ran, and clears the mark away again.
        var press = UITutorialData.Of(new() { kind = "FacilityPress", at = piece.Id }, () => cars["over"] = new());
        player.App.Canvas(CanvasLayer.Message).Add(press);
        // The spot passes its touches to the step through Held. Without that link, the long press
        // below would not reach it.
        var spot = new LessonSpot { Held = press.Held };
        player.App.Canvas(CanvasLayer.Message).Add(spot);
        spot.Look(piece.Id);
        player.Step();
        player.Fingers.Down(new(spot.ScreenRect.MidX, spot.ScreenRect.MidY));
        // The finger must rest before it lifts, since the step asks for a press and not a tap.
        player.Wait(1);
        player.Fingers.Up(new(spot.ScreenRect.MidX, spot.ScreenRect.MidY));
        player.Wait(0.5f);
        Assert.NotNull(UIReform.Shown);
        Assert.True(cars.Remove("over"));
        spot.DestroyNow();
        player.Tap("完成");

        over = Begin(player, new() { kind = "WorldCheck" });
        Assert.False(over());
        LessonScene.ExitToWorld();
        player.Wait(0.2f);
        Assert.True(over());
        player.NoErrors();
    }

    [Fact]
    public void A_frame_of_light_lets_one_touch_through()
    {
        using var player = new Player();
        var focus = new UITutorialFocus();
        player.App.Canvas(CanvasLayer.Message).Add(focus);
        int done = 0;
        // Opens a frame of 200 by 100, moved down by 200. The touch at (540, 700) falls outside it
        // and must not count; the one at (540, 1160) falls inside and runs the callback once.
        focus.ShowFocus(new(0.5f), new(0, 200), new(200, 100), () => done++, words: "就是这里");
        player.Wait(0.3f);
        player.Picture("lesson-focus");
        player.TapAt(new(540, 700));
        Assert.Equal(0, done);
        player.TapAt(new(540, 1160));
        Assert.Equal(1, done);
        focus.Hide();
        player.NoErrors();
    }

    [Fact]
    public void Words_stand_where_the_table_wants_them()
    {
        using var player = new Player();
        var hint = new UITutorialHint();
        player.App.Canvas(CanvasLayer.Message).Add(hint);
        // Returns the height of the hint's middle rather than its top edge, so the checks do not
        // depend on how tall the text makes it.
        float Middle(string style) { hint.Show(new() { roleType = 0, style = style }); return hint.Position.Y + hint.Height / 2; }
        var (top, foot) = (Middle("h_1_-420"), Middle("h_-1_460"));
        // The first number picks the edge, 1 for the top and -1 for the foot, and the second is
        // taken away from it: 0 less -420 gives 420, and the foot less 460 gives Height - 460.
        Assert.Equal((420, Lamplight.Engine.View.Height - 460), (top, foot));
        float left = hint.Position.X;
        Assert.Equal(Lamplight.Engine.View.Height - 120, Middle("h_-1_120_x_40"));
        Assert.Equal(left + 40, hint.Position.X);
        // One that says nothing of it stays at that edge.
        Assert.Equal(Lamplight.Engine.View.Height, Middle("h"));

        hint.Show(new() { roleType = 0, style = "h_1_-420" });
        SKRect button = new(40, 400, 1040, 500), fingers = new(500, 500, 640, 680), price = new(400, 200, 700, 380);
        // The hint starts with its middle at 420, across the button that spans 400 to 500, so it
        // has to move. It must end clear of all three rectangles, with its top no higher than the
        // 232 passed in.
        hint.Clear([button, fingers], [price], 232);
        Assert.DoesNotContain(new[] { button, fingers, price }, hint.ScreenRect.IntersectsWith);
        Assert.InRange(hint.Position.Y, 232, 800);
        player.NoErrors();
    }
}
