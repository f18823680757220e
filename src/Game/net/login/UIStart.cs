using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The house at dusk. A touch anywhere opens its door.</summary>
public sealed partial class UIStart : UIBaseFullRect
{
    static string Agreed => GameManager.Instance.Place + "PrivacyAgree";

    protected override void OnActivated()
    {
        base.OnActivated();
        App.Current.Sounds.Music("bgm-title");
        this.Listen(EnumEvent.OnCheatMode, RefreshDrop);
        _invitation.Alpha = 1;
        _window.Alpha = 0;
        if (Motion.Less) return;
        _invitation.FadeTo(0.6f, 1, Ease.InOutSine).Loop(-1, LoopKind.BackAndForth);
        _sleeper.ScaleTo(1.015f, 1.05f, 1.7f, Ease.InOutSine).Loop(-1, LoopKind.BackAndForth);
        Run(Blink());
    }

    /// <summary>Somebody up there cannot sleep.</summary>
    IEnumerator<Wait?> Blink()
    {
        while (true)
        {
            yield return Wait.Seconds(4);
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

    public override void Open(params object[] args)
    {
        base.Open(args);
        RefreshDrop();
        _version.Text = $"{Host.Version} ({Updates.Patch})";
        // With one house there is nothing to mix up.
        var known = LocalAccounts.All;
        var next = LocalAccounts.Current;
        _whose.Text = known.Count > 1 || next.Uid == "" && known.Count > 0 ? next.Uid == "" ? "一栋新的公寓" : next.Title : "";
        _afresh.Active = next.Uid != "";
        DataTrackManager.Emit("Game_Get_Announcement", "公告");
        UIAnnouncement.Fetch(wanted: false);
    }

    public void OnTapClick() => Enter(afresh: false);

    void Enter(bool afresh)
    {
        if (Updates.IsObsolete) MessageBox.Tell("该更新了", "这个版本太旧，进不了公寓了。\n请更新版本后重试", App.Current.Quit, "退出");
        else if (Updates.IsShutdown) MessageBox.Tell("维护中", Updates.ShutdownMessage, () => Open());
        else if (GameManager.Instance.Elsewhere && !App.Current.Settings.Has(Agreed)) AskForConsent(afresh);
        else GameManager.login.Enter(afresh);
    }

    /// <summary>On a server of somebody else the player's words and deeds are seen there; he should know before.</summary>
    void AskForConsent(bool afresh)
    {
        Dialog box = null!;
        box = new Dialog("出门前先看一眼", new Button("先不去", () => box.Close()), new Button("同意并进门", Agree, Kind.Main))
        {
            new Paragraph("这栋公寓开在别人的服务器上。你在那里写的、做的，那里的主人都看得到。"),
            new Button("用户协议和隐私协议", () => UIWebView.Show("privacy")),
            new Space(8),
        };
        App.Current.Canvas(CanvasLayer.Top).Add(box);

        void Agree()
        {
            App.Current.Settings.Set(Agreed, 1);
            box.Close();
            Enter(afresh);
        }
    }

    void RefreshDrop() => (_dropUpdate.Active, _dropUpdate.Selected) = (GameManager._cheatMode, (int)Updates.Path);

    static void OnChannelChange(int channel)
    {
        Updates.Path = (UpdatePath)channel;
        UIManager.ShowHint("下次打开游戏时换过去");
    }

    static void OnSettingClick() => UIManager.Show(UIType.Setting, CanvasLayer.Top);

    void OnResetUserClick() =>
        MessageBox.Ask("重新开始？", "现在这栋公寓和里面的一切都会消失，回到开张的第一个早晨。", "重新开始", () => Enter(afresh: true), Kind.Danger);
}
