using System.Numerics;
using Lamplight.Engine;

namespace Lamplight.Tests.Engine;

public sealed class TimeHelperTests
{
    [Theory]
    [InlineData("{0:S}天{1:S}小时", "2天5小时", 2, "5")]
    [InlineData("{0:D}/{1:D}", "3/4", "3", 4.0)]
    [InlineData("{0:00}:{1:00}", "07:05", 7, "5")]
    [InlineData("#{0:X2}{1:X2}", "#0AFF", 10, 255f)]
    [InlineData("{0:0.##} {1:#,0}", "1.5 12,345", 1.5f, 12345)]
    [InlineData("{0:00} {0:D}", "热汤 热汤", "热汤")]
    [InlineData("{1} {x} {0} {{0}} {", "{1} {x} 1 {0} {", 1)]
    [InlineData("{0:S}|{0,3}|{0,-3}|", "|   |   |", null)]
    public void Texts_are_filled_and_never_throw(string form, string filled, params object?[]? values) => Assert.Equal(filled, Texts.Format(form, values ?? [null]));

    [Fact]
    public void Vectors_go_towards_a_goal()
    {
        Assert.Equal(new Vector2(3, 4), Vectors.Towards(default, new Vector2(6, 8), 5));
        Assert.Equal(new Vector2(6, 8), Vectors.Towards(new(5, 7), new Vector2(6, 8), 5));
        Assert.Equal(-2, Vectors.Towards(1, -5, 3f));
        var half = Vectors.Slerp(new(2, 0), new(0, 4), 0.5f);
        Assert.Equal(0, Vector2.Distance(half, new Vector2(3, 3) / MathF.Sqrt(2)), 0.001f);
    }
}
