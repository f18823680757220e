using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Shows one thing that is worth a picture of its own.</summary>
public abstract class PrizePanel : UIBaseFullRect
{
    readonly Element place = new Element().Fill();

    protected override Element View() => place;

    /// <summary>Null for something that has no picture.</summary>
    protected abstract Prize? PrizeFor(object? what);

    public override void Open(params object[] args)
    {
        place.Refill();
        if (PrizeFor(args.FirstOrDefault()) is not { } prize) return;
        place.Add(prize);
        base.Open(args);
    }
}

/// <summary>A style for the house, or a costume of a lodger.</summary>
public sealed class UIRewardSpecial : PrizePanel
{
    protected override Prize? PrizeFor(object? what)
    {
        var prize = what switch
        {
            CfgTheme theme => new Prize("新的风格", new Picture(theme.img) { Fit = Fit.Cover }, theme.Name, theme.desc, photo: true),
            CfgLodgerDLC dlc when ConfigManager.Instance.GetCfgLodger(dlc.lodger) is { } lodger => new Prize("新的装扮", Dressed(dlc), dlc.Name, $"{lodger.Name}有了新衣服"),
            _ => null,
        };
        if (prize != null) AudioManager.PlayCustomAudioEffect("zhenguidaoju");
        return prize;
    }

    static UIAgentInfo Dressed(CfgLodgerDLC dlc) =>
        new UIAgentInfo().ShowLodgerWithCloth(dlc.lodger, new Dictionary<string, string> { [ConfigManager.Instance.GetCfgPropLodgerCloth(dlc.cloth)?.slot ?? ""] = dlc.cloth });
}

/// <summary>A piece of a story, or the flower of a wish.</summary>
public sealed class UIGetItem : PrizePanel
{
    protected override Prize? PrizeFor(object? what) => what switch
    {
        CfgLodgerWish wish => new Prize("获得", new Picture(wish.res), "梦之花", wish.Name),
        CfgCollection piece => new Prize("获得", new Picture(piece.res) { Fit = Fit.Cover }, piece.Name, photo: true),
        _ => null,
    };
}

/// <summary>A collectable that the player has not had before, and how many of its kind he has now.</summary>
public sealed class UIUnlockCollect : PrizePanel
{
    const int Letters = 97;

    Note _progressTxt = new();
    CfgCollection? _data;

    protected override Prize? PrizeFor(object? what)
    {
        if (what is not CfgCollection piece) return null;
        (_data, _progressTxt) = (piece, new Note());
        AudioManager.PlayAudioEffect(AudioNameEnum.Jiadao);
        bool letter = piece.type == Letters;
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
        OnSwitchChange();
    }

    void OnSwitchChange()
    {
        var kind = ConfigManager.Instance.GetCfgSwitchByUnlockId(_data!.id)?.switchType ?? "";
        _progressTxt.Text = $"收集物 {GameManager.game._switchData.GetSwitchesByType(kind).Count}/{ConfigManager.Instance.GetCfgSwitchesByType(kind).Count}";
    }
}
