using Lamplight.Engine;

namespace Lamplight.Tests.Engine;

public class WindowTests
{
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
    public void A_delay_is_passed_on_at_once()
    {
        var beat = new Beat(1 / 60.0);
        for (int i = 0; i < 10; i++) beat.Step(1 / 60.0);
        Assert.Equal(0.5, beat.Step(0.5), 0.01);
        Assert.Equal(1 / 60.0, beat.Step(1 / 60.0), 0.01);
    }
}
