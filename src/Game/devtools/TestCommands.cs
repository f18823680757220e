using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameManager
{
    /// <summary>The program was started for developers: they can bring out their tools.</summary>
    public bool developerBuild { get; private set; }

    /// <summary>The tools are out.</summary>
    public static bool _cheatMode
    {
        get => Instance.cheats;
        set
        {
            Instance.cheats = value && Instance.developerBuild;
            EventController.Invoke(EnumEvent.OnCheatMode);
            EventController.Invoke(EnumEvent.OnRedChange);
        }
    }
    bool cheats;
}

partial class NetworkManager
{
    /// <summary>Tells a server that was started for developers to do something.</summary>
    public void TestEval(TestCommand command, params object[] parts)
    {
        if (command.With(parts) is { } text) TestEval_CustomEval(text);
        else UIManager.ShowHint("只能填编号和数字");
    }

    public void TestEval_CustomEval(string eval, Action? done = null)
    {
        if (GameManager.Instance.developerBuild) Request("TEST_EVAL", new TEST_EVAL_Data { eval = eval }, done);
    }
}
