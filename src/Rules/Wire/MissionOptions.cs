namespace Lamplight.Rules;

/// <summary>What a lodger would talk about: ids of the topics with their groups. An empty list leads to small talk.</summary>
public sealed class LodgerOption
{
    public string lodgerId = "";
    public List<Topic> opts = [];

    public sealed class Topic { public string group = "", option = ""; }
}

public sealed class MISSION_CHOOSE_OPTION_Data { public string lodgerId = "", group = ""; }
