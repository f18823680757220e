namespace Lamplight.Server;

// Whose house it is: the telephone number by which he finds it, and when he was born where the operator has to know.
partial class Accounts
{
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
