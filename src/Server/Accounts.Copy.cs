using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Lamplight.Server;

// A disk can spoil or lose the file in which years of play lie. So beside it lies a copy, at most an hour old while the server runs.
partial class Accounts
{
    readonly string? file;
    long copied;

    /// <summary>Nobody could read the accounts any more, and they are those of the copy now.</summary>
    public bool AreOfCopy { get; }

    static string CopyOf(string file) => file + ".copy";

    /// <summary>To be called between two works: makes a copy when the last one is an hour old.</summary>
    public void Copy(long now)
    {
        if (file == null || now - copied < Tally.Hour || Some(1) is []) return;
        copied = now;
        var fresh = file + ".new";
        try
        {
            File.Delete(fresh);
            Prepare(fresh);
            Run("VACUUM INTO $file", ("$file", fresh));
            if (!IsWhole(fresh)) throw new InvalidDataException($"the disk has spoilt {file}; the copy of before is kept, and takes its place at the next start");
            using (var written = File.OpenWrite(fresh)) written.Flush(flushToDisk: true);
            File.Move(fresh, CopyOf(file), overwrite: true);
        }
        // A full disk needs the room of what did not fit.
        finally { File.Delete(fresh); }
    }

    /// <summary>What nobody can read any more is put aside, and the copy takes its place.</summary>
    static bool TakeCopy(string file)
    {
        if (!File.Exists(CopyOf(file)) || File.Exists(file) && IsWhole(file) || !IsWhole(CopyOf(file))) return false;
        var broken = $"{file}.broken-{DateTime.Now:yyyyMMdd-HHmmss}";
        // Left where it is, the journal would be read into the copy.
        foreach (var part in new[] { "", "-wal" })
            if (File.Exists(file + part)) File.Move(file + part, broken + part);
        File.Move(CopyOf(file), file);
        return true;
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
        catch (SqliteException e) when (e.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB or raw.SQLITE_ERROR) { return false; }
    }
}
