using Lamplight.Engine;

namespace Lamplight.Tests.Engine;

public sealed class WindowTests : EngineTest
{
    [Theory]
    [InlineData(540, 960, 1080, 1920)]
    [InlineData(1920, 1080, 3413.3f, 1920)]
    [InlineData(412, 960, 1080, 2516.5f)]
    // So far the scenery goes.
    [InlineData(4000, 1000, 4915, 1920)]
    [InlineData(300, 1200, 1080, 2520)]
    public void More_of_the_place_is_seen_in_a_wider_or_taller_window(int width, int height, float wide, float high)
    {
        App.Resize(width, height);
        Assert.Equal(wide, View.Seen.Width, 1f);
        Assert.Equal(high, View.Seen.Height, 1f);
        // The panels stay in the middle.
        Assert.Equal(View.Width / 2, View.Seen.MidX, 2f);
        Assert.Equal(View.Height / 2, View.Seen.MidY, 2f);
    }

    [Theory]
    [InlineData(60), InlineData(50), InlineData(144), InlineData(25)]
    public void Steps_are_even_and_lose_no_time_though_frames_come_unevenly(int rate)
    {
        var beat = new Beat(1 / 60.0);
        var random = new Random(1);
        var steps = new List<double>();
        double last = 0;
        for (int i = 1; i <= 600; i++)
        {
            double now = i / (double)rate + random.NextDouble() * 0.004;
            steps.Add(beat.Step(now - last));
            last = now;
        }
        Assert.Equal(last, steps.Sum(), 0.01);
        Assert.All(steps.Skip(100), step => Assert.Equal(1.0 / rate, step, 0.0015));
    }

    [Fact]
    public void On_a_busy_computer_time_neither_runs_back_nor_stands_still()
    {
        var beat = new Beat(1 / 60.0);
        var random = new Random(1);
        for (int i = 0; i < 1000; i++) Assert.InRange(beat.Step(0.003 + random.NextDouble() * 0.057), 0.001, 0.1);
    }

    [Fact]
    public void A_delay_is_passed_on_at_once()
    {
        var beat = new Beat(1 / 60.0);
        for (int i = 0; i < 10; i++) beat.Step(1 / 60.0);
        Assert.Equal(0.5, beat.Step(0.5), 0.01);
        Assert.Equal(1 / 60.0, beat.Step(1 / 60.0), 0.01);
    }
}
