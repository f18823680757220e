using System.Text;
using Lamplight.Server;
using Lamplight.Tests.Engine;
using Microsoft.Data.Sqlite;

namespace Lamplight.Tests.Server;

public sealed class SpoiltAccountTests
{
    readonly string file = Path.Combine(Folders.Fresh(), "accounts.db");
    long now = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>In milliseconds: copies are made beside the game, on a busy machine much later.</summary>
    const int Patience = 300_000;

    ServerCore Start() => new(Folders.Content, file, now += 1000);

    /// <summary>What the house is called when somebody comes in.</summary>
    /// <param name="name">From then on.</param>
    static string Enter(ServerCore core, string name = "", string who = "me")
    {
        var client = new RawClient(core).Login(who);
        var before = (string)client.Last("INFO_SELF_DETAIL")!["nm"]!;
        if (name != "") client.Say("INFO_SET_NAME", $"\"nm\":\"{name}\",\"me\":\"\",\"elf\":\"\"");
        return before;
    }

    string Enter(string name = "", string who = "me")
    {
        using var core = Start();
        return Enter(core, name, who);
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
    public void What_is_spoilt_while_the_server_runs_costs_nothing_of_those_who_are_here()
    {
        Enter("三棵树");
        Enter("四棵树", who: "friend");
        using (var core = Start())
        {
            Enter(core, "五棵树", "friend");
            using var disk = Disk();
            var bytes = new byte[disk.Length];
            disk.ReadExactly(bytes);
            // Not where the server has looked already.
            disk.Position = bytes.AsSpan().LastIndexOf("三棵树"u8);
            disk.Write(new byte[512]);
        }
        Assert.Equal(("三棵树", "五棵树"), (Enter(), Enter(who: "friend")));
    }

    [Fact]
    public void Nobody_is_refused_for_long_when_the_server_meets_what_is_spoilt()
    {
        Enter("三棵树");
        File.Delete(file + ".copy");
        // More than the library holds in memory.
        using (var database = new SqliteConnection($"Data Source={file};Pooling=False"))
        {
            database.Open();
            using var letter = database.CreateCommand();
            letter.CommandText = "INSERT INTO feedback VALUES (0, 0, hex(zeroblob(2000000)))";
            letter.ExecuteNonQuery();
        }
        using var core = Start();
        core.Tick(now += 1000);
        Assert.True(SpinWait.SpinUntil(() => File.Exists(file + ".copy"), Patience));
        using (var disk = Disk()) disk.SetLength(0);

        Assert.Null(Name());
        for (int i = 0; i < 100 && Name() == null; i++)
        {
            core.Tick(now += 1000);
            Thread.Sleep(20 * i);
        }
        Assert.Equal("三棵树", Name());

        string? Name() => (string?)new RawClient(core).Login().Last("INFO_SELF_DETAIL")?["nm"];
    }

    /// <summary>It spoils files whoever has them open.</summary>
    FileStream Disk() => new(file, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete);

    /// <summary>The power may go before a server can end.</summary>
    [Fact]
    public void There_is_a_copy_while_the_server_runs()
    {
        using var core = Start();
        Enter(core, "三棵树");
        core.Tick(now += 1000);
        Assert.True(SpinWait.SpinUntil(() => File.Exists(file + ".copy"), Patience));

        var left = Path.Combine(Folders.Fresh(), "accounts.db");
        File.Copy(file + ".copy", left + ".copy");
        using var after = new ServerCore(Folders.Content, left, now);
        Assert.Equal("三棵树", Enter(after));
    }

    /// <summary>Players need the last room on the disk.</summary>
    [Fact]
    public void A_copy_that_does_not_fit_waits_until_there_is_room()
    {
        // Here a file can be longer than the disk.
        if (OperatingSystem.IsWindows()) return;
        Enter("三棵树");
        var before = File.ReadAllBytes(file + ".copy");
        List<string> log = [];
        using var core = Start();
        core.Logged += log.Add;
        Enter(core, "四棵树");
        using var disk = Disk();
        long length = disk.Length;
        disk.SetLength(new DriveInfo(file).TotalSize);
        Assert.True(In(() => Told().Any()));
        for (int hours = 0; hours < 3; hours++) In(() => false, 50);
        Assert.Single(Told());
        Assert.False(IsNew());
        disk.SetLength(length);
        Assert.True(In(IsNew));

        IEnumerable<string> Told() => log.Where(text => text.Contains("too little room"));
        bool IsNew() => !File.ReadAllBytes(file + ".copy").SequenceEqual(before);
        bool In(Func<bool> done, int most = Patience)
        {
            core.Tick(now += 3_600_000);
            return SpinWait.SpinUntil(() => { core.Tick(now += 1000); return done(); }, most);
        }
    }

    /// <summary>Plays there until the power goes: just after the journal was put into the file, when a new one has only begun.</summary>
    string CutOff(string name)
    {
        var (here, left) = (Path.Combine(Folders.Fresh(), "accounts.db"), Path.Combine(Folders.Fresh(), "accounts.db"));
        using (var core = new ServerCore(Folders.Content, here, now += 1000)) Enter(core, name);
        using var last = new ServerCore(Folders.Content, here, now += 1000);
        var client = new RawClient(last).Login();
        var stored = File.GetLastWriteTimeUtc(here);
        for (int i = 0; File.GetLastWriteTimeUtc(here) == stored; i++) Rename($"{i}棵树");
        Rename(name);
        foreach (var part in new[] { "", "-wal", ".copy" }) File.Copy(here + part, left + part);
        return left;

        void Rename(string name) => client.Say("INFO_SET_NAME", $"\"nm\":\"{name}\",\"me\":\"\",\"elf\":\"\"");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_house_that_is_copied_to_where_the_game_was_cut_off_goes_on_there_and_the_other_is_kept(bool withJournal)
    {
        var (here, other) = (CutOff("四棵树"), CutOff("三棵树"));
        string Open()
        {
            using var core = new ServerCore(Folders.Content, here, now += 1000);
            return Enter(core);
        }
        if (!withJournal) using (new ServerCore(Folders.Content, other, now)) { }
        File.Move(here, here + ".mine");
        File.Copy(other, here);
        if (withJournal) File.Copy(other + "-wal", here + "-wal", overwrite: true);
        Assert.Equal("三棵树", Open());
        Assert.Equal("三棵树", Open());

        var kept = Directory.GetFiles(Path.GetDirectoryName(here)!, "accounts.db.other-*").Single();
        File.Move(withJournal ? kept : here + ".mine", here, overwrite: true);
        Assert.Equal("四棵树", Open());
    }

    /// <summary>The first copy is made before anybody has come, but the journal was already begun.</summary>
    [Fact]
    public void The_first_minutes_of_a_house_are_kept_too_when_another_is_copied_over_it()
    {
        var here = CutOff("四棵树");
        File.Delete(here + "-wal");
        using (var core = Start())
        {
            core.Tick(now += 1000);
            Assert.True(SpinWait.SpinUntil(() => File.Exists(file + ".copy"), Patience));
            Enter(core, "三棵树");
            foreach (var part in new[] { "-wal", ".copy" }) File.Copy(file + part, here + part, overwrite: true);
        }
        using (new ServerCore(Folders.Content, here, now)) { }
        File.Move(Directory.GetFiles(Path.GetDirectoryName(here)!, "accounts.db.other-*").Single(), file, overwrite: true);
        Assert.Equal("三棵树", Enter());
    }

    /// <summary>As where two computers keep a folder in step.</summary>
    [Fact]
    public void Older_accounts_that_come_back_do_not_cost_the_newer_ones()
    {
        Enter("三棵树");
        var before = File.ReadAllBytes(file);
        now += 3_600_000;
        Enter("四棵树");
        File.WriteAllBytes(file, before);
        Assert.Equal("三棵树", Enter());
        File.Move(Directory.GetFiles(Path.GetDirectoryName(file)!, "*.other-*").Single(), file, overwrite: true);
        Assert.Equal("四棵树", Enter());
    }

    [Fact]
    public void A_file_that_is_only_taken_stays_as_it_is()
    {
        Enter("三棵树");
        var before = File.ReadAllBytes(file + ".copy");
        Enter("四棵树");
        File.WriteAllBytes(file + ".copy", before);
        using (Start())
            Assert.Equal(5, Assert.Throws<SqliteException>(Start).SqliteErrorCode);
        Assert.Equal("四棵树", Enter());
    }
}
