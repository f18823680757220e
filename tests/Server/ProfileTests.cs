using Lamplight.Server;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Server;

public sealed class ProfileTests : ServerTest
{
    [Theory]
    [InlineData("INFO_SET_NAME", "\"nm\":\" 温·小满🐈‍⬛ \"", "INFO_NAME")]
    [InlineData("INFO_SET_NAME", "\"nm\":\"<size=9>\"", null)]
    [InlineData("INFO_SET_NAME", "\"nm\":\"\\u200b\"", null)]
    [InlineData("INFO_SET_NAME", "\"nm\":\"\\u3164\"", null)]
    [InlineData("INFO_SET_NAME", "\"nm\":\"Ｆu-Ck\"", null)]
    [InlineData("INFO_SET_BIRTH", "\"bm\":2,\"bd\":29", "INFO_BIRTH")]
    [InlineData("INFO_SET_BIRTH", "\"bm\":2,\"bd\":30", null)]
    [InlineData("INFO_SET_BIRTH", "\"bm\":13,\"bd\":1", null)]
    [InlineData("INFO_SET_BIRTH", "\"bm\":0,\"bd\":0", null)]
    [InlineData("INFO_SET_AVATAR", "\"ava\":\"HP017\"", "INFO_AVATAR")]
    [InlineData("INFO_SET_AVATAR", "\"ava\":\"HP002\"", null)]
    [InlineData("INFO_SET_AVATAR", "\"ava\":\"\"", null)]
    [InlineData("INFO_SET_AVATAR_FRAME", "\"avf\":\"\"", "INFO_AVATAR_FRAME")]
    [InlineData("INFO_SET_AVATAR_FRAME", "\"avf\":\"HF05\"", null)]
    public void Nobody_shows_himself_with_what_he_has_not_earned(string request, string data, string? answer)
    {
        var me = new RawClient(Core).Login();
        me.Ask(request, data);
        Assert.Equal(request == "INFO_SET_NAME" && answer == null, me.Names.Contains("SENS_WORD"));
        Assert.Equal(answer, me.Names.FirstOrDefault(name => name.StartsWith("INFO_", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_fairy_comes_with_the_first_name_of_a_house_and_never_again()
    {
        using var core = new ServerCore(Folders.Content, null, Noon, empty: true);
        var me = new RawClient(core).Login();
        me.Ask("INFO_SET_NAME", "\"nm\":\"灯\",\"elf\":\"XJL003\"");
        Assert.Equal(["SWITCH_UPDATE_INFO", "INFO_NAME"], me.Names.Take(2));
        me.Ask("INFO_SET_NAME", "\"nm\":\"灯\",\"elf\":\"XJL002\"");
        Assert.DoesNotContain("INFO_NAME", me.Names);
    }
}
