namespace Lamplight.Rules;

// Look-ups that nothing in the game asks for now. Code patches may, so they go on working.
partial class ConfigManager
{
    public CfgActionMulti? GetCfgActionMulti(string id) => _cfgActionsMulti.Find(a => a.id == id);
    public List<CfgActivity> GetCfgActivityByType(string type) => _cfgActivities.FindAll(a => a.type == type);
    public List<CfgTheme> GetCfgThemeByGroup(string group) => _cfgThemes.FindAll(t => t.group == group);
    public CfgCatboat? GetCfgCatboat(string id) => _cfgCatboats.Find(b => b.id == id);
    public CfgCatboat? GetCfgCatboatByLevel(int level) => _cfgCatboats.Find(b => b.level == level);
    public List<CfgClerk> GetCfgClerksBySkill(string skill) => _cfgClerks.FindAll(c => c.skills.ContainsKey(skill));
    /// <summary>The animation of an entry in a timetable; the first one for an unknown entry.</summary>
    public string GetCfgScheduleAnimationPath(int effect) => (_cfgSkelAnimations.Find(a => a.ID == effect && a.Path != "") ?? _cfgSkelAnimations[0]).Path;
    public CfgSound? GetCfgSound(string id) => _cfgSound.Find(s => s.id == id);
    public CfgTree? GetCfgTree(int slot) => _cfgTree.Find(t => t.slot == slot);
    public CfgTutorialQuest? GetCfgTutorialQuest(string id) => _cfgTutorialQuest.Find(q => q.id == id);
    public CfgLodgerDLC? GetCfgLodgerDLCByCloth(string cloth) => _cfgLodgerDLC.Find(d => d.cloth == cloth);
    /// <summary>The first row of a relation, for its name.</summary>
    public CfgRelation? GetCfgRelation(string id) => _cfgRelation.Find(r => r.Id == id);
    public List<CfgRoomModule> GetCfgRoomModulesByRoomType(int level) => _cfgRoomModules.FindAll(m => m.roomLevel == level);
    /// <summary>All levels of a shop, the first one first.</summary>
    public List<CfgShop> GetCfgShowGroupByShow(string shop) =>
        GetCfgShop(shop) is { group: not "" } level ? [.. _cfgShops.Where(s => s.group == level.group).OrderBy(s => s.groupIndex)] : [.. _cfgShops.Where(s => s.shopId == shop)];
    public CfgSgFlight? GetCfgSgFlight(string id) => _cfgSgFlight.Find(f => f.id == id);
    public CfgAchiveGroup? GetCfgAchiveGroup(string group) => _cfgAchiveGroups.Find(g => g.group == group);
    public CfgGuide? GetCfgGuide(int uid) => _cfgGuides.Find(g => g.uid == uid);
    public List<CfgGuide> GetCfgGuideBySubID(int subId) => _cfgGuides.FindAll(g => g.subId == subId);
    public CfgDorm? GetCfgDorm(string id) => _cfgDorms.Find(d => d.id == id);
    public CfgClerk? GetCfgClerk(int id) => _cfgClerks.Find(c => c.ID == id);
    public CfgPickPoint? GetCfgPickPoint(string id) => _cfgPickPoints.Find(p => p.id == id);
    /// <summary>The level that a clerk with so much experience works on: the one after the highest reached, or the last.</summary>
    /// <param name="equle">Whether a total that is just met counts as reached.</param>
    public CfgClerkLevel? GetCfgClerkLevelByExp(int exp, bool equle)
    {
        if (exp >= _cfgClerkLevels[^1].expTotal) return _cfgClerkLevels[^1];
        int reached = _cfgClerkLevels.FindLastIndex(l => equle ? l.expTotal <= exp : l.expTotal < exp);
        return reached < 0 ? null : _cfgClerkLevels[reached + 1];
    }
}
