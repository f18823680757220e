using Lamplight.Engine;
using Lamplight.Game;
using Lamplight.Rules;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Game;

public sealed class CoreAudioTests : EngineTest
{
    public CoreAudioTests() => ConfigManager.Init(Folders.Content);

    string Music => string.Join(" ", App.Sounds.Playing.Select(s => s.Name));
    string Heard => string.Join(" ", App.Sounds.Playing.Select(s => $"{s.Name} {s.Volume:0.##}"));

    [Fact]
    public void Repeats_of_an_effect_become_softer_and_no_more_than_three()
    {
        for (int i = 0; i < 4; i++) { AudioManager.PlayAudioEffect(AudioNameEnum.Weather_BigRain, isLoop: true); Run(0.05f); }
        Assert.Equal("weather-bigrain 0.33 weather-bigrain 1 weather-bigrain 0.5", Heard);
        Run(0.08f);
        AudioManager.StopAudioEffect(AudioNameEnum.Weather_BigRain);
        Run(0.2f);
        Assert.Equal("weather-bigrain 0.33", Heard);
    }

    /// <summary>At daybreak the hour and the weather change at once.</summary>
    [Fact]
    public void Rain_that_begins_anew_is_as_loud_as_before()
    {
        for (int i = 0; i < 3; i++)
        {
            AudioManager.StopCustomAudioEffect("weather-bigrain", force: true);
            AudioManager.PlayCustomAudioEffect("weather-bigrain", isLoop: true);
        }
        Run(0.2f);
        Assert.Equal("weather-bigrain 1", Heard);
    }

    [Fact]
    public void Music_follows_the_clock_unless_somebody_has_taken_it_over()
    {
        AudioManager.PlayBGM();
        new FacilityView(EnumArea.Hall, "20,10,1,4", "AF4001").OnClick();       // the gramophone
        Run(2);
        Assert.Equal("bgm-day-2", Music);
        AudioManager.PlayCustomBGM(AudioNameEnum.BGM_Chouka);
        AudioManager.ChangeBGM();
        Run(2);
        Assert.Equal("bgm-chouka", Music);
        GameManager.game._time.AddMinute(StaticData.DAY_TIME);
        AudioManager.ResetBGM();
        Run(2);
        Assert.Equal("bgm-night", Music);
    }

    [Fact]
    public void By_day_each_record_is_heard_twice_and_then_the_next_one()
    {
        AudioManager.PlayBGM();
        var heard = new List<(string Name, int Seconds)>();
        for (int i = 0; i < 6000; i++)
        {
            App.Step(0.1f);
            AudioManager.TurnRecord();
            var record = App.Sounds.Playing[^1].Name;
            if (heard.Count == 0 || heard[^1].Name != record) heard.Add((record, i / 10));
        }
        Assert.Equal([("bgm-day-1", 0), ("bgm-day-2", 174), ("bgm-day-3", 311), ("bgm-day-1", 503)], heard);
        // Whoever has taken the music over keeps it.
        AudioManager.PlayCustomBGM(AudioNameEnum.BGM_Chouka);
        for (int i = 0; i < 3000; i++) { App.Step(0.1f); AudioManager.TurnRecord(); }
        Assert.Equal("bgm-chouka", Music);
    }

    [Fact]
    public void The_music_of_a_place_comes_back_after_that_of_a_panel()
    {
        AudioManager.PlayPlaceBGM("bgm-winter");
        AudioManager.PlayCustomBGM(AudioNameEnum.BGM_Chouka);
        AudioManager.ResetBGM();
        Run(2);
        Assert.Equal("bgm-winter", Music);
        AudioManager.PlayPlaceBGM("");
        Run(2);
        Assert.Equal("bgm-day-1", Music);
    }

    [Fact]
    public void What_is_hushed_for_a_while_is_not_remembered()
    {
        AudioManager.PlayMusicVolume = 0.5f;
        AudioManager.Hush(0);
        Assert.Equal((0, 0.5f), (App.Sounds.MusicVolume, AudioManager.PlayMusicVolume));
        AudioManager.Hush(1);
        Assert.Equal(0.5f, App.Sounds.MusicVolume);
    }
}
