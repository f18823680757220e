using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Tells the player how things stand between his house and the server, and what he can do about it.</summary>
public sealed class NetworkNotices
{
    readonly NetworkManager network;

    public NetworkNotices(NetworkManager network)
    {
        this.network = network;
        network.Waiting += number => UINetworkWaiting.Show(number);
        network.Acknowledged += number => Waiting?.OnNetworkBack(number);
        network.Denied += refusal => Toast.Show(HasNoRoom ? "磁盘满了，公寓没有地方记事" : refusal ?? (GameManager.selfGame.IsMidnight ? "刚过零点，这里已经是新的一天了" : "这件事没有办成"));
        network.Lost += () => Waiting?.OnNetworkWaitReset();
        network.GaveUp += OnGaveUp;
        network.Closed += OnClosed;
        network.LoginQueued += d => UINetworkQueue.Show(d.sec, CanvasLayer.Network);
        network.LoginBegun += _ => UINetworkQueue.Dismiss();
        network.LoginFinished += _ =>
        {
            // What the player had asked for before the line broke is still on its way.
            if (network.Owed is > 0 and var number) Waiting?.WaitFor(number);
            else UINetworkWaiting.Dismiss();
        };
        network.LoginFailed += OnLoginFailed;
    }

    static UINetworkWaiting? Waiting => UINetworkWaiting.Shown;

    /// <summary>At home the server can keep nothing.</summary>
    static bool HasNoRoom => !GameManager.Instance.Elsewhere && Host.IsFull;

    /// <summary>Over everything, also over the waiting itself.</summary>
    static void Tell(string title, string text, Action done, string yes = "好的") => MessageBox.Tell(title, text, done, yes, CanvasLayer.Network);
    static void Ask(string title, string text, Action done, string yes) => MessageBox.Ask(title, text, yes, done, no: "回到门口", cancelled: ToTheDoor, canvas: CanvasLayer.Network);

    static void ToTheDoor() => GameManager.login.TryLogout();

    static void ToTheDoor(Action then)
    {
        ToTheDoor();
        // The start screen comes first.
        App.Current.Post(then);
    }

    static void AskIdentity() => UINetworkAAS.Show(CanvasLayer.Network);

    void Again() => network.TryAgain();

    void OnGaveUp(string code)
    {
        UINetworkWaiting.Dismiss();
        Ask("连不上", code + "无法连接到服务器", Again, "再试一次");
    }

    // ---- the server has ended the connection --------------------------------------------------------

    void OnClosed(int code, string message)
    {
        // Whoever waits for a login that was not heard goes on waiting: the game tries again, and asks him whether he wants to.
        if (code != CloseCode.Normal || UINetworkLogin.Shown != null) UINetworkWaiting.Dismiss();
        UINetworkQueue.Dismiss();
        switch (code)
        {
            case CloseCode.Normal:
                // Nobody said that the player should leave. Whoever looks for his telephone for long is hung up on.
                if (UIStart.Shown == null || UINetworkLogin.Shown != null) Again();
                break;
            case CloseCode.WrongPassword:
                ToTheDoor(() => Toast.Show("账号或密码错误"));
                break;
            case CloseCode.Minor:
                Tell("早点休息", "您当前为未成年账号，已被纳入防沉迷系统。\n根据国家相关规定，周五、周六、周日及\n法定节假日 20 点 - 21 点之外为健康保护时段。\n当前时间段无法游玩，请合理安排时间。", ToTheDoor);
                break;
            case CloseCode.Identity:
                ToTheDoor(AskIdentity);
                break;
            case CloseCode.OtherDevice or CloseCode.Replaced:
                Ask("换了地方", $"Err{code}\n您的账号已在别处登录\n是否尝试重新连接？\n{message}", Again, "重新连接");
                break;
            case CloseCode.Maintenance:
                // It mostly comes back within a minute, and the game with it.
                Again();
                UINetworkWaiting.Explain("维护中", "服务器正在维护中，或者主人出门了，\n好了会自己接上。", "回到门口");
                break;
            case CloseCode.OldVersion:
                Tell("该更新了", "客户端版本已过期", ToTheDoor);
                break;
            case CloseCode.Shutdown:
                Tell("维护中", message != "" ? message : Updates.ShutdownMessage, ToTheDoor);
                break;
            case CloseCode.Asleep:
                Ask("打了个盹", "你离开了一会儿，门口有人在排队，\n位子先让给了别人。", Again, "再进门");
                break;
            default:
                Ask("连接断了", $"Err{code}\n连接服务器失败\n是否尝试重新连接？\n{message}", Again, "重新连接");
                break;
        }
    }

    // ---- the server does not let the player in ------------------------------------------------------

    static void OnLoginFailed(LOGIN_FAIL_Data d)
    {
        if (d.uid != "") GameSaveLoad.UUID = d.uid;
        if (d.key != "") GameSaveLoad.Session = d.key;
        UINetworkWaiting.Dismiss();
        UINetworkQueue.Dismiss();
        Log.Info($"login refused : {d.ret}");
        if (d.ret != LoginFailEnum.EXPIRED) DataTrackManager.Emit("Game_User_Login_Fail", "账号登录失败");
        if (d.ret == LoginFailEnum.LOGIN_AGAIN) { GameManager.login.TryLogin(); return; }
        // A wrong digit is no reason to begin again.
        if (d.ret == LoginFailEnum.SMS_VERIFY_FAIL && UINetworkLogin.Shown is { } form) { form.OnWrongCode(); return; }
        Tell("进不了门", TextOf(d.ret), () => ToTheDoor(() => { if (d.ret is LoginFailEnum.MINOR_HOURS or LoginFailEnum.NO_IDENTITY or LoginFailEnum.IDENTITY_FAIL) AskIdentity(); }));
    }

    static string TextOf(LoginFailEnum ret) => ret switch
    {
        LoginFailEnum.VERIFY_SESSION_KEY_FAIL => "登录凭证已失效，请重新登录",
        LoginFailEnum.MINOR_HOURS => "当前为未成年保护时段",
        LoginFailEnum.NO_IDENTITY => "当前账号未实名认证",
        LoginFailEnum.IDENTITY_FAIL => "实名认证失败，请重新登录认证",
        LoginFailEnum.SERVER_FULL => "服务器人数已爆满，请稍后重试~",
        LoginFailEnum.PHONE_INVALID => "无效的手机号码",
        LoginFailEnum.UNKNOWN when HasNoRoom => "磁盘满了，公寓没有地方记事。\n腾出一些空间再回来吧。",
        LoginFailEnum.EXPIRED => "登录状态已失效，请重新登录",
        > 0 and <= LoginFailEnum.ACCOUNT_UNDEFINED => $"登录失败，请重新登录\nCode:{ret}",
        _ => $"登录失败，请重新登录\nCode:{(int)ret}",
    };
}
