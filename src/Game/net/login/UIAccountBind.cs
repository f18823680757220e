using Lamplight.Engine;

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

    protected override void Begin() => _dialog.Forget();

    /// <summary>The server has looked at the code.</summary>
    internal void OnAnswer()
    {
        Begin();
        Refresh();
    }

    public override void Refresh() => _dialog.Show(Masked(LocalAccounts.Current.Phone));

    /// <summary>Known again, and not read over a shoulder.</summary>
    static string Masked(string phone) => phone.Length > 7 ? phone[..3] + new string('*', phone.Length - 7) + phone[^4..] : phone;
}
