namespace Lamplight.Server;

// Whose house it is: where he plays, the telephone number by which he finds it, and when he was born where the operator has to know.
partial class Accounts
{
    /// <summary>
    /// Those of machines with a name of this length that may belong to whoever has the server to himself: first the ones that were played in his own game,
    /// the last one first, then those of which nobody knows, the oldest first: a host was there before his guests. Never one that was only entered from elsewhere.
    /// </summary>
    public List<(string Uid, string Name, bool Own)> OfMachines(int length, int most)
    {
        using var command = Command("""
            SELECT account.uid, substr(name, 9), ifnull(own, 0) FROM account LEFT JOIN home ON home.uid = account.uid
            WHERE name LIKE 'machine %' AND length(name) = 8 + $length AND own IS NOT 0 ORDER BY own DESC, iif(own, -seen, account.uid) LIMIT $most
            """, ("$length", length), ("$most", most));
        using var row = command.ExecuteReader();
        var all = new List<(string, string, bool)>();
        while (row.Read()) all.Add((row.GetInt64(0).ToString(), row.GetString(1), row.GetBoolean(2)));
        return all;
    }

    /// <param name="own">Whether he has come in by the game that this server belongs to. Where he has once done so, he is at home.</param>
    public void Place(string uid, bool own) =>
        Run("INSERT INTO home VALUES ($uid, $own) ON CONFLICT (uid) DO UPDATE SET own = max(own, $own)", ("$uid", long.Parse(uid)), ("$own", own));

    /// <summary>Opens the house beside the key that there is: should it be somebody else's, he does not stand before a shut door. Only the newest are kept.</summary>
    public void AddSpare(string uid, string key)
    {
        Run("INSERT INTO spare VALUES ($uid, $secret)", ("$uid", long.Parse(uid)), ("$secret", Hash(key)));
        Run("DELETE FROM spare WHERE uid = $uid AND rowid NOT IN (SELECT rowid FROM spare WHERE uid = $uid ORDER BY rowid DESC LIMIT 8)", ("$uid", long.Parse(uid)));
    }

    /// <summary>The hashes of all keys that fit, the first one first.</summary>
    public List<byte[]> Secrets(Account account)
    {
        using var command = Command("SELECT secret FROM spare WHERE uid = $uid", ("$uid", long.Parse(account.Uid)));
        using var row = command.ExecuteReader();
        var all = new List<byte[]> { account.Secret };
        while (row.Read()) all.Add((byte[])row[0]);
        return all;
    }

    public string? PhoneOf(string uid) =>
        Ask("SELECT phone FROM owner WHERE uid = $uid AND phone IS NOT NULL UNION SELECT name FROM account WHERE uid = $uid AND name LIKE 'phone %'", uid) as string;

    public void Bind(string uid, string phone) =>
        Run("INSERT INTO owner (uid, phone) VALUES ($uid, $phone) ON CONFLICT (uid) DO UPDATE SET phone = $phone", ("$uid", long.Parse(uid)), ("$phone", phone));

    /// <param name="machine">The computer that alone knows the house from now on.</param>
    public void Unbind(string uid, string machine)
    {
        Run("UPDATE owner SET phone = NULL WHERE uid = $uid", ("$uid", long.Parse(uid)));
        Run("UPDATE account SET name = $name WHERE uid = $uid", ("$uid", long.Parse(uid)), ("$name", machine));
    }

    /// <summary>As 20010203.</summary>
    public int? BirthdayOf(string uid) => (int?)(long?)Ask("SELECT birthday FROM owner WHERE uid = $uid AND birthday IS NOT NULL", uid);

    public void SetBirthday(string uid, int birthday) =>
        Run("INSERT INTO owner (uid, birthday) VALUES ($uid, $day) ON CONFLICT (uid) DO UPDATE SET birthday = $day", ("$uid", long.Parse(uid)), ("$day", birthday));

    object? Ask(string text, string uid)
    {
        using var command = Command(text, ("$uid", long.Parse(uid)));
        return command.ExecuteScalar();
    }
}
