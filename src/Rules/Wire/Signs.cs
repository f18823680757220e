namespace Lamplight.Rules;

/// <summary>A calendar of gifts: days reached, days that can be made up for, and for each day 1 when its gift waits, 2 when it was taken.</summary>
public sealed class SignData
{
    public const string Rookie = "Rookie";

    public string aid = "";
    public int day, add;
    public OrderedDictionary<string, int> all = [];

    public bool IsWaiting(int number) => all.GetValueOrDefault($"{number}") == 1;
    public bool IsTaken(int number) => all.GetValueOrDefault($"{number}") == 2;
}

public sealed class SIGN_TOTAL_GET_REWARD_Data { public string aid = ""; public int day; }
