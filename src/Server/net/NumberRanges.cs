namespace Lamplight.Server;

/// <summary>Numbers of requests, as ranges one after the other: 1, 200, 202, 202.</summary>
sealed class NumberRanges : List<int>
{
    const int Most = 200;

    public bool Has(int number)
    {
        for (int i = 0; i < Count; i += 2)
            if (this[i] <= number && number <= this[i + 1]) return true;
        return false;
    }

    public void Note(int number)
    {
        int i = 0;
        while (i < Count && this[i + 1] < number - 1L) i += 2;
        if (i == Count || this[i] > number + 1L) InsertRange(i, [number, number]);
        else
        {
            (this[i], this[i + 1]) = (Math.Min(this[i], number), Math.Max(this[i + 1], number));
            if (i + 2 < Count && this[i + 2] <= this[i + 1] + 1L) RemoveRange(i + 1, 2);
        }
        // What is missing between the oldest has changed nothing, and its answer has long arrived.
        if (Count > 2 * Most) RemoveRange(1, 2);
    }
}
