using System.Globalization;
using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>Binds the house on somebody's server to a telephone number, by which it is found again from another computer.</summary>
public sealed class PhoneDialog : Dialog
{
    const int HomeZone = 86, LongestPhone = 15, LongestCode = 8;
    const float CodeEvery = 120;

    readonly Field _zone = new($"{HomeZone}", 4) { IsCode = true }, _number = new("手机号码", LongestPhone) { IsCode = true }, _code = new("问服务器主人要", LongestCode) { IsCode = true };
    readonly Row _numberRow, _codeRow;
    readonly Card _bound;
    readonly Strong _known = new();
    readonly Paragraph _words = new() { Align = Place.Centre };
    readonly Button _send, _other, _act;
    string _phone = "";
    double _again;

    public PhoneDialog() : this(new Button(""), new Button("", kind: Kind.Main)) { }

    PhoneDialog(Button other, Button act) : base("绑定手机", other, act)
    {
        (_other, _act) = (other, act);
        (other.Tapped, act.Tapped, _code.OnEnter) = (OnOtherClick, OnActClick, act.Press);
        _number.OnChange = _code.OnChange = _ => Refresh();
        Add(new Picture("pictures/telephone").Sized(340, 260).Centred());
        Add(_words);
        Add(_numberRow = new Row { _zone.Sized(140, 0), _number });
        Add(_codeRow = new Row { _code, (_send = new Button("发送", () => OnSend?.Invoke(_number.Text, Zone))).Sized(240, 84) });
        Add(_bound = new Card { new Picture("signs/done").Sized(64, 64), new Column(4) { _known, new Note("在别的电脑上用“手机登录”进门") } });
    }

    /// <summary>Told the number and its zone.</summary>
    public Action<string, int>? OnSend;
    /// <summary>Told the number, the code and the zone.</summary>
    public Action<string, string, int>? OnBind;
    public Action? OnUnbind;

    int Zone => int.TryParse(_zone.Text, NumberStyles.None, CultureInfo.InvariantCulture, out int zone) ? zone : HomeZone;
    bool IsBound => _phone != "";

    /// <param name="phone">As far as the server tells it, "138****6021"; empty when there is none.</param>
    public void Show(string phone)
    {
        _phone = phone;
        Refresh();
    }

    /// <summary>The code has been tried, or is an old one.</summary>
    public void Forget() => _code.Text = "";

    /// <summary>The code is on its way.</summary>
    public void Sent() => _again = App.Current.Clock.Unscaled + CodeEvery;

    void Refresh()
    {
        (_numberRow.Active, _codeRow.Active, _bound.Active) = (!IsBound, !IsBound, IsBound);
        (_known.Text, _words.Text) = (_phone, IsBound ? "电话通着，房东跑不丢。" : "换了电脑，报个号码就能回到自己的楼里。");
        (_other.Text, _act.Text) = IsBound ? ("解绑", "知道了") : ("不了", "绑定");
        _act.Why = IsBound ? null : _number.Text == "" ? "手机号不能为空" : _code.Text == "" ? "验证码不能为空" : null;
    }

    protected override void LateTick()
    {
        base.LateTick();
        double left = _again - App.Current.Clock.Unscaled;
        _send.Text = left > 0 ? Durations.SecondsToString((float)left) : "发送";
        _send.Enabled = left <= 0 && _number.Text != "";
    }

    void OnActClick()
    {
        if (IsBound) Close();
        else OnBind?.Invoke(_number.Text, _code.Text, Zone);
    }

    void OnOtherClick()
    {
        if (!IsBound) Close();
        else MessageBox.Ask("真的解绑吗？", "以后换了电脑，就只能靠这栋楼自己记得你。", "解绑", () => OnUnbind?.Invoke(), Kind.Danger);
    }
}
