using Lamplight.Rules;

namespace Lamplight.Game;

public sealed class INFO_SELF_DETAIL_Handler : NetworkHandler<INFO_SELF_DETAIL_Data>
{
    protected override void Handle(INFO_SELF_DETAIL_Data d)
    {
        var own = GameManager.selfGame;
        (own._nickName, own._avatar, own._avatarBg, own._birthDay, own._birthMonth) = (d.nm, d.ava, d.avf, d.bd, d.bm);
        if (d.vt != "") own._visitAgent = d.vt;
        if (d.elf != "") own._visitFairy = d.elf;
        EventController.Invoke(EnumEvent.OnUserNickNameChange);
    }
}

public sealed class INFO_NAME_Handler : NetworkHandler<INFO_NAME_Data>
{
    protected override void Handle(INFO_NAME_Data d)
    {
        if (d.nm != "") LocalAccounts.Rename(GameManager.selfGame._nickName = d.nm);
        EventController.Invoke(EnumEvent.OnUserNickNameChange);
    }
}

partial class NetworkManager
{
    public void InfoSetName(string name, Action? done = null) => Request("INFO_SET_NAME", new INFO_NAME_Data { nm = name }, done);
}
