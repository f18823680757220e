using Lamplight.Rules;

namespace Lamplight.Game;

partial class GameData
{
    /// <summary>The bean that fetches seeds.</summary>
    public JxwData _jxw = new();
}

public sealed class JXW_INFO_Handler : NetworkHandler<JxwData>
{
    protected override void Handle(JxwData d)
    {
        GameManager.selfGame._jxw = d;
        EventController.Invoke(EnumEvent.OnJxwRefresh);
    }
}

partial class NetworkManager
{
    public void JxwSkin(string jid) => Request("JXW_SKIN", new JXW_SKIN_Data { jid = jid });
    public void JxwArea(string aid) => Request("JXW_AREA", new JXW_AREA_Data { aid = aid });
    public void JxwUnlockArea(string aid, Action? done = null) => Request("JXW_UNLOCK_AREA", new JXW_AREA_Data { aid = aid }, done);
    public void JxwGetSeed() => Request("JXW_GET_SEED");
}
