using System.Diagnostics;
using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

// From the first frame to the house: start-up, login, loading.
partial class GameManager
{
    /// <summary>Seconds between the first steps of the loading screen, so that it does not merely flash up.</summary>
    const float _loadInterval = 0.2f;

    Routine? loading;

    /// <summary>How far the loading of the player's house is, 0 to 1.</summary>
    public float LoadProgress { get; private set; }
    /// <summary>The player is in his house, or was when the connection broke.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>What is needed once in the whole run.</summary>
    void Enter()
    {
        Step("language", () => App.Current.Single<LocalizationManager>());
        try { Step("config", () => ConfigManager.Init(App.Current.Options.Content, ContentFiles.Folder)); }
        catch (Exception e)
        {
            foreach (var broken in e is AggregateException all ? all.InnerExceptions : (IEnumerable<Exception>)[e]) Log.Error(broken.Message);
            Ui.MessageBox.Tell("", "配置表解析异常，请更新游戏版本。", App.Current.Quit, "确定");
            return;
        }
        foreach (var file in ConfigManager.Instance.Missing) Log.Error("Fail to load " + file);
        foreach (var area in ConfigManager.Instance.WithoutMap) Log.Info("Fail to load map " + area);
        FinalLoad();
    }

    /// <summary>What begins anew with every player.</summary>
    void FinalLoad()
    {
        Step("render", () => App.Current.World.Add(GameRenderManager.Instance));
        Step("bgm", () => App.Current.Single<AudioManager>());
        Step("data", () => _game = new GameData());
        UIStart.Show(CanvasLayer.Normal);
    }

    static void Step(string what, Action step)
    {
        long began = Stopwatch.GetTimestamp();
        step();
        Log.Info($"CostTime --- {what} : {Stopwatch.GetElapsedTime(began).TotalMilliseconds:0}");
    }

    // ---- login ------------------------------------------------------------------------------------

    void OnLoginBegin(LOGIN_BEGIN_Data d)
    {
        GameSaveLoad.UUID = d.uid;
        if (d.key != "") GameSaveLoad.Session = d.key;
        if (d.aasOpen && d.aasStatus is not (0 or 1)) return;
        // Who is in his house already stays there.
        if (_network.LoginDone) UINetworkWaiting.Show(-1); else StartGame();
    }

    void OnLoginDone(LoginDoneData d)
    {
        GameSaveLoad.UUID = d.uid;
        GameSaveLoad.Session = d.key;
        selfGame._createMs = d.cms;
        _storage.TakeBack(selfGame._serverTimestamp, selfGame.ServerTimeDays);
        // The login began with the time, and the first one after a start takes a second or more.
        _network.GetGameTime();
        App.Guard(selfGame.LoginDone);
    }

    // ---- loading ----------------------------------------------------------------------------------

    /// <summary>The server has let the player in and is about to tell everything.</summary>
    void StartGame()
    {
        UIStart.Dismiss();
        UINetworkLogin.Dismiss();
        // After a lost connection the player stays in sight of his house.
        bool back = _network._reconnect && IsPlaying;
        _gameRunCO?.Stop();
        if (!back)
        {
            UINetworkWaiting.Dismiss();
            UILoading.Show(CanvasLayer.Message);
        }
        _game = _network._reconnect ? selfGame.Renewed() : new GameData();
        // What was to be remembered may not lie on the disk yet: during a visit, or when that is full.
        if (!back || _storage.File != GameSaveLoad.SaveFile(GameSaveLoad.UUID)) _storage = GameSaveLoad.Load(afresh: _login.Afresh);
        loading?.Stop();
        loading = Run(GameLoad(back));
    }

    IEnumerator<Wait?> GameLoad(bool back)
    {
        foreach (float progress in back ? [] : new[] { 0.1f, 0.3f, 0.4f })
        {
            LoadProgress = progress;
            yield return Wait.Seconds(_loadInterval);
        }
        LoadProgress = 0.75f;
        yield return Wait.Until(() => _network.LoginDone);
        LoadProgress = 1;
        if (!back) yield return Wait.Seconds(_loadInterval);

        StartGameRun(0);
        // Whatever may be wrong in the house, nobody stays before the loading screen.
        App.Guard(() =>
        {
            if (!back) ShowHouse();
            // He is still on his way, and the server has forgotten where to.
            else if (_visitNext?._uuid is { Length: > 0 } host) _network.VisitGoOn(host);
            else if (_visitMode)
            {
                EndVisit(EnumArea.Visit);
                UIManager.ShowHint("刚才连线断了，先送你回家");
            }
        });
        _network._reconnect = false;
        if (!back) AudioManager.PlayBGM();
        App.Guard(selfGame.CheckTutorial);
        yield return null;
        UILoading.Dismiss();
        if (!back) Curtain.Open(onward: true);
        IsPlaying = true;
        if (!back && App.Current.Options.Live) Rehearsal.Begin();
    }

    static void ShowHouse()
    {
        UIApartment.Show(CanvasLayer.Normal);
        UILivingRoom.Dismiss();
        UILivingRoomBack.Dismiss();
        GameRenderManager.Instance.ShowArea(EnumArea.Hall);
    }
}
