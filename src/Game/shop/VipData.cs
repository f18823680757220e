using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The cards that the player holds.</summary>
public sealed class VIPCardData
{
    List<VIP_CARD_Data> _data = [];

    public void Init(List<VIP_CARD_Data> cards) => _data = cards;

    public void Refresh(VIP_CARD_Data card)
    {
        _data.RemoveAll(c => c.vcard == card.vcard);
        _data.Add(card);
        EventController.Invoke(EnumEvent.OnVipCardChange);
        // With or without it a gift costs something else.
        EventController.Invoke(EnumEvent.OnAdAll);
    }

    public VIP_CARD_Data? GetVIPData(string card) => _data.Find(c => c.vcard == card);
    /// <summary>Milliseconds that a card still runs.</summary>
    public long Left(string card) => Math.Max(0, (GetVIPData(card)?.endMs ?? 0) - GameManager.selfGame._serverTimestamp);
    /// <summary>Whoever holds this card sees no adverts.</summary>
    public bool IsVipAdSkip() => Left(ConfigManager.Instance._cfgConstant.adFreeCardId) > 0;
}

partial class GameData
{
    public readonly VIPCardData _vipData = new();
    public VIPData _vip = new();
}

public sealed class VIP_CARD_ALL_Handler : NetworkHandler<VIP_CARD_ALL_Data>
{
    protected override void Handle(VIP_CARD_ALL_Data d) => GameManager.selfGame._vipData.Init(d.list);
}

public sealed class VIP_CARD_Handler : NetworkHandler<VIP_CARD_Data>
{
    protected override void Handle(VIP_CARD_Data d) => GameManager.selfGame._vipData.Refresh(d);
}

public sealed class VIP_LEVEL_Handler : NetworkHandler<VIPData>
{
    protected override void Handle(VIPData d)
    {
        GameManager.selfGame._vip = d;
        EventController.Invoke(EnumEvent.OnVIPRefresh);
    }
}

partial class NetworkManager
{
    public void VipLeVelGetReach(List<int> lvs, Action? done = null) => Request("VIP_LEVEL_GET_REACH", new VIP_LEVEL_GET_REACH_Data { lvs = lvs }, done);
}
