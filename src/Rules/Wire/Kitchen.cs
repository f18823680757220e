namespace Lamplight.Rules;

/// <summary>Recipes and how many portions of each.</summary>
public sealed class FOOD_MAKE_Data { public OrderedDictionary<string, int> map = []; }
public sealed class FOOD_UNLOCK_Data { public string rid = ""; }
