using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class NetworkManager
{
    /// <summary>Any system but that of one maker of telephones, which is 1; a guest is 3.</summary>
    const int AnySystem = 2;

    /// <summary>The server is full and the player stands in a queue.</summary>
    public event Action<LOGIN_QUEUE_Data>? LoginQueued;
    /// <summary>The server has let the player in; his whole state follows.</summary>
    public event Action<LOGIN_BEGIN_Data>? LoginBegun;
    /// <summary>The state is complete. What is requested here leaves before all that has waited.</summary>
    public event Action<LoginDoneData>? LoginFinished;
    public event Action<LOGIN_FAIL_Data>? LoginFailed;

    internal void Tell(LOGIN_QUEUE_Data d) => LoginQueued?.Invoke(d);
    internal void Tell(LOGIN_BEGIN_Data d) => LoginBegun?.Invoke(d);
    internal void Tell(LoginDoneData d) => FinishLogin(() => LoginFinished?.Invoke(d));
    internal void Tell(LOGIN_FAIL_Data d) => LoginFailed?.Invoke(d);

    /// <summary>With the account of this computer.</summary>
    /// <param name="afresh">The house begins anew.</param>
    public void LoginByBrinmar(string userId, string token, bool afresh) => Request("LOGIN_BY_BRINMAR", new LOGIN_BY_BRINMAR_Data
    {
        _v = Host.Version,
        _p = Updates.Patch,
        _r = Updates.Channel,
        clear = afresh ? 1 : 0,
        userId = userId,
        token = token,
        channelId = Updates.Channel,
        sdk = new() { device = "desktop", os = Environment.OSVersion.Platform.ToString(), deviceid = Run },
    });

    /// <summary>With what the server gave the player at his last login.</summary>
    public void LoginByKey(string uid, string key) => Request("LOGIN_BY_KEY", new LOGIN_BY_KEY_Data { _v = Host.Version, key = key, uid = uid, os = AnySystem });

    /// <summary>For developers, on their own server.</summary>
    public void LoginByTest(string uid) => Request("LOGIN_BY_TEST", new LOGIN_BY_TEST_Data { _v = Host.Version, _r = Updates.Channel, uid = uid });

    public void AccountBind(string phone, string code, int zone, Action? done = null) =>
        Request("ACCOUNT_BIND", new ACCOUNT_BIND_Data { phone = phone, code = code, zone = zone }, done);
    public void AccountUnbind(Action? done = null) => Request("ACCOUNT_UNBIND", done: done);

    public void LoginSendSms(string phone, int zone) => Request("LOGIN_SEND_SMS", new LOGIN_SEND_SMS_Data { phone = phone, zone = zone });

    public void LoginByPhone(string phone, string code, int zone, bool afresh) => Request("LOGIN_BY_PHONE", new LOGIN_BY_PHONE_Data
    {
        _v = Host.Version,
        code = code,
        phone = phone,
        zone = zone,
        os = AnySystem,
        channel = Updates.Channel,
        clear = afresh ? 1 : 0,
    });
}

public sealed class LOGIN_QUEUE_Handler : NetworkHandler<LOGIN_QUEUE_Data> { protected override void Handle(LOGIN_QUEUE_Data d) => Network.Tell(d); }
public sealed class LOGIN_BEGIN_Handler : NetworkHandler<LOGIN_BEGIN_Data> { protected override void Handle(LOGIN_BEGIN_Data d) => Network.Tell(d); }
public sealed class LOGIN_DONE_Handler : NetworkHandler<LoginDoneData> { protected override void Handle(LoginDoneData d) => Network.Tell(d); }
public sealed class LOGIN_FAIL_Handler : NetworkHandler<LOGIN_FAIL_Data> { protected override void Handle(LOGIN_FAIL_Data d) => Network.Tell(d); }

/// <summary>Whether the code is on its way to the player's telephone.</summary>
public sealed class SMS_SEND_RET_Handler : NetworkHandler<SMS_SEND_RET_Data>
{
    protected override void Handle(SMS_SEND_RET_Data d)
    {
        if (d.ret == SmsSendRetEnum.SUCCESS) EventController.Invoke(EnumEvent.OnSMSSend);
        Toast.Show(d.ret switch
        {
            // The server has no telephone: whoever runs it finds the code in its log.
            SmsSendRetEnum.SUCCESS => "验证码在服务器主人那里",
            SmsSendRetEnum.TOO_OFTEN => "请求频繁，请稍后再试",
            SmsSendRetEnum.OVER_LIMIT => "当日请求次数已满",
            SmsSendRetEnum.UNKNOWN => "未知错误",
            SmsSendRetEnum.PHONE_INVALID => "无效的手机号码",
            _ => "",
        });
    }
}

public sealed class SMS_VERIFY_RET_Handler : NetworkHandler<SMS_VERIFY_RET_Data>
{
    protected override void Handle(SMS_VERIFY_RET_Data d) => Toast.Show(d.ok switch
    {
        SmsVerifyRet.OK => "验证成功",
        SmsVerifyRet.TAKEN => "这个号码已经有一栋公寓了",
        _ => "验证失败",
    });
}

/// <summary>The server has looked through something that the player wrote.</summary>
public sealed class SENS_WORD_Handler : NetworkHandler<SENS_WORD_Data>
{
    protected override void Handle(SENS_WORD_Data d)
    {
        if (d.pass) return;
        Network.Explained = true;
        Toast.Show("包含违规字符，请修改后重试");
    }
}

/// <summary>What was asked for last has not been done, and why; the player need not understand the reason.</summary>
public sealed class ERROR_Handler : NetworkHandler<string>
{
    protected override string Convert(string msgData) => msgData;

    protected override void Handle(string d)
    {
        Network.Refused = true;
        Log.Error(d);
    }
}
