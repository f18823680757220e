using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A short film, or a ticket for one, and the cat boat has less far to go.</summary>
public sealed class UIAdCatBoatSpeed : Panel<UIAdCatBoatSpeed>
{
    const string _adType = "ADT006", _adId = CfgAd.Boat;

    readonly Label _timeTxt = new("", Ink.Strong, true), _shipTxt = new("", Ink.Big, true);
    readonly Note _leftTxt = new();
    Button _btnAd = null!;

    static CatBoatData Boat => GameManager.selfGame.catBoat;

    protected override Element View() => new Dialog("顺风船", new Button("再等等", Close), _btnAd = new AdvertButton("", OnAdClick, Kind.Main))
    {
        new Element { new Print("adverts/boat-fast").Fill(), _timeTxt.Box(40, 60, 340, 48), _shipTxt.Box(40, 120, 340, 72) }.Sized(828, 330).Centred(),
        _leftTxt.Centred(),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        EverySecond(ShowTime);
        this.Listen(Refresh, EnumEvent.OnAdTicketChange, EnumEvent.OnAdAll);
    }

    public override void Refresh()
    {
        _timeTxt.Text = $"早到 {Numbers.Span((ConfigManager.Instance.GetCfgAd(_adType)?.minute.FirstOrDefault() ?? 0) * 60)}";
        _btnAd.Text = AdManager.Word;
        int left = GameManager.selfGame.GetAdLeftNum(_adType);
        (_leftTxt.Text, _leftTxt.Active) = ($"剩余次数：{left}", left > 0);
        ShowTime();
    }

    void ShowTime()
    {
        if (Boat.IsAppear || Boat._intervalTime <= 0) Close();
        else _shipTxt.Text = Numbers.Left(Boat._intervalTime);
    }

    void OnAdClick()
    {
        AdManager.Instance.Ask(new() { adid = _adId }, late: "船自己先到了，这次机会还留着");
        Close();
    }
}
