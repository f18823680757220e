using System.Text;
using Lamplight.Server;
using Lamplight.Tests.Engine;
using Microsoft.Data.Sqlite;

namespace Lamplight.Tests.Server;

public sealed class SpoiltAccountTests
{
    readonly string file = Path.Combine(Folders.Fresh(), "accounts.db");
    long now = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>What the house is called when somebody comes in, and from then on.</summary>
    string Enter(string who, string name = "", bool copies = true)
    {
        using var core = new ServerCore(Folders.Content, file, now += 1000);
        var client = new RawClient(core).Login(who);
        var before = (string)client.Last("INFO_SELF_DETAIL")!["nm"]!;
        if (name != "") client.Say("INFO_SET_NAME", $"\"nm\":\"{name}\",\"me\":\"\",\"elf\":\"\"");
        if (copies) core.Tick(now += 1000);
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
        Enter("me", "三棵树");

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

        Assert.Equal("三棵树", Enter("me"));
        Assert.Equal(damage != "lost", File.Exists(file + ".broken"));
    }

    /// <summary>Nobody goes back an hour because another's house is spoilt, and no copy is made of what is.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_what_is_spoilt_comes_from_the_copy(bool late)
    {
        Enter("one", "三棵树");
        Enter("other", "四棵树");
        Enter("one", "五棵树", copies: false);
        Enter("other", "六棵树", copies: false);
        Enter("new", "七棵树", copies: false);
        void Spoil()
        {
            var bytes = File.ReadAllBytes(file);
            bytes.AsSpan(bytes.AsSpan().IndexOf("五棵树"u8), 512).Clear();
            File.WriteAllBytes(file, bytes);
        }
        if (late)
        {
            // The disk spoils it while somebody plays.
            using var core = new ServerCore(Folders.Content, file, now += 1000);
            Spoil();
            core.Tick(now += 1000);
        }
        else Spoil();

        Assert.Equal(("三棵树", "六棵树", "七棵树"), (Enter("one"), Enter("other"), Enter("new")));
    }

    [Fact]
    public void A_file_that_is_only_taken_stays_as_it_is()
    {
        Enter("me", "三棵树");
        Enter("me", "四棵树", copies: false);
        using (var core = new ServerCore(Folders.Content, file))
            Assert.Equal(5, Assert.Throws<SqliteException>(() => new ServerCore(Folders.Content, file)).SqliteErrorCode);
        Assert.Equal("四棵树", Enter("me"));
    }
}
