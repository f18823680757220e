using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The house at dusk. A touch anywhere opens its door.</summary>
public sealed partial class UIStart : Panel<UIStart>
{
    protected override void OnActivated()
    {
        base.OnActivated();
        App.Current.Sounds.Music("bgm-title");
        // Who plays with the keys finds no button for the door.
        OnAgree(OnTapClick);
        this.Listen(EnumEvent.OnCheatMode, RefreshDrop);
        _invitation.Alpha = 1;
        _window.Alpha = 0;
        _invitation.FadeTo(0.6f, 1, Ease.InOutSine).Idle();
        _sleeper.ScaleTo(1.015f, 1.05f, 1.7f, Ease.InOutSine).Idle();
        Run(Blink());
    }

    /// <summary>Somebody up there cannot sleep.</summary>
    IEnumerator<Wait?> Blink()
    {
        while (true)
        {
            yield return Wait.Seconds(4);
            if (Motion.Less) continue;
            yield return Wait.For(_window.FadeTo(1, 0.12f));
            yield return Wait.Seconds(5);
            yield return Wait.For(_window.FadeTo(0, 0.12f));
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        _invitation.KillTweens();
        _sleeper.KillTweens();
        StopRoutines();
    }

    protected override void Begin()
    {
        RefreshDrop();
        _version.Text = $"{Host.Version}({Updates.Patch}){(GameManager.Instance.Elsewhere ? " · " + KnownServer.Plain(GameManager.network.HomeUrl) : "")}";
        DataTrackManager.Emit("Game_Get_Announcement", "公告");
        UIAnnouncement.Fetch(wanted: false);
        UILoading.Prepare();
    }

    public override void Refresh()
    {
        // With one house there is nothing to mix up.
        var known = LocalAccounts.All;
        var next = LocalAccounts.Current;
        _whose.Text = known.Count > 1 || next.Uid == "" && known.Count > 0 ? next.Uid == "" ? "一栋新的公寓" : next.Title : "";
        _afresh.Active = next.Uid != "";
    }

    public void OnTapClick() => GameManager.login.Enter(afresh: false);

    void RefreshDrop()
    {
        (_dropUpdate.Active, _dropUpdate.Selected) = (GameManager._cheatMode, (int)Updates.Path);
        (_server.Active, _server.Text) = (GameManager._cheatMode, App.Current.Settings.Get(ServerSetting));
    }

    /// <summary>Where a developer's game begins when it is not told; nothing is at home.</summary>
    public const string ServerSetting = "test_server_url";

    static void OnServerChange(string text)
    {
        if (text == App.Current.Settings.Get(ServerSetting)) return;
        App.Current.Settings.Set(ServerSetting, text);
        UIManager.ShowHint("下次打开游戏时换过去");
    }

    static void OnChannelChange(int channel)
    {
        Updates.Path = (UpdatePath)channel;
        UIManager.ShowHint("下次打开游戏时换过去");
    }

    static void OnSettingClick() => UISetting.Show();

    void OnResetUserClick() =>
        MessageBox.Ask("重新开始？", "现在这栋公寓和里面的一切都会消失，回到开张的第一个早晨。", "重新开始", () => GameManager.login.Enter(afresh: true), Kind.Danger);
}
