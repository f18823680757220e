using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The chest of a little dog whom a team has met. It opens for an advert, or for a ticket that spares it.</summary>
public sealed class UIAdExploreChest : Panel<UIAdExploreChest>, IRewardCatcher
{
    const string Advert = CfgAd.Chest, AdvertType = "ADT004";

    readonly FigureView _skel = new("dog-chest");
    readonly Note _way = new("") { Wrap = true, Align = Place.Top }, _left = new("") { Align = Place.Centre };
    Button _open = null!;
    List<PropData> _props = [];

    /// <summary>Whether a chest can be opened now.</summary>
    public static bool Opens(CarrierInfo car) => car._chest && GameManager.selfGame.IsAdAvailable(AdvertType);

    protected override Element View() => new Dialog("小狗的箱子", new Button("让它回家", OnConfuseClick), (_open = new AdvertButton("看短片", OnOpenClick, Kind.Main)))
    {
        // Its lid needs some room.
        new Element().Sized(0, 60),
        _skel.Sized(480, 400).Centred(),
        _way,
        _left.Centred(),
    };

    protected override void Begin()
    {
        _skel.Player?.Play(0, "daiji");
        AudioManager.PlayAudioEffect(AudioNameEnum.Voice_Dog);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnAdTicketChange, EnumEvent.OnAdAll);
    }

    public override void Refresh()
    {
        _open.Text = AdManager.Word;
        _way.Text = $"它背着箱子跟了一路。{AdManager.Way}，它就打开给你看。";
        _left.Text = $"今天还能开 {GameManager.selfGame.GetAdLeftNum(AdvertType)} 次";
    }

    void OnOpenClick()
    {
        if (_props.Count == 0) AdManager.Instance.Ask(new() { adid = Advert });
    }

    void OnConfuseClick()
    {
        if (_props.Count > 0) return;
        GameManager.network.Request("ADVERT_REWARD", new ADVERT_REWARD_Data { adid = Advert, giveup = 1 }, () => UIManager.ShowHint("小狗背着箱子，一颠一颠地回家了"));
        Hide();
    }

    public bool Catches(RewardReason why) => why == RewardReason.ADVERT_PLAY;

    /// <summary>The chest opens first.</summary>
    public void CatchReward(List<PropData> gifts, string about)
    {
        _props = [.. _props, .. gifts];
        if (_skel.Player?.Play(0, "kai", loop: false) is { } track) track.Completed = Hide;
        else Hide();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        var gifts = _props;
        _props = [];
        if (gifts.Count > 0 && GameManager.network.LoginDone) UIManager.ShowReward(gifts);
    }
}
