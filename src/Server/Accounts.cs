using System.Security.Cryptography;
using System.Text.RegularExpressions;
using Lamplight.Rules;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Lamplight.Server;

/// <summary>All accounts in one SQLite file, each with one document. Without a file they live in memory.</summary>
sealed partial class Accounts : IDisposable
{
    public sealed record Account(string Uid, byte[] Secret, long Made, long Seen, byte[] Document);

    const int FirstUid = 100001;
    /// <summary>So long may the journal grow.</summary>
    const int MostPages = 1000;

    readonly SqliteConnection database;
    readonly sqlite3_stmt storing;
    int secured;

    public Accounts(string? file)
    {
        this.file = file;
        if (file != null)
        {
            FindJournal(file);
            AreOfCopy = TakeCopy(file);
            Other = KeepOther(file);
            Prepare(file);
        }
        // A second server on the same file would write over what the first holds in memory, hence the exclusive lock.
        database = Open(file ?? ":memory:");
        // One by one: of several statements in one command, the library keeps silent when the first finds the file taken.
        Run("PRAGMA locking_mode = EXCLUSIVE");
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = NORMAL");
        // On a Mac the disk may otherwise write the file before the journal, and a power cut in between spoils it.
        Run("PRAGMA checkpoint_fullfsync = ON");
        Run("PRAGMA wal_autocheckpoint = 0");
        BeginJournal();
        Run("""
            CREATE TABLE IF NOT EXISTS account (uid INTEGER PRIMARY KEY, name TEXT NOT NULL UNIQUE, secret BLOB NOT NULL, made INTEGER NOT NULL, seen INTEGER NOT NULL, document TEXT NOT NULL) STRICT
            """);
        Run("CREATE TABLE IF NOT EXISTS clock (one INTEGER PRIMARY KEY, now INTEGER NOT NULL, lead INTEGER NOT NULL) STRICT");
        Run("CREATE TABLE IF NOT EXISTS server (one INTEGER PRIMARY KEY, number TEXT NOT NULL) STRICT");
        Run("INSERT OR IGNORE INTO server VALUES (1, $number)", ("$number", NewKey()));
        Run("CREATE TABLE IF NOT EXISTS feedback (uid INTEGER NOT NULL, at INTEGER NOT NULL, post TEXT NOT NULL) STRICT");
        Run("CREATE INDEX IF NOT EXISTS feedback_of ON feedback (uid)");
        Run("CREATE TABLE IF NOT EXISTS owner (uid INTEGER PRIMARY KEY, phone TEXT UNIQUE, birthday INTEGER) STRICT");
        Run("CREATE TABLE IF NOT EXISTS home (uid INTEGER PRIMARY KEY, own INTEGER NOT NULL) STRICT");
        Run("CREATE TABLE IF NOT EXISTS spare (uid INTEGER NOT NULL, secret BLOB NOT NULL, PRIMARY KEY (uid, secret)) STRICT");
        using var number = Command("SELECT number FROM server");
        Number = (string)number.ExecuteScalar()!;
        // Now the file itself has all tables, and a number that no other has.
        BeginJournal();
        Check(raw.sqlite3_prepare_v2(database.Handle, "UPDATE account SET document = ? WHERE uid = ?", out storing));
    }

    static SqliteConnection Open(string file)
    {
        var database = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = 2 }.ToString());
        database.Open();
        return database;
    }

    /// <summary>Letters and chats lie in there: a new file, and all that the library puts beside it, is for this user of the computer alone.</summary>
    static void Prepare(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        if (OperatingSystem.IsWindows() || File.Exists(file)) return;
        using var fresh = new FileStream(file, new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite });
    }

    /// <param name="name">How the player is known where he comes from: a phone number, an account of his machine.</param>
    public Account? Named(string name) => Find("name = $key OR uid = (SELECT uid FROM owner WHERE phone = $key)", name);
    /// <summary>Only the number itself will do: who is found as "+7" too would be in memory twice.</summary>
    public Account? Numbered(string uid) => long.TryParse(uid, out long number) && number.ToString() == uid ? Find("uid = $key", number) : null;

    /// <summary>Some numbers, by chance.</summary>
    public List<string> Some(int most)
    {
        using var command = Command("SELECT uid FROM account ORDER BY random() LIMIT $most", ("$most", most));
        using var row = command.ExecuteReader();
        var all = new List<string>();
        while (row.Read()) all.Add(row.GetInt64(0).ToString());
        return all;
    }

    Account? Find(string where, object key)
    {
        using var command = Command("SELECT uid, secret, made, seen, CAST(document AS BLOB) FROM account WHERE " + where, ("$key", key));
        using var row = command.ExecuteReader();
        return row.Read() ? new(row.GetInt64(0).ToString(), (byte[])row[1], row.GetInt64(2), row.GetInt64(3), (byte[])row[4]) : null;
    }

    public Account Create(string name, string key, long now, byte[] document)
    {
        using var command = Command("INSERT INTO account SELECT max($first, ifnull(max(uid) + 1, 0)), $name, $secret, $now, 0, CAST($document AS TEXT) FROM account RETURNING uid",
            ("$first", FirstUid), ("$name", name), ("$secret", Hash(key)), ("$now", now), ("$document", document));
        return new(((long)command.ExecuteScalar()!).ToString(), Hash(key), now, 0, document);
    }

    /// <summary>The key is the house's from now on, unless it is a spare one.</summary>
    public void Enter(Account account, string key, long now) =>
        Run("UPDATE account SET secret = iif(EXISTS (SELECT 1 FROM spare WHERE uid = $uid AND secret = $secret), secret, $secret), made = $made, seen = $now WHERE uid = $uid",
            ("$secret", Hash(key)), ("$made", account.Made), ("$now", now), ("$uid", long.Parse(account.Uid)));

    /// <summary>By which players know this server, wherever it stands. It goes with the accounts.</summary>
    public string Number { get; }

    /// <summary>The server's time when something was stored last, and how far it was ahead of the computer's.</summary>
    public (long Now, long Lead) Clock
    {
        get
        {
            using var command = Command("SELECT now, lead FROM clock");
            using var row = command.ExecuteReader();
            return row.Read() ? (row.GetInt64(0), row.GetInt64(1)) : default;
        }
    }

    /// <summary>For those who have lived beyond this moment, all that has happened and will happen is so much earlier: they would stand still until it comes again.</summary>
    public void PutBack(long by, long now)
    {
        // Of all numbers in the documents only moments are that long.
        database.CreateFunction("earlier", (string text) => Moment().Replace(text, m => $"{long.Parse(m.ValueSpan) - by}"));
        Run("UPDATE account SET made = made - $by, seen = max(0, seen - $by), document = earlier(document) WHERE document ->> '$.rested.at' > $now",
            ("$by", by), ("$now", now));
    }

    [GeneratedRegex(@"(?<=[:,\[])[12]\d{12}(?=[,\]}])")]
    private static partial Regex Moment();

    public void SetClock(long now, long lead) => Check(raw.sqlite3_exec(database.Handle, $"INSERT OR REPLACE INTO clock VALUES (1, {now}, {lead})"));

    /// <summary>
    /// What is committed outlives the end of this program, but a power cut only after this. It takes a disk as long for one change as for many:
    /// the next write that waits for the disk brings all before it along.
    /// </summary>
    public void Secure(long now, long lead)
    {
        if (raw.sqlite3_total_changes(database.Handle) == secured) return;
        Check(raw.sqlite3_exec(database.Handle, "PRAGMA synchronous = FULL"));
        SetClock(now, lead);
        Check(raw.sqlite3_exec(database.Handle, "PRAGMA synchronous = NORMAL"));
        secured = raw.sqlite3_total_changes(database.Handle);
    }

    /// <summary>All that is written until it is committed is stored together, or not at all.</summary>
    public SqliteTransaction Begin()
    {
        raw.sqlite3_db_status(database.Handle, raw.SQLITE_DBSTATUS_CACHE_WRITE, out int pages, out _, 0);
        if (pages > MostPages) BeginJournal();
        return database.BeginTransaction(deferred: true);
    }

    /// <summary>By hand: a house that is lived in for long is so large that each copy of it, as the library makes, soon has all memory searched.</summary>
    public void Save(string uid, ReadOnlySpan<byte> document)
    {
        raw.sqlite3_bind_text(storing, 1, document);
        raw.sqlite3_bind_int64(storing, 2, long.Parse(uid));
        int code = raw.sqlite3_step(storing);
        raw.sqlite3_reset(storing);
        Check(code);
    }

    void Check(int code) => SqliteException.ThrowExceptionForRC(code, database.Handle);

    /// <summary>A letter that comes twice was only sent again.</summary>
    public void AddFeedback(string uid, long now, string post) =>
        Run("INSERT INTO feedback SELECT $uid, $now, $post WHERE NOT EXISTS (SELECT 1 FROM feedback WHERE uid = $uid AND post = $post)",
            ("$uid", long.Parse(uid)), ("$now", now), ("$post", post));

    /// <summary>Only the hash of a key is kept: whoever reads the file can't log in with it.</summary>
    static byte[] Hash(string key) => HouseProof.Hash(key);
    public bool Fits(Account account, string key) =>
        Secrets(account).Exists(secret => CryptographicOperations.FixedTimeEquals(secret, Hash(key)));
    public static string NewKey() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    void Run(string text, params (string, object)[] values)
    {
        using var command = Command(text, values);
        command.ExecuteNonQuery();
    }

    SqliteCommand Command(string text, params (string Name, object Value)[] values)
    {
        var command = database.CreateCommand();
        command.CommandText = text;
        foreach (var (name, value) in values) command.Parameters.AddWithValue(name, value);
        return command;
    }

    public void Dispose()
    {
        storing.Dispose();
        database.Dispose();
    }
}
