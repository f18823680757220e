namespace Lamplight.Rules;

/// <summary>A step of a lesson.</summary>
public sealed class CfgTutorial : ConfigData
{
    /// <summary>The lesson and the step within it.</summary>
    public int tutorial, id;
    /// <summary>Where it counts in the statistics.</summary>
    public int group, index;
    /// <summary>Who speaks: 0 the guide, 1 a clerk, 2 a lodger, 3 a visitor, below 0 nobody.</summary>
    public int roleType;
    public string roleID = "";
    /// <summary>The template of what the player has to do.</summary>
    public string ui = "";
    /// <summary>Empty for a line of dialogue, else the kind and place of a hint.</summary>
    public string style = "";
    /// <summary>1 shows the dialogue without a cover; 1 ends the lesson.</summary>
    public int hide, finish;
    /// <summary>The step that follows, or those behind two answers.</summary>
    public int next, jump1, jump2;

    public bool Selectable => jump1 > 0;
}

partial class ConfigManager
{
    [Table("client/cfgTutorial")] public List<CfgTutorial> _cfgTutorials = [];

    public CfgTutorial? GetCfgTutorial(int tutorial, int id) => _cfgTutorials.Find(t => t.tutorial == tutorial && t.id == id);
}
