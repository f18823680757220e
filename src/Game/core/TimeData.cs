using static Lamplight.Rules.StaticData;

namespace Lamplight.Game;

/// <summary>
/// The town's calendar: four seasons of some weeks, days of one long "hour" that begin with daylight and end in the night.
/// All numbers count from 0.
/// </summary>
public sealed class TimeData(int year, int month, int day, int hour, int minute, int second)
{
    public int Year { get; private set; } = year;
    public int Month { get; private set; } = month;
    public int Day { get; private set; } = day;
    public int Hour { get; private set; } = hour;
    public int Minute { get; private set; } = minute;
    public int Second { get; private set; } = second;

    public TimeData() : this(0, 0, 0, 0, 0, 0) { }
    public TimeData(TimeData other) : this(other.Year, other.Month, other.Day, other.Hour, other.Minute, other.Second) { }

    public static TimeData FromMs(long ms) { var time = new TimeData(); time.AddSecond((int)(ms / 1000)); return time; }

    public int TotalDays => Day + (Month + Year * MONTH_PER_YEAR) * DAY_PER_MONTH;
    public int TotalHours => TotalDays + Hour;
    public int TotalMinutes => Minute + TotalHours * MINUTE_PER_HOUR;
    public int TotalSeconds => TotalMinutes * SECOND_PER_MINUTE + Second;
    public int TodaySeconds => (Minute + Hour * MINUTE_PER_HOUR) * SECOND_PER_MINUTE + Second;
    public bool IsNight => Minute >= DAY_TIME;
    public bool IsEmpty => TotalMinutes == 0;

    public void AddSecond(int seconds) { int carry = Carry(Second + seconds, SECOND_PER_MINUTE, out int rest); Second = rest; if (carry != 0) AddMinute(carry); }
    public void AddMinute(int minutes) { int carry = Carry(Minute + minutes, MINUTE_PER_HOUR, out int rest); Minute = rest; if (carry != 0) AddHour(carry); }
    public void AddHour(int hours) { int days = Hour + hours; Hour = 0; if (days != 0) AddDay(days); }
    public void AddDay(int days) { int carry = Carry(Day + days, DAY_PER_MONTH, out int rest); Day = rest; if (carry != 0) AddMonth(carry); }
    public void AddMonth(int months) { AddYear(Carry(Month + months, MONTH_PER_YEAR, out int rest)); Month = rest; }
    public void AddYear(int years) => Year += years;

    static int Carry(int value, int size, out int rest)
    {
        int whole = (int)Math.Floor(value / (double)size);
        rest = value - whole * size;
        return whole;
    }

    /// <summary>How many days, hours, minutes and seconds begin when so much time passes.</summary>
    public TimeData TimeChanged(int seconds)
    {
        var then = new TimeData(this);
        then.AddSecond(seconds);
        return new(0, 0, then.TotalDays - TotalDays, then.TotalHours - TotalHours, then.TotalMinutes - TotalMinutes, then.TotalSeconds - TotalSeconds);
    }

    public override string ToString() => $"{Year}-{Month}-{Day} {Hour}:{Minute}:{Second}";
}
