using System.Text.Json.Nodes;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// Lets the player into his house and out again. A tap is enough: the account of this computer has a key of its own.
/// Only who plays by telephone is asked for anything.
/// </summary>
public sealed class LoginManager
{
    readonly NetworkManager network;
    bool loginDoing, clear, asks, refused;
    /// <summary>With what the player is coming in, until he is there.</summary>
    string phone = "", code = "", number = "";
    int zone, knock;

    /// <summary>Null where the server is not the player's own.</summary>
    public Func<List<LocalAccount>>? FindHouses { get; set; }

    /// <summary>The player's own server has not come up. Whoever knocks lets it try once more.</summary>
    public bool NobodyHome { get; set; }

    public LoginManager(NetworkManager network)
    {
        this.network = network;
        network.Opened += OnOpened;
        network.LoginFailed += OnFailed;
        network.LoginFinished += OnDone;
        network.MayCall = () => HasAgreed;
    }

    /// <summary>The player's own server is up. What he has said of another house does not hold for this one.</summary>
    public void ComeHome(string number)
    {
        if (!KnownServer.EnterHome(number)) return;
        clear = false;
        UIMessageBox.Dismiss();
        UIStart.Shown?.Refresh();
    }

    void OnOpened()
    {
        // Before anything else the server has to know whose requests these are, or it might do one of them again.
        network.SendCustomMessage("BRINMAR_SDK_LOGIN", new JsonObject { ["deviceid"] = network.Run, ["channelid"] = Updates.Channel });
        loginDoing = false;
        knock++;
        TryLogin();
    }

    /// <summary>Connects where there is no connection; the login follows by itself.</summary>
    public void TryLogin()
    {
        if (!network.Connected) { network.SocketConnect(); return; }
        if (loginDoing) return;
        // The line broke before he was in. He need not ask for another code.
        if (phone != "") { Prove(); return; }
        if (FindHouses != null && LocalAccounts.All.Count == 0 && FindHouses() is [var last, ..] found)
        {
            if (!last.Own) { UIWhoseHouse.Show(found); return; }
            LocalAccounts.Take(found, last.Key);
        }
        var account = LocalAccounts.Current;
        // Who plays by telephone shows that it is he, before his house is given up.
        if (asks || (refused || clear) && account.Phone != "") { UINetworkLogin.Ask(); return; }
        if (number == "" && LocalAccounts.IsKeyElsewhere) { AskForNew(); return; }
        loginDoing = true;
        if (number != "") { network.LoginByTest(number); return; }
        if (GameManager.Instance.Elsewhere && account.Uid != "") Recognise(account);
        else Login(account);
    }

    void AskForNew()
    {
        UINetworkWaiting.Dismiss();
        MessageBox.Ask("钥匙留在那台电脑上", "你在这个镇上的公寓，只有原来那台电脑打得开。\n在那边绑定手机，这边就能用“手机登录”回去。", "开一栋新的", () =>
        {
            LocalAccounts.Choose(LocalAccounts.NewKey());
            TryLogin();
        }, no: "回到门口", cancelled: TryLogout, canvas: CanvasLayer.Network);
    }

    void Login(LocalAccount account)
    {
        // The name of an account of this computer is the beginning of its key.
        if (account.Phone == "") network.LoginByBrinmar(account.Key[..8], account.Key, clear);
        else network.LoginByKey(account.Uid, account.Key);
    }

    /// <summary>Behind an address may be somebody else since the line broke. He is not shown the key.</summary>
    void Recognise(LocalAccount account)
    {
        int mine = ++knock;
        account.AskForProof(knows =>
        {
            if (mine != knock || !loginDoing || !network.Connected) return;
            if (knows == true) Login(account);
            // Where lines break this one may be gone in a moment, too. Who does not want to wait is asked about that.
            else if (knows == null) GameManager.Instance.Call(() =>
            {
                if (mine != knock || !loginDoing) return;
                UINetworkWaiting.Show(-1);
                Recognise(account);
            }, 1);
            else if (knows == false && account.Phone == "" && GameManager.Instance.Travel is { } travel)
            {
                UINetworkWaiting.Dismiss();
                MessageBox.Tell("不是原来的地方", "这个地址换了一台服务器，\n那里不认识你的公寓。", () => travel(network.HomeUrl), "去看看", CanvasLayer.Network);
            }
            else network.Tell(new LOGIN_FAIL_Data { ret = LoginFailEnum.VERIFY_SESSION_KEY_FAIL });
        }, cannot: () =>
        {
            if (mine != knock || !loginDoing) return;
            UINetworkWaiting.Dismiss();
            MessageBox.Tell("那里该更新了", "这台服务器上的游戏太旧，\n认不出你的公寓。\n请那里的主人更新后再来。", () => GameManager.Instance.Travel?.Invoke(""), "回家", CanvasLayer.Network);
        });
    }

    /// <summary>With the present login the house begins anew.</summary>
    public bool Afresh => clear && (phone == "" || phone == LocalAccounts.Current.Phone);

    /// <summary>The player has knocked.</summary>
    /// <param name="afresh">Everything in his house is given up, and the first morning begins again.</param>
    public void Enter(bool afresh) => Knock(() =>
    {
        clear = afresh;
        TryLogin();
    });

    static string Agreed => GameManager.Instance.Place + "PrivacyAgree";
    /// <summary>On a server of somebody else the player's words and deeds are seen there; he should know before.</summary>
    static bool HasAgreed => GameManager.Instance is not { Elsewhere: true, Place: not "" } || App.Current.Settings.Has(Agreed);

    /// <summary>Before every door that the player opens himself: may this version come in, is the server there, and does he know where he goes?</summary>
    void Knock(Action enter)
    {
        if (NobodyHome) GameManager.Instance.Travel!("");
        else if (Updates.IsObsolete || Updates.IsShutdown) Updates.Renew(() => Open(enter));
        else Open(enter);
    }

    static void Open(Action enter)
    {
        if (Updates.IsObsolete) MessageBox.Tell("该更新了", "这个版本太旧，进不了公寓了。\n请更新版本后重试", App.Current.Quit, "退出");
        else if (Updates.IsShutdown) MessageBox.Tell("维护中", Updates.ShutdownMessage, () => UIStart.Show(CanvasLayer.Normal));
        else if (!HasAgreed) AskForConsent(enter);
        else enter();
    }

    static void AskForConsent(Action enter)
    {
        Dialog box = null!;
        var words = "这栋公寓开在别人的服务器上。你在那里写的、做的，那里的主人都看得到。";
        if (LocalAccounts.All.Count == 0) words += "\n家里的公寓会留在家里，这里是新的一栋。";
        box = new Dialog("出门前先看一眼", new Button("先不去", () => box.Close()), new Button("同意并进门", Agree, Kind.Main))
        {
            new Paragraph(words),
            new Button("用户协议和隐私协议", () => UIWebView.Show("privacy")),
            new Space(8),
        };
        App.Current.Canvas(CanvasLayer.Top).Add(box);

        void Agree()
        {
            App.Current.Settings.Set(Agreed, 1);
            App.Current.Settings.Save();
            box.Close();
            enter();
        }
    }

    /// <summary>The next login is one by telephone, or not any more.</summary>
    public void AskForPhone(bool asks)
    {
        this.asks = asks;
        if (asks) TryLogin();
        // Who stays before the door needs no line, unless he is just coming in.
        else if (UIStart.Shown != null && phone == "") network.Reset();
    }

    /// <summary>With the code that has come to the telephone.</summary>
    public void LoginByPhone(string phone, string code, int zone)
    {
        GameSaveLoad.User = phone;
        (this.phone, this.code, this.zone) = (phone, code, zone);
        Prove();
    }

    // Only the house that he was asked about is given up, not one of another number.
    void Prove() => network.LoginByPhone(phone, code, zone, clear && phone == LocalAccounts.Current.Phone);

    void OnFailed(LOGIN_FAIL_Data d)
    {
        // The house is his, and he only has to show something before he comes in. No second code for that.
        if (phone != "" && d.key != "") LocalAccounts.Keep(new() { Phone = phone, Key = d.key, Uid = d.uid });
        (loginDoing, phone, number, refused) = (false, "", "", d.ret == LoginFailEnum.VERIFY_SESSION_KEY_FAIL);
    }

    void OnDone(LoginDoneData d)
    {
        var account = phone + number == "" ? LocalAccounts.Current : new LocalAccount { Phone = phone, Key = d.key };
        (loginDoing, clear, asks, refused, phone, number) = (false, false, false, false, "", "");
        (account.Uid, account.Name, account.Level) = (d.uid, GameManager.selfGame._nickName, GameManager.selfGame.AptLv);
        LocalAccounts.Keep(account);
    }

    /// <summary>Back before the door. The key of the house stays on this computer.</summary>
    public void TryLogout()
    {
        (loginDoing, clear, asks, phone, number) = (false, false, false, "", "");
        GameManager.Instance.EndGame();
    }

    /// <summary>Another house of this computer.</summary>
    public void Change(string key)
    {
        LocalAccounts.Choose(key);
        // That was the other house's key.
        refused = false;
        TryLogout();
        // The start screen comes first.
        App.Current.Post(() => Knock(TryLogin));
    }

    /// <summary>Developers enter any house of this computer by its number.</summary>
    public void ChangeTo(string uid)
    {
        if (LocalAccounts.All.Find(a => a.Uid == uid) is { } known) { Change(known.Key); return; }
        TryLogout();
        number = uid;
        App.Current.Post(() => Knock(TryLogin));
    }

    /// <summary>The house that is played now is found by this number, too.</summary>
    public void Bind(string phone, string code, int zone) => network.AccountBind(phone, code, zone, () =>
    {
        if (network.Handler<SMS_VERIFY_RET_Handler>().Data is { ok: SmsVerifyRet.OK }) LocalAccounts.Bind(phone);
        UIAccountBind.Shown?.OnAnswer();
    });

    public void Unbind() => network.AccountUnbind(() =>
    {
        LocalAccounts.Bind("");
        UIAccountBind.Shown?.Refresh();
    });

    public void ChangeToPhone()
    {
        TryLogout();
        App.Current.Post(() => Knock(() => AskForPhone(true)));
    }
}
