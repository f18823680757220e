using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What things are called that are numbers in the tables and models.</summary>
public static class Words
{
    extension(StaticData)
    {
        /// <summary>The season, from 0.</summary>
        public static string GetMonthName(int month) => month switch { 0 => "春", 1 => "夏", 2 => "秋", 3 => "冬", _ => "" };
        /// <summary>The date as the calendar shows it: it counts days from 1.</summary>
        public static string GetGameTimeStr(TimeData time) => $"{StaticData.GetMonthName(time.Month)}月{time.Day + 1}日";

        public static string GetRoomLevelString(int level) => level switch { 3 => "婚房", 2 => "高级房", _ => "普通房" };
        public static string GetWorkNameStr(WorkType work) => ConfigManager.Instance.GetCfgWorkPosition(work)?.Name ?? "";

        public static string GetAreaNameStr(EnumArea area) => ConfigManager.Instance.GetCfgArea(area)?.Name ?? "户外";

        /// <summary>The word for <see cref="StaticData.GetLodgerRelationLevel"/>.</summary>
        public static string GetLodgerRelationLevelStr(int level) => level switch
        {
            1 => "朋友",
            2 => "死党",
            3 => "恋人",
            4 => "伴侣",
            -1 => "厌恶",
            -2 => "极度厌恶",
            _ => "陌生",
        };

        /// <summary>A price: "100香蕉 5钻石 ".</summary>
        public static string GetCurrencyText(IEnumerable<KeyValuePair<string, int>> cost) => string.Concat(cost.Select(c => c.Value + (ConfigManager.Instance.GetCfgProp(c.Key) is { } item ? item.Name + " " : "")));
        public static string GetCurrencyText(string type, int cost) => cost + (ConfigManager.Instance.GetCfgProp(type)?.Name ?? "");
    }
}
