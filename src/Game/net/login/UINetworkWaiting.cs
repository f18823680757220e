using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>
/// Lies over everything while the game waits for the server. For a second it is not seen and only keeps touches away, then the screen dims.
/// After ten more the player is asked; meanwhile the game goes on trying.
/// </summary>
public sealed partial class UINetworkWaiting : Panel<UINetworkWaiting, int>
{
    const float Unseen = 1, Patience = 10;

    UIMessageBox.Message? _question;
    double _since, _asked;
    /// <summary>When the answer came for which the player has waited.</summary>
    double _answered = -1;
    int _sequnceID;
    bool _dark;

    static NetworkManager Network => GameManager.network;

    /// <param name="request">The number for whose answer it waits; -1 is the connection.</param>
    public static void Show(int request) => Show(request, CanvasLayer.Network);

    /// <summary>Nobody has done anything: what points somewhere stays.</summary>
    protected override void Appear()
    {
        // The server answers in order: with the newest request the older ones are done, too.
        _sequnceID = What;
        // What the game asks for by itself must not swallow the touch that is just being made. What follows from an answer belongs to what he has touched before.
        bool wanted = _sequnceID < 0 || App.Current.Input.Asks || _answered == App.Current.Clock.Unscaled;
        ToFront();
        // A question can be answered meanwhile.
        UIMessageBox.Shown?.ToFront();
        if (IsActive)
        {
            _black.Touchable |= wanted;
            // Whoever goes on selling or harvesting over a slow line has not waited since the first of it.
            if (!_dark && _sequnceID > 0) _since = App.Current.Clock.Unscaled;
            return;
        }
        _since = App.Current.Clock.Unscaled;
        (_black.Touchable, _black.Alpha, _image.Active, _dark) = (wanted, 0, false, false);
        Active = true;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        App.Current.Back += KeepAway;
        AtEnd(() => { App.Current.Back -= KeepAway; App.Current.Input.Awaits = false; });
    }

    /// <summary>Where no finger gets through no key does.</summary>
    bool KeepAway() => App.Current.HitTest(new(Engine.View.Width / 2, Engine.View.Height / 2)) == _black;

    public override void Hide()
    {
        _question?.TakeBack();
        _question = null;
        Active = Leaves = false;
    }

    public void WaitFor(int request) => _sequnceID = request;
    public void OnNetworkBack(int sequnceID)
    {
        if (sequnceID != _sequnceID) return;
        if (_black.Touchable) _answered = App.Current.Clock.Unscaled;
        Hide();
    }

    /// <summary>The line is looked for anew: the player's patience begins again.</summary>
    public void OnNetworkWaitReset() => _asked = App.Current.Clock.Unscaled;

    protected override void Tick()
    {
        // A question over it is seen, and answered.
        App.Current.Input.Awaits = KeepAway();
        double now = App.Current.Clock.Unscaled;
        if (!_dark)
        {
            if (now - _since < Unseen) return;
            _dark = _black.Touchable = true;
            _asked = now;
            Motion.FadeIn(_black, 0.18f);
            Motion.FadeIn(_image, 0.18f);
        }
        _image.Active = _question == null;
        _image.Text = Network.Connected ? "" : GameManager.Instance.IsPlaying ? "连线断了，正在接回来…" : "正在敲门…";
        if (now - _asked < Patience) return;
        _asked = now;
        Network.TryAgain();
        if (_question == null) Ask();
    }

    /// <summary>The player is told at once why he waits.</summary>
    public static void Explain(string title, string text, string yes)
    {
        Show(-1);
        Shown!.Ask(title, text, yes);
    }

    void Ask(string title = "还在等服务器", string text = "当前网络不稳定，是否需要重新登录？", string yes = "重新登录") => _question = MessageBox.Ask(title, text, yes, GameManager.login.TryLogout, no: "再等等",
        cancelled: () => { _question = null; OnNetworkWaitReset(); }, canvas: CanvasLayer.Network);
}
