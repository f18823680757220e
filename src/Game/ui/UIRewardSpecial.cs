using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Shows one thing that is worth a picture of its own. What comes while the player looks at another one is shown after it.</summary>
public abstract class PrizePanel<TSelf, T> : Panel<TSelf, T> where TSelf : PrizePanel<TSelf, T>
{
    readonly Element place = new Element().Fill();
    /// <summary>The first one is being looked at.</summary>
    readonly List<T> all = [];

    protected override Element View() => place;

    /// <summary>Null for something that has no picture.</summary>
    protected abstract Prize? PrizeFor(T what);

    /// <summary>The player sees it now, or soon.</summary>
    internal bool Tells(T what) => all.Contains(what);

    protected sealed override void Begin()
    {
        if (!Tells(What)) all.Add(What);
        if (!Equals(What, all[0])) { What = all[0]; return; }
        place.Refill();
        if (PrizeFor(What) is { } prize) place.Add(prize); else Hide();
    }

    public override void Hide()
    {
        base.Hide();
        if (all.Count > 0) all.RemoveAt(0);
        if (all.Count > 0) UIManager.Show(_type, GetCanvas, all[0]);
    }

    public override void ResetWorld()
    {
        all.Clear();
        base.ResetWorld();
    }
}

/// <summary>A style for the house or a costume of a lodger, by its id; a look for the player, by its goods.</summary>
public sealed class UIRewardSpecial : PrizePanel<UIRewardSpecial, string>
{
    /// <summary>Where the player puts on what he has bought; null for all other goods.</summary>
    internal static string? WayTo(CfgShopGoods goods) => goods.rewardId.Split(',')[0] switch
    {
        Opens.Helper => "花园里找种子的豆子等着换上它",
        Opens.AvatarFrame => "在「我的名片」里换上",
        Opens.Traveller => "去串门之前，在「旅人衣帽间」换上",
        Opens.Fairy => "在「迎客小精灵」里请它上岗",
        _ => null,
    };

    protected override Prize? PrizeFor(string id)
    {
        var tables = ConfigManager.Instance;
        var prize =
            tables.GetCfgTheme(id) is { } theme ? new Prize("新的风格", new Picture(theme.img) { Fit = Fit.Cover }, theme.Name, theme.desc, photo: true)
            : tables.GetCfgLodgerDLC(id) is { } dlc && tables.GetCfgLodger(dlc.lodger) is { } lodger ? new Prize("新的装扮", new UIAgentInfo().Show(Portrait.Of(dlc)), dlc.Name, $"{lodger.Name}有了新衣服")
            : tables.GetCfgShopGoods(id) is { } look ? new Prize("新的样子", new Picture(look.OwnPicture), look.Name, WayTo(look) ?? "")
            : null;
        if (prize != null) AudioManager.PlayCustomAudioEffect("zhenguidaoju");
        return prize;
    }
}

/// <summary>Something that has just been made.</summary>
public sealed class UIComposeReward : PrizePanel<UIComposeReward, string>
{
    protected override Prize? PrizeFor(string id) => ConfigManager.Instance.GetCfgProp(id) is { } made ? new Prize("做好了", new Picture(made.iconRes), made.Name, made.Desc) : null;
}

/// <summary>A piece of furniture, to look at.</summary>
public sealed class UIFurniturePreview : PrizePanel<UIFurniturePreview, string>
{
    protected override Prize? PrizeFor(string id) => ConfigManager.Instance.GetCfgProp(id) is { } piece ? new Prize("家具", new Picture(piece.iconRes), piece.Name, piece.Desc, word: "知道了") : null;
}

/// <summary>A piece of a story, or the flower of a wish.</summary>
public sealed class UIGetItem : PrizePanel<UIGetItem, string>
{
    protected override Prize? PrizeFor(string id) =>
        ConfigManager.Instance.GetCfgLodgerWish(id) is { } wish ? new Prize("获得", new Picture(wish.res), "梦之花", wish.Name)
        : ConfigManager.Instance.GetCfgCollection(id) is { } piece ? new Prize("获得", new Picture(piece.res) { Fit = Fit.Cover }, piece.Name, photo: true)
        : null;
}

/// <summary>A collectable that the player has not had before, and how many of its kind he has now.</summary>
public sealed class UIUnlockCollect : PrizePanel<UIUnlockCollect, string>
{
    Note _progressTxt = new();

    protected override Prize? PrizeFor(string id)
    {
        if (ConfigManager.Instance.GetCfgCollection(id) is not { } piece) return null;
        _progressTxt = new Note();
        OnSwitchChange();
        AudioManager.PlayAudioEffect(AudioNameEnum.Jiadao);
        bool letter = piece.type == CfgCollection.Letters;
        return new Prize(letter ? "远方来信" : "新的收藏", new Picture(piece.res) { Fit = Fit.Cover }, piece.Name, photo: true, word: letter ? "拆开看看" : "收下")
        {
            Extra = _progressTxt,
            OnClose = () =>
            {
                Close();
                if (letter) UICollectionLetter.Show(piece.id);
            },
        };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnSwitchChange, OnSwitchChange);
    }

    void OnSwitchChange()
    {
        var kind = ConfigManager.Instance.GetCfgSwitchByUnlockId(What)?.switchType ?? "";
        _progressTxt.Text = $"收集物 {GameManager.game._switchData.GetSwitchesByType(kind).Count}/{ConfigManager.Instance.GetCfgSwitchesByType(kind).Count}";
    }
}
