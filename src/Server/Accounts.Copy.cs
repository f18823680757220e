using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Lamplight.Server;

// A disk can spoil the file in which years of play lie. So beside it lies a copy, as it was when the server last started.
partial class Accounts
{
    static string CopyOf(string file) => file + ".copy";

    /// <summary>The accounts could not be read, and are those of the copy now.</summary>
    public bool AreOfCopy { get; }

    /// <summary>What nobody can read any more is kept aside, and the copy takes its place.</summary>
    static bool Mend(string file)
    {
        if (!File.Exists(file) || !File.Exists(CopyOf(file)) || IsWhole(file) || !IsWhole(CopyOf(file))) return false;
        foreach (var part in new[] { "-wal", "-shm", "" })
            if (File.Exists(file + part)) File.Move(file + part, file + ".broken" + part, overwrite: true);
        File.Copy(CopyOf(file), file);
        return true;
    }

    static bool IsWhole(string file)
    {
        if (new FileInfo(file).Length == 0) return false;
        using var database = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = 2 }.ToString());
        try
        {
            database.Open();
            using var check = database.CreateCommand();
            check.CommandText = "PRAGMA quick_check(1)";
            return check.ExecuteScalar() is "ok";
        }
        // Whatever else there may be, like a file that is taken, says nothing about what lies in it.
        catch (SqliteException e) { return e.SqliteErrorCode is not (raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB); }
    }

    /// <summary>Nobody is kept out because there was no room for a copy.</summary>
    void Copy(string file)
    {
        var (copy, fresh) = (CopyOf(file), CopyOf(file) + ".new");
        using var houses = Command("SELECT EXISTS (SELECT 1 FROM account)");
        if (houses.ExecuteScalar() is 0L) return;
        try
        {
            File.Delete(fresh);
            Prepare(fresh);
            Run("VACUUM INTO $file", ("$file", fresh));
            File.Move(fresh, copy, overwrite: true);
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException) { }
    }
}
