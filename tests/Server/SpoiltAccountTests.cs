using System.Text;
using Lamplight.Server;
using Lamplight.Tests.Engine;
using Microsoft.Data.Sqlite;

namespace Lamplight.Tests.Server;

public sealed class SpoiltAccountTests
{
    readonly string file = Path.Combine(Folders.Fresh(), "accounts.db");
    long now = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    ServerCore Start() => new(Folders.Content, file, now += 1000);

    /// <summary>What the house is called when somebody comes in, and from then on.</summary>
    string Enter(string name = "", int minutes = 60)
    {
        using var core = Start();
        var client = new RawClient(core).Login();
        var before = (string)client.Last("INFO_SELF_DETAIL")!["nm"]!;
        core.Tick(now += 1000);
        if (name != "") client.Say("INFO_SET_NAME", $"\"nm\":\"{name}\",\"me\":\"\",\"elf\":\"\"");
        core.Tick(now += minutes * 60_000);
        return before;
    }

    /// <summary>Disks cut files off, empty them, fill them with nothing, overwrite a part or lose them.</summary>
    [Theory]
    [InlineData("cut")]
    [InlineData("empty")]
    [InlineData("foreign")]
    [InlineData("hole")]
    [InlineData("lost")]
    public void A_house_outlives_a_spoilt_file(string damage)
    {
        Enter("三棵树");

        var bytes = File.ReadAllBytes(file);
        if (damage == "lost") File.Delete(file);
        else
            File.WriteAllBytes(file, damage switch
            {
                "cut" => bytes[..(bytes.Length / 2)],
                "empty" => [],
                "foreign" => Encoding.UTF8.GetBytes(new string('x', bytes.Length)),
                _ => [.. bytes[..(bytes.Length / 2)], .. new byte[8192], .. bytes[(bytes.Length / 2 + 8192)..]],
            });

        Assert.Equal("三棵树", Enter());
    }

    [Fact]
    public void What_is_spoilt_while_the_server_runs_does_not_take_the_place_of_the_copy()
    {
        Enter("三棵树");
        using (var core = Start())
        {
            var bytes = File.ReadAllBytes(file);
            bytes.AsSpan(bytes.AsSpan().IndexOf("三棵树"u8), 512).Clear();
            File.WriteAllBytes(file, bytes);
            core.Tick(now += 1000);
        }
        Assert.Equal("三棵树", Enter());
    }

    [Fact]
    public void A_file_that_is_only_taken_stays_as_it_is()
    {
        Enter("三棵树");
        Enter("四棵树", minutes: 5);
        using (Start())
            Assert.Equal(5, Assert.Throws<SqliteException>(Start).SqliteErrorCode);
        Assert.Equal("四棵树", Enter());
    }
}
