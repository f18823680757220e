namespace Lamplight.Rules;

/// <summary>Name of the house, picture, its frame, birthday, guide and fairy that visitors meet, and what the player calls himself.</summary>
public sealed class INFO_SELF_DETAIL_Data
{
    public string ava = "", avf = "";
    public int bd, bm;
    public string nm = "", vt = "", elf = "", me = "";
}

/// <summary>The names that the house and the player are to have, or have from now on; what is empty stays. With the first name of the house comes its fairy.</summary>
public sealed class INFO_NAME_Data { public string nm = "", me = "", elf = ""; }

public sealed class INFO_BIRTH_Data { public int bd, bm; }

/// <summary>The portrait.</summary>
public sealed class INFO_AVATAR_Data { public string ava = ""; }

/// <summary>What lies around it; nothing takes it off.</summary>
public sealed class INFO_AVATAR_FRAME_Data { public string avf = ""; }
