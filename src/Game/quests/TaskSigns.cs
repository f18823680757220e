using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The sign of a task: what has to be made for it, or else by the number at the end of its counter's name, which says what it counts.</summary>
static class TaskSigns
{
    /// <summary>There are two kinds of them.</summary>
    const string Petals = "505";

    extension(CfgAchive task)
    {
        public string Sign => ConfigManager.Instance.GetCfgProp(task.stat.EndsWith(Petals) ? task.statParam : task.Made)?.iconRes ?? "signs/" + SignOf(task.stat.Length > 3 ? task.stat[^3..] : "");
    }

    static string SignOf(string counted) => counted switch
    {
        "001" => "lodgers",
        "002" => "hint-salary",
        "003" or "501" => "bell",
        "006" => "rooms",
        "009" => "storybook",
        "012" or "506" => "wish",
        "014" => "hint-chat",
        "024" or "025" => "gift-box",
        "026" => "hint-gift",
        "101" or "102" or "104" => "clerks",
        "103" => "training",
        "105" or "315" => "dorm",
        "201" or "204" or "312" => "kitchen",
        "202" => "work-cook",
        "203" => "store",
        "225" or "313" => "garden",
        "226" => "hint-harvest",
        "229" or "230" => "fishing",
        "302" or "308" => "building",
        "303" or "321" or "322" or "323" => "bench-facility",
        "304" or "306" => "bench-furniture",
        "311" or "402" => "exploration",
        "314" => "workshop",
        "316" or "502" or "503" => "boat",
        "401" or "406" => "car",
        "403" => "fight-attack",
        "504" => "work-patrol",
        Petals => "sun",
        "512" => "game-dice",
        "516" => "egg",
        _ => "tasks",
    };
}
