namespace Lamplight.Rules;

/// <summary>A calendar of gifts: days reached, days that can be made up for, and for each day 1 when its gift waits, 2 when it was taken.</summary>
public sealed class SignData
{
    public const string Rookie = "Rookie", Month = "MCIE";

    public string aid = "";
    public int day, add;
    public OrderedDictionary<string, int> all = [];

    public bool IsWaiting(int number) => all.GetValueOrDefault($"{number}") == 1;
    public bool IsTaken(int number) => all.GetValueOrDefault($"{number}") == 2;
    public bool IsMissed(int number) => number < day && !all.ContainsKey($"{number}");
}

public sealed class SIGN_TOTAL_GET_DATA_Data { public string aid = ""; }
public sealed class SIGN_TOTAL_GET_REWARD_Data { public string aid = ""; public int day; }

/// <summary>The gifts of a month: whether they are open, how many were taken, whether today's was, and how many more can be had for it.</summary>
public sealed class MonthSignData
{
    public int today, day, sign, add;

    public bool Avaliable => today >= 1 && sign == 0;
}
