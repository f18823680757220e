using Lamplight.Rules;

namespace Lamplight.Game;

// What a lodger wants of the player.
partial class AgentLodgerData
{
    /// <summary>A wish that has come up, and what it is about. A lodger on the way to one has only the second.</summary>
    public MissionOccuredData? purposeData;
    public CfgLodgerPurpose? lodgerPurpose;

    /// <summary>Seconds until he asks for it again.</summary>
    int silent;
    internal void AskAgainIn(int seconds) => silent = seconds;

    /// <summary>His wish has come up: he shows it as soon as he has time.</summary>
    public void StartPurpose(MissionOccuredData occurred)
    {
        (purposeData, lodgerPurpose, silent) = (occurred, ConfigManager.Instance.GetCfgLodgerPurpose(occurred.aid), 0);
        if (ActionAvaliable && lodgerPurpose?.type == 1) SetState(State.Purpose);
    }

    /// <summary>The wish is answered or forgotten.</summary>
    public void EndPurpose()
    {
        (purposeData, lodgerPurpose) = (null, null);
        if (state != State.Purpose) return;
        SetState(State.Normal);
        House.RandLodgerAct(this);
    }

    /// <summary>The player listens to his wish. That is all that it takes, unless he wants to play a game: then he waits for an answer.</summary>
    public void ProceedPurpose()
    {
        if (purposeData is not { } occurred) return;
        var game = GameOf(lodgerPurpose?.acceptGameId);
        if (lodgerPurpose is { words: not "" } wish) UIDialog.Show([new(AgentType.Lodger, template, wish.words, game != null ? ["好，这就来", "改天吧"] : [])], Answer, template);
        else Answer(0);

        void Answer(int choice)
        {
            var lodger = (AgentLodgerData)Present;
            // While he spoke it may have passed, and he may wish for something else.
            if (lodger.purposeData?.key != occurred.key)
            {
                if (choice == 0) lodger.Tell("刚才那件事已经解决啦，谢谢你~");
                return;
            }
            if (choice != 0)
            {
                // He asks again later.
                if (lodger.state == State.Purpose) lodger._stateMachine.FinishState();
            }
            else if (game != null) lodger.Play(game);
            else GameManager.network.MissionOccurAccept(occurred.key);
        }
    }

    /// <summary>With an answer in a talk the player has promised it.</summary>
    public void PromisePurpose()
    {
        if (GameOf(lodgerPurpose?.selectGameId) is { } game) Play(game);
        else GameManager.network.MissionOccurSelect(purposeData!.key);
    }

    static CfgLodgerGame? GameOf(string? id) => ConfigManager.Instance.GetCfgLodgerGame(id ?? "") is { } game && GameManager.HasSmallGame(game.path) ? game : null;

    /// <summary>The wish is answered by how the game ends.</summary>
    void Play(CfgLodgerGame game)
    {
        if (GameManager.PlaySmallGame(game.path, new(purposeData!.key, template, game)) != null) GameManager.network.MissionOccurSelect(purposeData.key);
    }

    /// <summary>The player sees him at what he does. That is how some habits come to be known.</summary>
    public void Seen()
    {
        if (IsOwn && state == State.Normal && _lodgerStory == "" && purposeData == null && Habit is { } habit && !game._switchData.IsTargetSwitchUnlocked(habit.unlock))
            GameManager.network.SwitchUnlockByClient(habit.unlock);
    }

    /// <summary>What looks the same in the same place is the same to the player, whatever has brought him there.</summary>
    CfgAction? Habit => lodgerAction is { unlock: not "" } ? lodgerAction : ConfigManager.Instance._lodgerActions[template].FirstOrDefault(habit => habit.unlock != "" && habit.animation == lodgerActionAnim
        && (habit.group != "" && habit.group == _actionPoint?.data.group || habit.targetPos is [2, var kind, ..] && kind == _actionFacility?.config?.action));
}
