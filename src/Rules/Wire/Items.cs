namespace Lamplight.Rules;

public sealed class SEND_ALL_ITEMS_Data { public OrderedDictionary<string, int> items = []; }
public sealed class ITEM_MULTI_Data { public OrderedDictionary<string, int> items = []; }
public sealed class ITEM_NUM_Data { public string t = ""; public int n; }
public sealed class CURRENCY_MULTI_Data { public OrderedDictionary<string, int> multi = []; }
