using Lamplight.Rules;

namespace Lamplight.Tests.Rules;

public sealed class ToyTests
{
    [Theory]
    [InlineData(999, null, null)]
    [InlineData(1000, 0f, 1f)]
    [InlineData(10_500, 0f, -0.5f)]
    [InlineData(1_125_000_500, -1.25f, 0.5f)]
    public void A_toy_lies_where_its_number_says(int place, float? x, float? y) => Assert.Equal((x, y), ToyPlace.Read(place) is var (left, up) ? (left, up) : (null, null));

    [Theory]
    [InlineData(-9.999f, -9.999f)]
    [InlineData(0.001f, 0)]
    [InlineData(6.2f, -4.35f)]
    [InlineData(17.5f, -4.35f)]
    [InlineData(-12.25f, 0.5f)]
    public void What_is_written_can_be_read(float x, float y) => Assert.Equal((x, y), ToyPlace.Read(ToyPlace.Write(x, y)));
}
