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
        if (!File.Exists(CopyOf(file)) || IsWhole(file) || !IsWhole(CopyOf(file))) return false;
        // Left where it is, it would be read into the copy.
        File.Delete(file + "-wal");
        File.Replace(CopyOf(file), file, file + ".broken");
        return true;
    }

    /// <summary>There is a copy only of accounts in which somebody lives: a file without any was emptied.</summary>
    static bool IsWhole(string file)
    {
        try
        {
            using var database = Open(file);
            using var check = database.CreateCommand();
            check.CommandText = "PRAGMA quick_check(1)";
            if (check.ExecuteScalar() is not "ok") return false;
            check.CommandText = "SELECT min(json_valid(document)) FROM account";
            return check.ExecuteScalar() is 1L;
        }
        // Whatever else there may be, like a file that is taken, says nothing about what lies in it.
        catch (SqliteException e) { return e.SqliteErrorCode is not (raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB or raw.SQLITE_IOERR or raw.SQLITE_ERROR); }
    }
}
