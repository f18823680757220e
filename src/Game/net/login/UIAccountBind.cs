using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The telephone number of a house that stands on somebody's server.</summary>
public sealed class UIAccountBind : Panel<UIAccountBind>
{
    PhoneDialog _dialog = null!;

    protected override Element View() => _dialog = new PhoneDialog
    {
        OnSend = GameManager.network.LoginSendSms,
        OnBind = GameManager.login.Bind,
        OnUnbind = GameManager.login.Unbind,
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnSMSSend, _dialog.Sent);
    }

    public override void Refresh() => _dialog.Show(LocalAccounts.Current.Phone is { Length: > 7 } phone ? phone[..3] + new string('*', phone.Length - 7) + phone[^4..] : LocalAccounts.Current.Phone);
}
