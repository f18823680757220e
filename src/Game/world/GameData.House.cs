using Lamplight.Rules;

namespace Lamplight.Game;

// The house, and the sky above it.
partial class GameData
{
    /// <summary>What stands where and who lives there.</summary>
    public readonly ApartmentData Apartment;
    public readonly MapManager _map;

    /// <summary>Levels of the house whose reward the player has taken.</summary>
    public Dictionary<int, int> _aptLvReach = [];
    /// <summary>What lodgers have left at the front desk.</summary>
    public int _lodgerTip;
    /// <summary>What the stars say today.</summary>
    public List<string> _fate = [];

    public string Weather { get; private set; } = "1";
    /// <summary>Kind of weather that is seen.</summary>
    public string Sky => SnowRises ? CfgWeather.Snow : WeatherType;
    string WeatherType => ConfigManager.Instance.GetCfgWeather(Weather)?.type ?? CfgWeather.Clear;
    /// <summary>In the nights of the winter festival snow floats up; rain would not let it.</summary>
    public bool SnowRises => _time.IsNight && WeatherType is not (CfgWeather.Rain or CfgWeather.Downpour) && GameManager.selfGame._operate.IsActivityAvaliable(UIChristmas.Festival);

    /// <summary>What has fallen stays: all winter, and as long as the festival lasts.</summary>
    public bool SnowLies => WeatherType is CfgWeather.Snow or CfgWeather.Blizzard || WeatherType == CfgWeather.Clear && GameManager.selfGame._operate.IsActivityAvaliable(UIChristmas.Festival);

    /// <summary>From 0 to 1: it grows from morning to morning while it snows.</summary>
    public float SnowDepth => WeatherType is CfgWeather.Snow or CfgWeather.Blizzard ? 0.3f + 0.7f * _time.TodaySeconds / StaticData.ONE_DAY_SECONDS : 1;

    public void ChangeWeather(string weather)
    {
        if (Weather == weather) return;
        Weather = weather;
        EventController.Invoke(EnumEvent.OnWeatherChange);
    }
}
