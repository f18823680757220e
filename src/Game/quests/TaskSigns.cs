using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The sign of a task, by what it counts: the number at the end of its counter's name.</summary>
static class TaskSigns
{
    static readonly Dictionary<string, string> signs = new()
    {
        ["001"] = "lodgers", ["002"] = "hint-salary", ["003"] = "bell", ["006"] = "rooms", ["009"] = "storybook", ["012"] = "wish", ["014"] = "hint-chat",
        ["024"] = "gift-box", ["025"] = "gift-box", ["026"] = "hint-gift",
        ["101"] = "clerks", ["102"] = "clerks", ["103"] = "training", ["104"] = "clerks", ["105"] = "dorm",
        ["201"] = "kitchen", ["202"] = "work-cook", ["203"] = "store", ["204"] = "kitchen", ["225"] = "garden", ["226"] = "hint-harvest", ["229"] = "fishing", ["230"] = "fishing",
        ["302"] = "building", ["303"] = "bench-facility", ["304"] = "bench-furniture", ["306"] = "bench-furniture", ["308"] = "building",
        ["311"] = "exploration", ["312"] = "kitchen", ["313"] = "garden", ["314"] = "workshop", ["315"] = "dorm", ["316"] = "boat",
        ["321"] = "bench-facility", ["322"] = "bench-facility", ["323"] = "bench-facility",
        ["401"] = "car", ["402"] = "exploration", ["403"] = "fight-attack", ["406"] = "car",
        ["501"] = "bell", ["502"] = "boat", ["503"] = "boat", ["504"] = "work-patrol", ["505"] = "sun", ["506"] = "wish", ["512"] = "game-dice", ["516"] = "egg",
    };

    extension(CfgAchive task)
    {
        public string Sign => "signs/" + signs.GetValueOrDefault(task.stat.Length > 3 ? task.stat[^3..] : "", "tasks");
    }
}
