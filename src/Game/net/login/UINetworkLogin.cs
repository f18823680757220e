using System.Globalization;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>For those who have their house on somebody's server and come by telephone.</summary>
public sealed partial class UINetworkLogin : Panel<UINetworkLogin>
{
    const int HomeZone = 86, LongestCode = 8;
    const float CodeEvery = 120;

    double _again;

    int Zone => int.TryParse(_ipZone.Text, NumberStyles.None, CultureInfo.InvariantCulture, out int zone) ? zone : HomeZone;

    /// <summary>After a broken line he goes on with what he has written.</summary>
    internal static void Ask()
    {
        if (Shown is { Leaves: false }) UINetworkWaiting.Dismiss();
        else Show();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnSMSSend, OnSMSSend);
    }

    protected override void Begin()
    {
        UINetworkWaiting.Dismiss();
        if (GameSaveLoad.User != "") _ipUser.Text = GameSaveLoad.User;
        _ipPss.Text = "";
    }

    public override void Close()
    {
        base.Close();
        GameManager.login.AskForPhone(false);
    }

    void OnCodeClick() => GameManager.network.LoginSendSms(_ipUser.Text, Zone);

    void OnConfirmClick()
    {
        if (_ipUser.Text == "") Toast.Show("手机号不能为空");
        else if (_ipPss.Text == "") Toast.Show("验证码不能为空");
        else if (_ipPss.Text.Length > LongestCode) Toast.Show("验证码格式错误，请重新输入");
        else GameManager.login.LoginByPhone(_ipUser.Text, _ipPss.Text, Zone);
    }

    public void OnWrongCode()
    {
        Toast.Show("验证码不对");
        _ipPss.Text = "";
        App.Current.Input.Focus = _ipPss.Input;
    }

    void OnSMSSend() => _again = App.Current.Clock.Unscaled + CodeEvery;

    protected override void LateTick()
    {
        double left = _again - App.Current.Clock.Unscaled;
        _btnCode.Text = left > 0 ? Durations.SecondsToString((float)left) : "发送";
        _btnCode.Enabled = left <= 0 && _ipUser.Text != "";
    }
}
