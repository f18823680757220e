using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody has left a parcel on the corridor. A short film opens it.</summary>
public sealed class UIAdLodgerGift : Panel<UIAdLodgerGift>, IRewardCatcher
{
    const string _adType = "ADT005", _adId = CfgAd.LodgerGift;

    readonly FigureView _skel = new FigureView("parcel") { Crop = Crop.Drawn }.Sized(540, 600).Centred();
    readonly Paragraph _rewardTxt = new() { Align = Place.Top };
    readonly Note _leftTxt = new();
    Button _btnAd = null!;
    /// <summary>What was in it, until everybody has seen it opened.</summary>
    List<PropData>? _props;

    protected override Element View() => new Dialog("走廊上的包裹", new Button("先放着", Close), _btnAd = new AdvertButton("", OnAdClick, Kind.Main)) { _skel, _rewardTxt, _leftTxt.Centred() };

    protected override void Begin()
    {
        _props = null;
        _skel.Player?.Play(0, "kaishi", loop: false);
        _skel.Player?.Queue(0, "daiji");
        var range = ConfigManager.Instance.GetCfgAd(_adType)?.ice is { Count: > 1 } ice ? ice : [20, 60];
        _rewardTxt.Text = $"里面沙沙响，大概有 {range[0]}~{range[1]} 根香蕉。";
        _btnAd.Why = null;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnAdTicketChange, EnumEvent.OnAdAll);
    }

    public override void Refresh()
    {
        int left = GameManager.selfGame.GetAdLeftNum(_adType);
        (_leftTxt.Text, _leftTxt.Active) = ($"剩余次数：{left}", left > 0);
        _btnAd.Text = AdManager.Word + "拆开";
    }

    void OnAdClick() => AdManager.Instance.Ask(new() { adid = _adId });

    public bool Catches(RewardReason why) => why == RewardReason.ADVERT_PLAY;

    public void CatchReward(List<PropData> gifts, string about)
    {
        _props = [.. _props ?? [], .. gifts];
        _btnAd.Why = "正在拆";
        if (_skel.Player?.Play(0, "jieshu", loop: false) is { } track) track.Completed = Close;
        else Close();
    }

    /// <summary>Whoever goes before it is open has got it all the same.</summary>
    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (_props is not { } gifts) return;
        _props = null;
        UIManager.ShowReward(gifts);
    }
}
