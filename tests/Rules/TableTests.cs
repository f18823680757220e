using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Rules;

public sealed class TableTests
{
    static ConfigManager Tables => ConfigManager.Init(Folders.Content);

    [Fact]
    public void Weather_is_found_by_kind_hour_and_size()
    {
        Assert.Equal("1", Tables.GetCfgWeather("1")?.id);
        Assert.NotEqual("", Tables.GetCfgWeatherIcon("0", 1));
    }

    [Theory]
    [InlineData("FF0000", 0xFF0000FF)]
    [InlineData("FF000080", 0xFF000080)]
    [InlineData("FF00", 0x000000FF)]
    public void Colours_are_hexadecimal(string digits, uint colour) => Assert.Equal(colour, ConfigManager.Colour(digits));
}
