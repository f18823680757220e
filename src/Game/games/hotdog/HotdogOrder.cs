using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What a customer wants: layers from below, of which the tens name the kind, and perhaps a drink.</summary>
public sealed record HotdogOrder(List<int> Elements, int Drink)
{
    const int Most = 4;

    /// <summary>What can be asked for at a difficulty.</summary>
    public static readonly int[] drinks = [1, 2, 3], breads = [11, 12, 13], sausages = [21, 22, 23], vegetables = [31, 32, 33], slices = [41, 42, 43], sauces = [51, 52];
    const int DrinkStart = 3, DrinkEnd = 6, SauceStart = 2, SauceEnd = 8, HardItems = 8;

    public static bool IsThere(int element, int difficulty) => element switch
    {
        < 10 => difficulty > DrinkStart,
        11 or 23 or 33 or 43 => difficulty >= HardItems,
        > 50 => difficulty > SauceStart,
        _ => true,
    };

    /// <param name="served">How many customers have left happily; orders grow with them.</param>
    /// <param name="last">What was drawn last, which does not come twice in a row.</param>
    public static HotdogOrder Generate(int difficulty, int served, ref int last, Random random)
    {
        int count = (int)MathF.Pow((26 - difficulty) * served / 25f + 2.6f, 0.62f) + difficulty / 3, before = last;
        int drink = random.NextSingle() < Part(difficulty, DrinkStart, DrinkEnd) ? Draw(drinks) : 0;
        List<int> layers = [Draw(breads), Draw(sausages)];
        float breadDue = 0;
        for (int i = 3; i < count; i++)
        {
            breadDue += 0.4f + 0.3f * random.NextSingle();
            bool bread = breadDue >= 1 && i < count - 1;
            if (bread) breadDue = 0;
            layers.Add(Draw(bread ? breads : random.Next(3) switch { 0 => sausages, 1 => vegetables, _ => slices }));
        }
        layers.Add(Draw(breads));
        if (random.NextSingle() < Part(difficulty, SauceStart, SauceEnd)) layers.Add(Draw(sauces));
        last = before;
        return new(layers, drink);

        int Draw(int[] kind) => before = random.Pick([.. kind.Where(e => e != before && IsThere(e, difficulty))]);
    }

    static float Part(int value, int from, int to) => Math.Clamp((value - from) / (float)(to - from), 0, 1);

    /// <summary>0 is as ordered; -1 is more than that.</summary>
    public int GetMistakes(int drink, List<int> given)
    {
        int wrong = given.Count > Elements.Count ? -1 : given.Count < Elements.Count ? Elements.Count - given.Count + 1 : given.Where((e, i) => e != Elements[i]).Count();
        if (drink != Drink) wrong = Math.Clamp(wrong, 0, 1) + 1;
        return Math.Min(wrong, Most);
    }
}
