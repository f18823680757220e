using System.Buffers.Binary;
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

    readonly string? file;

    /// <summary>Nobody could read the accounts any more, and they are those of the copy now.</summary>
    public bool AreOfCopy { get; }

    /// <summary>Older accounts have taken the place of newer ones, as happens where two computers keep a folder in step. Those of the copy stay in this file, or null.</summary>
    public string? Newer { get; }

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
    /// Whoever copies a house to where the game was cut off leaves the journal of the old one there, and the library would read it into the new one.
    /// A journal belongs to a file that has the same number of a run.
    /// </summary>
    static void LeaveStrange(string file)
    {
        const int NoCheckpointOnClose = 1006, NumberAt = 60;
        var journal = file + "-wal";
        if (!File.Exists(file) || !File.Exists(journal)) return;
        var head = new byte[NumberAt + 4];
        using (var read = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite)) read.ReadAtLeast(head, head.Length, throwOnEndOfStream: false);
        try
        {
            using (var both = Open(file))
            {
                raw.sqlite3_db_config(both.Handle, NoCheckpointOnClose, 1, out _);
                using var ask = both.CreateCommand();
                ask.CommandText = "PRAGMA locking_mode = EXCLUSIVE; PRAGMA user_version";
                using var row = ask.ExecuteReader();
                row.NextResult();
                row.Read();
                if (row.GetInt32(0) == BinaryPrimitives.ReadInt32BigEndian(head.AsSpan(NumberAt))) return;
            }
            File.Move(journal, $"{Aside(file)}-wal");
        }
        catch (SqliteException e) when (IsSpoilt(e)) { }
    }

    static string Aside(string file) => $"{file}.broken-{DateTime.Now:yyyyMMdd-HHmmss}";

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
    static string? KeepNewer(string file)
    {
        // What a power cut takes back.
        const long Moments = 60_000;
        var copy = CopyOf(file);
        if (!File.Exists(file) || !File.Exists(copy) || LastIn(copy) <= LastIn(file) + Moments) return null;
        var newer = $"{file}.newer-{DateTime.Now:yyyyMMdd-HHmmss}";
        File.Move(copy, newer);
        return newer;
    }

    /// <summary>When something was stored there last; 0 where nobody can read it.</summary>
    static long LastIn(string file)
    {
        try
        {
            using var database = Open(file);
            using var ask = database.CreateCommand();
            ask.CommandText = "SELECT now FROM clock";
            return ask.ExecuteScalar() as long? ?? 0;
        }
        catch (SqliteException e) when (IsSpoilt(e) || e.SqliteErrorCode == raw.SQLITE_ERROR) { return 0; }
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
