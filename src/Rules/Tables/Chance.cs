namespace Lamplight.Rules;

/// <summary>The draws that the tables ask for.</summary>
public static class Chance
{
    extension(Random random)
    {
        public T Pick<T>(IReadOnlyList<T> from) => from[random.Next(from.Count)];

        /// <summary>One of some rows, the heavier the more often; the first when nothing weighs anything.</summary>
        public T ByWeight<T>(IReadOnlyList<T> from, Func<T, float> weight)
        {
            float rest = random.NextSingle() * from.Sum(weight);
            foreach (var row in from)
            {
                if (rest <= weight(row)) return row;
                rest -= weight(row);
            }
            return from[0];
        }

        /// <summary>Whether something with a chance of 0 to 1 happens.</summary>
        public bool Happens(double chance) => chance >= random.NextSingle();
    }
}
