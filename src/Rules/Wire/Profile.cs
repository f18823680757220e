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

public sealed class INFO_BIRTH_Data { public int bd, bm; }

/// <summary>The portrait.</summary>
public sealed class INFO_AVATAR_Data { public string ava = ""; }

/// <summary>What lies around it; nothing takes it off.</summary>
public sealed class INFO_AVATAR_FRAME_Data { public string avf = ""; }
