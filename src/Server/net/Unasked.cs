namespace Lamplight.Server;

/// <summary>Requests that the wire knows and no client needs: they are answered, and nothing happens.</summary>
public sealed class Unasked : Topic
{
    [Request("VL_ACC_BIND"), Request("VL_ACC_UNBIND")]
    [Request("CLERK_WIELD"), Request("CLERK_UNWIELD"), Request("CLERK_GIVE_GIFT")]
    [Request("PRODUCTION_GET_INFO"), Request("PRODUCTION_PICK_UP")]
    [Request("DORM_CLERK_MOVE_OR_SWAP"), Request("DORM_UNLOCK")]
    [Request("SCHEME_CHOOSE_ACTIVITY"), Request("WISH_SEED_DEL")]
    [Request("SHOP_CHIRRA_ORDER"), Request("SHOP_PAYAPP_ORDER")]
    [Request("PLAY_BEGIN_GAME"), Request("PLAY_END_GAME"), Request("PLAY_GET_GAMES"), Request("PLAY_OFFLINE_ALL"), Request("PLAY_OFFLINE_BEGIN"), Request("PLAY_ONLINE_ALL")]
    void Nothing() { }
}
