using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>How far the fragments of a clerk bring the player: to the clerk himself, then to his stars.</summary>
public readonly struct Fragments
{
    public Fragments(string id)
    {
        var tables = ConfigManager.Instance;
        if (tables.GetCfgClerkByFrag(id) is not { } clerk) { Missing = int.MaxValue; return; }
        int held = GameManager.game._bag.GetPropAmount(id);
        var owned = GameManager.game.Apartment.ClerkOfKind(clerk.id);
        int star = owned?._starLv ?? 0, first = owned == null ? clerk.needNum : StarCost(star + 1), all = owned == null ? first : 0;
        for (int s = star + 1; s <= clerk.maxStarLv; s++) all += StarCost(s);
        Missing = all - held;
        IsFull = Missing <= 0;
        string name = Red(clerk.Name);
        Words = owned == null
            ? IsFull ? $"当前可合成满星{name}" : held >= first ? $"当前可合成{name}" : $"还需要{Red(first - held)}团绒毛可以合成{name}"
            : star >= clerk.maxStarLv ? $"{name}星级已满"
            : (IsFull ? $"当前可升满星{name}" : held >= first ? $"{name}当前可以升到{Red(star + 1)}星" : $"{name}还需要{Red(first - held)}团绒毛可以升到{Red(star + 1)}星")
                // A star takes more than fluff.
                + (owned._level < owned.MaxLevel ? $"，先喂到{Red(owned.MaxLevel)}级" : "");
    }

    /// <summary>Fragments up to the last star.</summary>
    public int Missing { get; }
    public bool IsFull { get; }
    public string Words { get; } = "";

    static int StarCost(int star) => ConfigManager.Instance.GetCfgClerkStar(star)?.extraNum ?? 0;
    static string Red(object what) => $"<color=red>{what}</color>";
}
