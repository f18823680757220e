namespace Lamplight.Rules;

public sealed class SEND_ALL_ITEMS_Data { public OrderedDictionary<string, int> items = []; }
public sealed class ITEM_MULTI_Data { public OrderedDictionary<string, int> items = []; }
public sealed class ITEM_NUM_Data { public string t = ""; public int n; }
public sealed class CURRENCY_MULTI_Data { public OrderedDictionary<string, int> multi = []; }

public sealed class ITEM_SELL_Data { public OrderedDictionary<string, int> map = []; }
public sealed class RECIPE_BUY_Data { public string recipeId = ""; }
public sealed class RECIPE_MAKE_Data { public string recipeId = ""; public int num = 1; }
/// <summary>Something was made; <see cref="ret"/> 1 when it was.</summary>
public sealed class RECIPE_MAKE_RET_Data { public string recipeId = ""; public int ret; }
