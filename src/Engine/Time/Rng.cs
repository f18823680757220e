namespace Lamplight.Engine;

/// <summary>A source of chance: the same seed gives the same numbers.</summary>
public sealed class Rng(int seed)
{
    readonly Random random = new(seed);

    /// <summary>A whole number from <paramref name="min"/> to below <paramref name="maxExclusive"/>; <paramref name="min"/> when nothing lies between.</summary>
    public int Int(int min, int maxExclusive) => maxExclusive <= min ? min : random.Next(min, maxExclusive);
    public float Float(float min, float max) => min + (max - min) * random.NextSingle();
    public bool Chance(float chance) => random.NextSingle() < chance;
    public T Pick<T>(IReadOnlyList<T> from) => from[random.Next(from.Count)];

    public void Shuffle<T>(IList<T> list)
    {
        for (int i = list.Count - 1; i > 0; i--)
        {
            int j = random.Next(i + 1);
            (list[i], list[j]) = (list[j], list[i]);
        }
    }
}
