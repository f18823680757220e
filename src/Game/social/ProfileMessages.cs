using Lamplight.Rules;

namespace Lamplight.Game;

public sealed class INFO_SELF_DETAIL_Handler : NetworkHandler<INFO_SELF_DETAIL_Data>
{
    protected override void Handle(INFO_SELF_DETAIL_Data d)
    {
        var own = GameManager.selfGame;
        (own._nickName, own._ownName, own._avatar, own._avatarBg, own._birthDay, own._birthMonth) = (d.nm, d.me, d.ava, d.avf, d.bd, d.bm);
        if (d.vt != "") own._visitAgent = d.vt;
        if (d.elf != "") own._visitFairy = d.elf;
        EventController.Invoke(EnumEvent.OnUserNickNameChange);
    }
}

/// <summary>A portrait stays until another is chosen; name and frame may be taken off.</summary>
public sealed class INFO_SELF_SIMPLE_Handler : NetworkHandler<InfoFriend>
{
    protected override void Handle(InfoFriend d)
    {
        var own = GameManager.selfGame;
        (own._nickName, own._avatarBg) = (d.nm, d.avf);
        if (d.ava != "") own._avatar = d.ava;
    }
}

public sealed class INFO_NAME_Handler : NetworkHandler<INFO_NAME_Data>
{
    protected override void Handle(INFO_NAME_Data d)
    {
        var own = GameManager.selfGame;
        if (d.nm != "") LocalAccounts.Rename(own._nickName = d.nm);
        if (d.me != "") own._ownName = d.me;
        if (d.elf != "") own._visitFairy = d.elf;
        EventController.Invoke(EnumEvent.OnUserNickNameChange);
    }
}

public sealed class INFO_BIRTH_Handler : NetworkHandler<INFO_BIRTH_Data>
{
    protected override void Handle(INFO_BIRTH_Data d)
    {
        (GameManager.selfGame._birthDay, GameManager.selfGame._birthMonth) = (d.bd, d.bm);
        EventController.Invoke(EnumEvent.OnUserBirthChange);
    }
}

public sealed class INFO_AVATAR_Handler : NetworkHandler<INFO_AVATAR_Data>
{
    protected override void Handle(INFO_AVATAR_Data d)
    {
        GameManager.selfGame._avatar = d.ava;
        EventController.Invoke(EnumEvent.OnUserAvatarChange);
    }
}

public sealed class INFO_AVATAR_FRAME_Handler : NetworkHandler<INFO_AVATAR_FRAME_Data>
{
    protected override void Handle(INFO_AVATAR_FRAME_Data d)
    {
        GameManager.selfGame._avatarBg = d.avf;
        EventController.Invoke(EnumEvent.OnUserAvatarChange);
    }
}

partial class NetworkManager
{
    public void InfoGetSelfDetail(Action? done = null) => Request("INFO_GET_SELF_DETAIL", done: done);
    public void InfoSetBirth(int month, int day) => Request("INFO_SET_BIRTH", new INFO_BIRTH_Data { bd = day, bm = month });
    public void InfoSetAvatar(string avatar) => Request("INFO_SET_AVATAR", new INFO_AVATAR_Data { ava = avatar });
    public void InfoSetAvatarFrame(string frame) => Request("INFO_SET_AVATAR_FRAME", new INFO_AVATAR_FRAME_Data { avf = frame });
    /// <param name="fairy">Of a house that has had no name yet.</param>
    public void InfoSetName(string name, string fairy = "", string own = "", Action? done = null, Action? ended = null)
    {
        bool first = name != "" && GameManager.selfGame._nickName == "";
        Request("INFO_SET_NAME", new INFO_NAME_Data { nm = name, me = own, elf = fairy }, done, () =>
        {
            if (first && GameManager.selfGame._nickName != "") DataTrackManager.Emit("Game_Create_Role", "角色创建");
            else if (first) DataTrackManager.Emit("Game_Create_Role_Fail", "角色创建失败");
            ended?.Invoke();
        }, refusal: "名字设定失败，请重试");
    }
}
