using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Welcomes somebody who has just moved in: who he is and what he brings, then his thanks.</summary>
public sealed partial class UINewLodger : Panel<UINewLodger, string>
{
    bool thanked, brings;

    protected override void Begin()
    {
        (thanked, brings) = (false, Lodger.checkInGiveCurMap.Count > 0 && GameManager.game.Apartment._back != What);
        AudioManager.PlayCustomAudioEffect("ZhenGuiDaoJu");
        _arrival.Onward = _button;
        _button.Enabled = false;
        Call(() => _button.Enabled = true, 0.15f);
        Motion.FadeIn(_name, 0.5f).After(0.15f);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        OnBack(_button.Tap, enter: true);
    }

    CfgLodger Lodger => ConfigManager.Instance.GetCfgLodger(What)!;
    int Owned => GameManager.game.GetCurrency(_purse.Currency);

    static readonly string[] thanks =
    [
        "{NickName}的灯一直亮着，我就知道来对了。", "箱子先放下，回忆有点重，我慢慢搬。", "钥匙沉甸甸的，像有人等了我很久。",
        "听说{NickName}的走廊会唱歌，今晚我就听听。", "窗朝哪边都行，有人说晚安就好。", "门口的地垫是新的吧？我先擦擦脚。",
    ];

    public override void Refresh()
    {
        var row = Lodger;
        _arrival.Show(row);
        _name.Text = row.Name;
        var room = GameManager.game.Apartment.GetLodgerRoom(row.ID);
        _place.Text = room != null ? $"{row.Job}，搬进 {room.Number} 室" : row.Job;
        Fill(_currency1, row.checkInGiveCurMap);
        if (room != null) Fill(_currency2, new() { [Coins.Bananas] = GameManager.game.Apartment.GetUnitRent(room) }, "/次");
        else Fill(_currency2, row.money, "/次起");
        // It has his gift already, and shows it when the player takes it.
        _purse.Active = brings;
        _purse.Currency = row.checkInGiveCurMap.Keys.FirstOrDefault(Coins.Bananas);
        _purse.Amount = Math.Max(0, Owned - (thanked ? 0 : row.checkInGiveCurMap.GetValueOrDefault(_purse.Currency)));
        _thanks.Text = $"「{GameTexts.GetPatternText(thanks[(room?.id ?? row.ID) % thanks.Length])}」";
        ShowPage();
    }

    static void Fill(Row row, OrderedDictionary<string, int> amounts, string unit = "") => row.Refill(amounts.Select(a => new Price(a.Key, a.Value) { Unit = unit }));

    void ShowPage()
    {
        _gift.Active = !thanked && brings;
        _thanks.Active = thanked || !brings;
        _rent.Active = _thanks.Active && Lodger.money.Count > 0;
        _button.Text = thanked || !brings ? "欢迎回家" : "收下见面礼";
    }

    public void OnClick()
    {
        if (!brings || thanked) { Close(); return; }
        thanked = true;
        foreach (var price in _currency1.All<Price>())
            UIManager.ShowMoneyEffect(true, new(price.ScreenRect.Left, price.ScreenRect.MidY), () => _purse.Amount = Owned, 5, currency: price.Currency);
        ShowPage();
    }

    public override void Hide()
    {
        base.Hide();
        EventController.Invoke(EnumEvent.OnTutorialQuestRefresh);
        EventController.Invoke(EnumEvent.OnTutorialCheckIn);
    }
}
