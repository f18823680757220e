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
        var gramophone = new FacilityView(EnumArea.Hall, "20,10,1,4", "AF4001");
        App.World.Add(gramophone);
        App.World.Camera.Position = gramophone.Position;
        Run(0.1f);
        Fingers.Down(new(540, 900));
        Fingers.Up(new(540, 900));
        Run(2);
        Assert.Equal("bgm-day-2", Music);
        AudioManager.PlayCustomBGM(AudioNameEnum.BGM_Chouka);
        AudioManager.ChangeBGM();
        Run(2);
        Assert.Equal("bgm-chouka", Music);
        GameManager.game._time.AddMinute(StaticData.DAY_TIME);
        AudioManager.ResetBGM();
        Run(2);
        Assert.Equal("bgm-evening", Music);
    }

    /// <summary>Nobody hears a record more than a dozen times in an hour, and none is cut off.</summary>
    [Fact]
    public void Each_record_is_heard_twice_and_then_the_next_one()
    {
        AudioManager.PlayBGM();
        var heard = new List<(string Name, int Seconds)>();
        Listen(660);
        Assert.Equal([("bgm-day-1", 0), ("bgm-day-2", 174), ("bgm-day-3", 311), ("bgm-day-1", 503)], heard);
        // The window was minimised: the record has begun a third time meanwhile, and is heard to its end.
        App.Step(40);
        heard.Clear();
        Listen(100);
        Assert.Equal([("bgm-day-1", 0), ("bgm-day-2", 64)], heard);

        GameManager.game._time.AddMinute(StaticData.DAY_TIME);
        AudioManager.FollowClock();
        heard.Clear();
        Listen(360);
        Assert.Equal([("bgm-night", 0), ("bgm-evening", 191), ("bgm-night", 356)], heard);

        void Listen(int seconds)
        {
            for (int i = 0; i < 10 * seconds; i++)
            {
                App.Step(0.1f);
                AudioManager.TurnRecord();
                var record = App.Sounds.Playing[^1].Name;
                if (heard.Count == 0 || heard[^1].Name != record) heard.Add((record, i / 10));
            }
        }
    }

    [Fact]
    public void Whoever_comes_back_from_other_music_hears_the_next_record()
    {
        AudioManager.PlayBGM();
        for (int i = 1; i <= 4; i++)
        {
            AudioManager.PlayCustomBGM(AudioNameEnum.BGM_Chouka);
            for (int step = 0; step < 3000; step++) { App.Step(0.1f); AudioManager.TurnRecord(); }
            Assert.Equal("bgm-chouka", Music);
            AudioManager.ResetBGM();
            Run(2);
            Assert.Equal($"bgm-day-{i % 3 + 1}", Music);
        }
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
    public void The_music_is_as_soft_as_anybody_there_wants_it_and_then_as_before()
    {
        AudioManager.PlayMusicVolume = 0.5f;
        // The next film begins before the one before it has quite gone.
        var (room, film, next) = (Hushing(0.8f), Hushing(0.2f), Hushing(0.2f));
        film.DestroyNow();
        Assert.Equal((0.1f, 0.5f), (App.Sounds.MusicVolume, AudioManager.PlayMusicVolume));
        next.DestroyNow();
        Assert.Equal(0.4f, App.Sounds.MusicVolume);
        room.DestroyNow();
        Assert.Equal(0.5f, App.Sounds.MusicVolume);

        Node Hushing(float share)
        {
            var node = new Node();
            App.World.Add(node);
            AudioManager.Hush(node, share);
            return node;
        }
    }
}
