using Lamplight.Game.Ui;

namespace Lamplight.Tests.Game;

public sealed class KitNumbersTests
{
    [Theory]
    [InlineData(0, "0")]
    [InlineData(12_860, "12,860")]
    [InlineData(99_999, "99,999")]
    [InlineData(100_000, "10万")]
    [InlineData(128_999, "12.8万")]
    [InlineData(99_999_999, "9999.9万")]
    [InlineData(129_999_999, "1.2亿")]
    [InlineData(-1_234, "-1,234")]
    [InlineData(long.MinValue, "-92233720368.5亿")]
    public void Amounts_are_cut_never_rounded_up(long amount, string written) => Assert.Equal(written, Numbers.Of(amount));

    [Theory]
    [InlineData(0, "已结束")]
    [InlineData(-5, "已结束")]
    [InlineData(0.2, "00:01")]
    [InlineData(2712, "45:12")]
    [InlineData(3599.5, "01:00:00")]
    [InlineData(12_015, "03:20:15")]
    [InlineData(86_399, "23:59:59")]
    [InlineData(194_400, "2天6小时")]
    public void Time_left_gets_finer_towards_the_end(double seconds, string written) => Assert.Equal(written, Numbers.Left(seconds));

    [Theory]
    [InlineData(999, "999", "99+")]
    [InlineData(1000, "999+", "99+")]
    [InlineData(99, "99", "99")]
    public void Small_places_hold_short_numbers(int number, string cell, string badge) => Assert.Equal((cell, badge), (Numbers.InCell(number), Numbers.InBadge(number)));
}
