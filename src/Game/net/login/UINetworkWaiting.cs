using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>
/// Lies over everything while the game waits for the server. For a second it is not seen and only keeps touches away, then the screen dims.
/// After ten more the player is asked; meanwhile the game goes on trying.
/// </summary>
public sealed class UINetworkWaiting : UIBaseFullRect
{
    const float Unseen = 1, Patience = 10;

    readonly Veil _black = new();
    readonly Spinner _image = new Spinner().Pin(Place.Centre);
    readonly Label _text = new("", Ink.Strong, bold: true) { Colour = Pal.Cream.Light };
    MessageBox? _question;
    double _since, _asked;
    int _sequnceID;

    static NetworkManager Network => GameManager.network;

    protected override Element View() => new Element { _black, _image, _text.Pin(Place.Centre, 0, 110) }.Fill();

    /// <summary>Waits for the request of this number, or with -1 for the connection.</summary>
    public override void Open(params object[] args)
    {
        _sequnceID = args is [int number, ..] ? number : 0;
        ToFront();
        // A second attempt must not make the screen flicker.
        if (IsActive && _image.Active) return;
        _since = App.Current.Clock.Unscaled;
        _black.Alpha = 0;
        _image.Active = _text.Active = false;
        // What the game asks for by itself must not swallow the touch that is just being made.
        _black.Touchable = _sequnceID < 0 || App.Current.Input.WentUp;
        Active = true;
    }

    public override void Hide()
    {
        _question?.Destroy();
        _question = null;
        _image.Active = false;
        Active = Leaves = false;
    }

    public void OnNetworkBack(int sequnceID) { if (IsActive && sequnceID == _sequnceID) Hide(); }

    /// <summary>The line is looked for anew: the player's patience begins again.</summary>
    public void OnNetworkWaitReset() => _asked = App.Current.Clock.Unscaled;

    protected override void Tick()
    {
        double now = App.Current.Clock.Unscaled;
        if (!_image.Active)
        {
            if (now - _since < Unseen) return;
            _image.Active = _text.Active = _black.Touchable = true;
            Motion.FadeIn(_black, 0.18f);
            _asked = now;
        }
        _text.Text = Network.Connected ? "" : GameManager.Instance.IsPlaying ? "连线断了，正在接回来…" : "正在敲门…";
        if (now - _asked < Patience) return;
        _asked = now;
        Network.TryAgain();
        if (_question == null) Ask();
    }

    void Ask()
    {
        _question = new MessageBox("还在等服务器", "当前网络不稳定，是否需要重新登录？", "重新登录", "再等等")
        {
            Done = GameManager.login.TryLogout,
            Cancelled = () => { _question = null; OnNetworkWaitReset(); },
        };
        Add(_question);
    }
}
