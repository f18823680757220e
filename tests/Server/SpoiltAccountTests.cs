using System.Text;
using Lamplight.Server;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Server;

public sealed class SpoiltAccountTests
{
    /// <summary>Disks cut files off, empty them, fill them with nothing or overwrite a part.</summary>
    [Theory]
    [InlineData("cut")]
    [InlineData("empty")]
    [InlineData("foreign")]
    [InlineData("hole")]
    public void A_house_outlives_a_spoilt_file(string damage)
    {
        var file = Path.Combine(Folders.Fresh(), "accounts.db");
        string Enter(string name = "")
        {
            using var core = new ServerCore(Folders.Content, file);
            var client = new RawClient(core).Login();
            if (name != "") client.Say("INFO_SET_NAME", $"\"nm\":\"{name}\",\"me\":\"\",\"elf\":\"\"");
            return (string)client.Last("INFO_SELF_DETAIL")!["nm"]!;
        }
        Enter("三棵树");
        Enter();

        var bytes = File.ReadAllBytes(file);
        File.WriteAllBytes(file, damage switch
        {
            "cut" => bytes[..(bytes.Length / 2)],
            "empty" => [],
            "foreign" => Encoding.UTF8.GetBytes(new string('x', bytes.Length)),
            _ => [.. bytes[..(bytes.Length / 2)], .. new byte[8192], .. bytes[(bytes.Length / 2 + 8192)..]],
        });

        Assert.Equal("三棵树", Enter());
        Assert.True(File.Exists(file + ".broken"));
    }
}
