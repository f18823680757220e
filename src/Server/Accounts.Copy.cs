using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Lamplight.Server;

// A disk can spoil or lose the file in which years of play lie. So beside it lies a copy, at most an hour old while the server runs.
partial class Accounts
{
    /// <summary>Two megabytes at once hold nobody up.</summary>
    const int PagesAtOnce = 512;

    readonly string? file;
    (SqliteConnection File, sqlite3_backup Work)? copying;
    Task keeping = Task.CompletedTask;
    long copied;

    /// <summary>The accounts could not be read, and were put together again from the copy and what was left of them.</summary>
    public bool AreMended { get; }

    static string CopyOf(string file) => file + ".copy";
    static string FreshOf(string file) => file + ".new";

    /// <summary>To be called once a second, between two works: goes on with a copy, or begins one when it is time.</summary>
    public void Copy(long now)
    {
        if (file == null || !keeping.IsCompleted) return;
        if (copying == null)
        {
            (var last, keeping) = (keeping, Task.CompletedTask);
            last.GetAwaiter().GetResult();
            if (now - copied < Tally.Hour || !HasHouses(database)) return;
            copied = now;
            // The last room is for those who play.
            if (!HasRoom(file)) return;
            File.Delete(FreshOf(file));
            Prepare(FreshOf(file));
            var fresh = Open(FreshOf(file));
            Run(fresh, "PRAGMA journal_mode = OFF");
            Run(fresh, "PRAGMA synchronous = OFF");
            copying = (fresh, raw.sqlite3_backup_init(fresh.Handle, "main", database.Handle, "main"));
        }
        int code = raw.sqlite3_backup_step(copying.Value.Work, PagesAtOnce);
        if (code == raw.SQLITE_OK) return;
        var copy = EndCopy()!;
        if (code == raw.SQLITE_DONE) keeping = Task.Run(() => Keep(copy, file));
        else
        {
            copy.Dispose();
            File.Delete(FreshOf(file));
            SqliteException.ThrowExceptionForRC(code, null);
        }
    }

    static bool HasRoom(string file)
    {
        try { return new DriveInfo(Path.GetFullPath(file)).AvailableFreeSpace > 2 * new FileInfo(file).Length; }
        // A folder on another computer of the network may belong to no drive.
        catch (ArgumentException) { return true; }
    }

    SqliteConnection? EndCopy()
    {
        var copy = copying?.File;
        copying?.Work.Dispose();
        copying = null;
        return copy;
    }

    /// <summary>Only what is whole may take the place of the copy before.</summary>
    static void Keep(SqliteConnection copy, string file)
    {
        using (copy)
        {
            Run(copy, "PRAGMA journal_mode = DELETE");
            if (!IsWhole(copy)) throw new InvalidDataException($"the disk has spoilt {file}; the copy of before is kept, and takes its place at the next start");
        }
        Flush(FreshOf(file));
        File.Move(FreshOf(file), CopyOf(file), overwrite: true);
    }

    static void Flush(string file)
    {
        using var handle = File.OpenHandle(file, FileMode.Open, FileAccess.ReadWrite);
        RandomAccess.FlushToDisk(handle);
    }

    /// <summary>What nobody can read any more is kept aside, and the copy takes its place, with all that can still be read.</summary>
    static bool Mend(string file)
    {
        if (!File.Exists(CopyOf(file)) || IsWhole(file) != false || IsWhole(CopyOf(file)) != true) return false;
        var (fresh, broken) = (FreshOf(file), file + ".broken");
        File.Copy(CopyOf(file), fresh, overwrite: true);
        if (File.Exists(file)) Rescue(file, fresh);
        Flush(fresh);
        // Left where they are, they would be read into the new file.
        foreach (var part in new[] { "-wal", "-shm" })
        {
            File.Delete(broken + part);
            if (File.Exists(file + part)) File.Move(file + part, broken + part);
        }
        if (File.Exists(file)) File.Replace(fresh, file, broken);
        else File.Move(fresh, file);
        return true;
    }

    /// <summary>Brings what can still be read of a file into a copy of it.</summary>
    static void Rescue(string file, string copy)
    {
        using var database = Open(copy);
        bool Try(string text, params (string, object)[] values)
        {
            try { Run(database, text, values); return true; }
            catch (SqliteException) { return false; }
        }
        var uids = new HashSet<long>();
        void Look(string from)
        {
            try
            {
                using var command = Command(database, "SELECT uid FROM " + from);
                using var row = command.ExecuteReader();
                while (row.Read()) uids.Add(row.GetInt64(0));
            }
            catch (SqliteException) { }
        }
        Try("PRAGMA synchronous = OFF");
        // Or a file that was cut off would not be read at all.
        Try("PRAGMA writable_schema = ON");
        if (!Try("ATTACH $file AS old", ("$file", file))) return;
        // The copy may be of other accounts, which lay here before.
        try
        {
            using var same = Command(database, "SELECT (SELECT number FROM old.server) = (SELECT number FROM main.server)");
            if (same.ExecuteScalar() is not 1L) return;
        }
        catch (SqliteException) { return; }
        Look("main.account");
        Look("old.account INDEXED BY sqlite_autoindex_account_1");
        foreach (long uid in uids) Try("INSERT OR REPLACE INTO main.account SELECT * FROM old.account WHERE uid = $uid AND json_valid(document)", ("$uid", uid));
        foreach (var table in new[] { "owner", "home", "spare", "feedback", "clock" })
            if (!Try($"BEGIN; DELETE FROM main.{table}; INSERT INTO main.{table} SELECT * FROM old.{table}; COMMIT")) Try("ROLLBACK");
    }

    /// <summary>Null when nobody can tell, as when another program has the file.</summary>
    static bool? IsWhole(string file)
    {
        if (!File.Exists(file)) return false;
        try
        {
            using var database = Open(file);
            return IsWhole(database);
        }
        catch (SqliteException e)
        {
            return e.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB || e.SqliteExtendedErrorCode == raw.SQLITE_IOERR_READ ? false : null;
        }
    }

    static bool IsWhole(SqliteConnection database)
    {
        using var check = Command(database, "PRAGMA quick_check(1)");
        if (check.ExecuteScalar() is not "ok" || !HasHouses(database)) return false;
        using var torn = Command(database, "SELECT EXISTS (SELECT 1 FROM account WHERE NOT json_valid(document))");
        return torn.ExecuteScalar() is 0L;
    }

    /// <summary>There is a copy only of accounts in which somebody lives: a file without any was emptied.</summary>
    static bool HasHouses(SqliteConnection database)
    {
        using var table = Command(database, "SELECT EXISTS (SELECT 1 FROM sqlite_master WHERE name = 'account')");
        if (table.ExecuteScalar() is 0L) return false;
        using var houses = Command(database, "SELECT EXISTS (SELECT 1 FROM account)");
        return houses.ExecuteScalar() is 1L;
    }
}
