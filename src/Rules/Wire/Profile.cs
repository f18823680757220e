namespace Lamplight.Rules;

/// <summary>Name, picture, its frame, birthday, guide and fairy that visitors meet.</summary>
public sealed class INFO_SELF_DETAIL_Data
{
    public string ava = "", avf = "";
    public int bd, bm;
    public string nm = "", vt = "", elf = "";
}

/// <summary>The name that the player wants, or has from now on.</summary>
public sealed class INFO_NAME_Data { public string nm = ""; }
