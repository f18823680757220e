using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Sound, language and window, gift codes, and the doors to everything that is asked for rarely.</summary>
public sealed partial class UISetting : Panel<UISetting>
{
    static readonly string[] languages = ["tcn", "scn"];

    /// <summary>Codes that the server has answered since the game was started.</summary>
    readonly HashSet<string> _redeemRecord = [];

    static LocalizationManager Texts => App.Current.Single<LocalizationManager>();

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnUserNickNameChange, ShowName);
    }

    public override void Refresh()
    {
        ShowName();
        _music.Value = GameSaveLoad.MusicVolume;
        _effects.Value = GameSaveLoad.AudioEffectVolume;
        _language.Selected = Math.Max(0, Array.IndexOf(languages, Texts.Language));
        _still.On = Motion.Less;
        _remind.On = GameSaveLoad.PushEnable;
        _uid.Text = "玩家id:" + GameSaveLoad.UUID;
        _account.Active = GameSaveLoad.UUID != "";
        _redeem.Why = _letter.Why = GameManager.network.LoginDone ? null : "请登录后使用";
        _leave.Why = GameManager.Instance.IsPlaying ? null : "已经在门口了";
    }

    /// <summary>A key changes it, too.</summary>
    protected override void Tick()
    {
        base.Tick();
        _fullScreen.On = App.Current.FullScreen;
    }

    void ShowName()
    {
        _own.Active = GameManager.Instance.IsPlaying;
        _name.Text = UIFriendItem.NameOf(UIFriendItem.Self);
    }

    void ChangeMuiscVolume(double v) => AudioManager.PlayMusicVolume = (float)v;
    void ChangeEffectVolume(double v) => AudioManager.PlaySoundVolume = (float)v;
    void OnLanguageChange(int value) => Texts.ChangeLanguage(languages[value]);

    void OnNameClick() => UISetUserName.Show(false);

    internal static void OnCopyClick()
    {
        App.Current.Clipboard.Write(GameSaveLoad.UUID);
        Toast.Show("账号已复制到剪切板");
    }

    void OnRedeemClick()
    {
        // In a letter it stands in quotation marks, for which not every keyboard has the same.
        var text = _codeInput.Text.Trim().Trim([.. "「」“”\""]);
        if (text == "") { Toast.Show("先把兑换码写进去吧"); return; }
        // The words are told in the player's own script.
        text = ConfigManager.Instance._cfgRedeems.Find(r => r.content != "" && Fonts.Spelling?.Invoke(r.content) == text)?.content ?? text;
        bool known = ConfigManager.Instance.GetCfgRedeemByText(text) != null;
        // What is hidden has to be found.
        if (_redeemRecord.Contains(text) || ConfigManager.Instance.GetCfgRedeem(text) != null) { Toast.Show(known ? "口令已使用" : "无效口令"); return; }
        // Without an answer the player can try again with what he has written.
        GameManager.network.RedeemGet(text, () =>
        {
            _redeemRecord.Add(text);
            _codeInput.Text = "";
        });
    }

    void OnNoticeClick() => UIAnnouncement.Fetch(wanted: true);
    void OnLetterClick() => UIQuestionnaire.Show();
    void OnAgreementClick() => UIWebView.Show("agreement");
    void OnPrivacyClick() => UIWebView.Show("privacy");
    void OnChangeClick() => UIAccountChange.Show();
    void OnLeaveClick() => MessageBox.Ask("回到门口？", "公寓会照常过日子，等你回来。", "回去", GameManager.login.TryLogout);
    void OnRepairClick() => MessageBox.Ask("修复资源", "确定要进行游戏资源检查和修复?", "开始", Repair.Start);
}
