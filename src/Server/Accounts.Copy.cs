using System.Buffers.Binary;
using System.Security.Cryptography;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Lamplight.Server;

// A disk can spoil or lose the file in which years of play lie. So beside it lies a copy, at most an hour old while the server runs.
partial class Accounts
{
    /// <summary>A megabyte holds nobody up.</summary>
    const int PagesAtOnce = 256;
    /// <summary>The last room on the disk is for what players do.</summary>
    const long LeftFree = 16 << 20;
    /// <summary>Where they stand in the first page.</summary>
    const int UserVersion = 60, ApplicationId = 68;

    readonly string? file;

    /// <summary>Nobody could read the accounts any more, and they are those of the copy now.</summary>
    public bool AreOfCopy { get; }

    /// <summary>
    /// Others have taken the place of the accounts, or older ones, as happens where two computers keep a folder in step. Those of the copy stay in this file, or null.
    /// </summary>
    public string? Other { get; }

    static string CopyOf(string file) => file + ".copy";

    /// <summary>Makes a copy on a thread of its own. What is stored meanwhile goes along.</summary>
    /// <returns>False when the disk has spoilt the accounts: the copy of before is kept.</returns>
    public bool Copy()
    {
        if (file == null) return true;
        var fresh = file + ".new";
        try
        {
            if (!HasRoomFor(file)) throw new Refusal("too little room on the disk; it is tried again every hour");
            Prepare(fresh);
            using (var written = new FileStream(fresh, FileMode.Create, FileAccess.Write, FileShare.ReadWrite))
            using (var copy = Open(fresh))
            {
                // While the library waits for the disk, everybody waits for the library.
                raw.sqlite3_exec(copy.Handle, "PRAGMA synchronous = OFF");
                // What breaks off is thrown away whole; the journal would stay.
                raw.sqlite3_exec(copy.Handle, "PRAGMA journal_mode = OFF");
                using var steps = raw.sqlite3_backup_init(copy.Handle, "main", database.Handle, "main");
                int code;
                do
                {
                    code = raw.sqlite3_backup_step(steps, PagesAtOnce);
                    // All at once would hold up what others write.
                    written.Flush(flushToDisk: true);
                    // On a quick disk, too, they have their turn.
                    Thread.Sleep(1);
                }
                while (code is raw.SQLITE_OK or raw.SQLITE_BUSY);
                if (code != raw.SQLITE_DONE) SqliteException.ThrowExceptionForRC(code, copy.Handle);
                steps.Dispose();
                // So it goes with the journal of now as the file itself does.
                using var before = copy.CreateCommand();
                before.CommandText = "PRAGMA application_id";
                raw.sqlite3_exec(copy.Handle, $"PRAGMA user_version = {before.ExecuteScalar()}");
            }
            if (!IsWhole(fresh)) return false;
            File.Move(fresh, CopyOf(file), overwrite: true);
            return true;
        }
        catch (SqliteException e) when (IsSpoilt(e)) { return false; }
        // A full disk needs the room of what did not fit.
        finally { File.Delete(fresh); }
    }

    static bool HasRoomFor(string file)
    {
        try { return new DriveInfo(Path.GetFullPath(file)).AvailableFreeSpace >= new FileInfo(file).Length + LeftFree; }
        // A folder on another computer of the network may belong to no drive.
        catch (ArgumentException) { return true; }
    }

    /// <summary>The same accounts, or those of the copy when the disk has spoilt them.</summary>
    public Accounts Reopen()
    {
        Dispose();
        return new(file);
    }

    /// <summary>
    /// Puts the journal into the file and begins a new one. Its first page tells the number of the file, and the one that the file gets with all that lies in the journal:
    /// whoever copies a house to where the game was cut off leaves the journal of the old one there, and the library would read it into the new one.
    /// </summary>
    void BeginJournal()
    {
        if (raw.sqlite3_wal_checkpoint_v2(database.Handle, "main", raw.SQLITE_CHECKPOINT_RESTART, out _, out _) != raw.SQLITE_OK) return;
        using var storing = database.BeginTransaction();
        using var number = Command("PRAGMA user_version");
        Run($"PRAGMA application_id = {number.ExecuteScalar()}; PRAGMA user_version = {RandomNumberGenerator.GetInt32(1, int.MaxValue)}");
        storing.Commit();
        raw.sqlite3_db_status(database.Handle, raw.SQLITE_DBSTATUS_CACHE_WRITE, out _, out _, 1);
    }

    /// <summary>The journal of another house is put aside, and taken back when that house returns.</summary>
    static void FindJournal(string file)
    {
        const int FirstPage = 4096;
        var journal = file + "-wal";
        if (!File.Exists(file)) return;
        // Where the very first start was cut off this lies beside an empty file, and would empty any other.
        if (new FileInfo(file).Length > FirstPage) File.Delete(file + "-journal");
        if (File.Exists(journal) && !IsOf(file, journal)) File.Move(journal, Aside(journal, "other"));
        if (!File.Exists(journal) && LeftOf(file, journal) is { } own) File.Move(own, journal);
    }

    /// <param name="journal">Where it has lain.</param>
    static string? LeftOf(string file, string journal) => NumberAt(file, UserVersion) == 0 ? null
        : Array.Find(Directory.GetFiles(Path.GetDirectoryName(Path.GetFullPath(file))!, Path.GetFileName(journal) + ".*"), left => IsOf(file, left));

    static bool IsOf(string file, string journal)
    {
        const int Head = 32, Page = 56;
        if (new FileInfo(journal).Length <= Page) return true;
        // The journals of earlier versions begin with any page, and their files have no number. A server that runs here changes the journal last, so it is read first.
        int[] told = NumberAt(journal, Head) == 1 ? [NumberAt(journal, Page + UserVersion), NumberAt(journal, Page + ApplicationId)] : [0];
        return told.Contains(NumberAt(file, UserVersion));
    }

    /// <summary>By hand: the library would read the journal, too.</summary>
    static int NumberAt(string file, int place)
    {
        var bytes = new byte[4];
        using var read = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        read.Position = place;
        read.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false);
        return BinaryPrimitives.ReadInt32BigEndian(bytes);
    }

    static string Aside(string file, string why = "broken") => $"{file}.{why}-{DateTime.Now:yyyyMMdd-HHmmssfff}";

    /// <summary>What nobody can read any more is put aside, and the copy takes its place.</summary>
    static bool TakeCopy(string file)
    {
        if (!File.Exists(CopyOf(file)) || File.Exists(file) && IsWhole(file) || !IsWhole(CopyOf(file))) return false;
        var broken = Aside(file);
        // Left where it is, the journal would be read into the copy.
        foreach (var part in new[] { "", "-wal" })
            if (File.Exists(file + part)) File.Move(file + part, broken + part);
        File.Move(CopyOf(file), file);
        return true;
    }

    /// <summary>The next copy would take its place.</summary>
    static string? KeepOther(string file)
    {
        // What a power cut takes back.
        const long Moments = 60_000;
        var copy = CopyOf(file);
        if (!File.Exists(file) || !File.Exists(copy) || LastIn(copy) is not var (whose, then)) return null;
        if (LastIn(file) is var (own, last) && own == whose && then <= last + Moments) return null;
        // Mostly the journal of that house was begun before the copy was made, and holds all that came after.
        if (LeftOf(copy, file + "-wal") is { } journal)
        {
            File.Copy(journal, copy + "-wal", overwrite: true);
            LastIn(copy);
        }
        var other = Aside(file, "other");
        File.Move(copy, other);
        return other;
    }

    /// <summary>The number of the server there, and when something was stored last, 0 where nothing was; null where nobody can read it.</summary>
    static (string Number, long Now)? LastIn(string file)
    {
        try
        {
            using var database = Open(file);
            using var ask = database.CreateCommand();
            ask.CommandText = "SELECT number, ifnull((SELECT now FROM clock), 0) FROM server";
            using var row = ask.ExecuteReader();
            return row.Read() ? (row.GetString(0), row.GetInt64(1)) : null;
        }
        catch (SqliteException e) when (IsSpoilt(e) || e.SqliteErrorCode == raw.SQLITE_ERROR) { return null; }
    }

    static bool IsWhole(string file)
    {
        // The check takes a page that can't be read for a moment for a spoilt one. Here it throws, and all stays as it is.
        using (var read = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite)) read.CopyTo(Stream.Null);
        try
        {
            using var database = Open(file);
            using var check = database.CreateCommand();
            check.CommandText = "PRAGMA quick_check(1)";
            if (check.ExecuteScalar() is not "ok") return false;
            check.CommandText = "SELECT NOT EXISTS (SELECT 1 FROM account WHERE NOT json_valid(document))";
            return check.ExecuteScalar() is 1L;
        }
        // The last is for an emptied file, which has no tables.
        catch (SqliteException e) when (IsSpoilt(e) || e.SqliteErrorCode == raw.SQLITE_ERROR) { return false; }
    }

    public static bool IsSpoilt(Exception e) => e is SqliteException { SqliteErrorCode: raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB };
}
