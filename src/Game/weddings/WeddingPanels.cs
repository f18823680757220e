using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Asks once more before the roof is decked out.</summary>
public sealed class UIWeddingConfirm : Panel<UIWeddingConfirm, string>
{
    readonly Price _cost = new() { Due = true };
    readonly UIAgentInfo _one = new UIAgentInfo { View = { Flip = true } }.Box(276, 186, 180, 210), _other = new UIAgentInfo().Box(372, 186, 180, 210);
    Print _image = null!;
    Window _window = null!;
    Button _btnConfirm = null!;

    protected override Element View() => _window = new Dialog("", new Button("再想想", Close),
        _btnConfirm = new Button("就这样办", OnConfirmClick, Kind.Main) { Costs = true }) { (_image = new Print { _one, _other }).Sized(828, 420).Centred(), _cost.Centred() };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnWeddingChange, EnumEvent.OnCurrencyChange);
    }

    public override void Refresh()
    {
        if (ConfigManager.Instance.GetCfgShopGoods(What) is not { } goods || GameManager.game.WeddingState != WeddingData.Step.Theme) { Gone(); return; }
        (_window.Title, _image.Source) = (goods.Title, $"pictures/{goods.wedId}-wide");
        (_cost.Currency, _cost.Amount) = (goods.CurrencyID, goods.CurrencyNum);
        if (ConfigManager.Instance.GetCfgWedding(goods.wedId) is { } theme && GameManager.game._curWedding is { } wedding)
        {
            Dress(_one, wedding.lodger1);
            Dress(_other, wedding.lodger2);
            void Dress(UIAgentInfo who, string lodger) { if (ConfigManager.Instance.GetCfgLodger(lodger) is { } row) who.ShowLodgerWithCloth(lodger, theme.DressOf(row)); }
        }
        _btnConfirm.Why = _cost.TooDear ? $"{ConfigManager.Instance.GetCfgProp(goods.CurrencyID)?.Name}不足" : null;
    }

    void OnConfirmClick()
    {
        Close();
        GameManager.network.ShopBuyGoodS(What, 1);
    }
}

/// <summary>He is on his way to ask.</summary>
public sealed class UIWedHint : Panel<UIWedHint>
{
    readonly Paragraph _text = new() { Align = Place.Top };
    readonly UIAgentInfo _one = new UIAgentInfo { View = { Flip = true } }.Box(200, 110, 260, 284), _other = new UIAgentInfo().Box(386, 110, 260, 284);

    protected override Element View() => new Dialog("求婚", new Button("等一会儿", Close), new Button("去看看", OnGoClick, Kind.Main)) { new Print("pictures/proposal") { _one, _other }.Sized(828, 420).Centred(), _text };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnWeddingChange, Refresh);
    }

    public override void Refresh()
    {
        if (GameManager.game._curWedding is not { State: WeddingData.Step.Propose } wedding) { Gone(); return; }
        _text.Text = $"{WeddingTalks.NameOf(wedding.lodger1)}要求婚啦,快去{WeddingTalks.NameOf(wedding.lodger2)}房间看看！";
        _one.Show(AgentType.Lodger, wedding.lodger1).PlaySkel("ronghe/songliwu");
        _other.Show(AgentType.Lodger, wedding.lodger2);
    }

    void OnGoClick()
    {
        Close();
        WeddingTalks.Next?.Go();
    }
}

/// <summary>He gives the ring, and gets an answer.</summary>
public sealed class UIProposeAni : PrizePanel<UIProposeAni, object?>
{
    protected override Prize? PrizeFor(object? _)
    {
        // One of the two may have moved out while they spoke.
        if (GameManager.game._curWedding is not { State: WeddingData.Step.Propose } wedding) return null;
        AudioManager.PlayAudioEffect(AudioNameEnum.Wedding);
        var one = new UIAgentInfo { View = { Flip = true } }.Show(AgentType.Lodger, wedding.lodger1).Fill(0, 20, 210, 0);
        var other = new UIAgentInfo().Show(AgentType.Lodger, wedding.lodger2).Fill(210, 20, 0, 0);
        var ring = new Picture(WeddingTalks.RingPicture).Sized(90, 90).Pin(Place.Top, -45, 210);
        one.PlaySkel("ronghe/songliwu");
        ring.MoveToX(ring.Position.X + 80, 1.4f, Ease.InOutQuad).Then(() => other.PlaySkel("jichu/kaixin"));
        return new Prize("答应了", new Element { one, other, ring }, "我愿意", $"{WeddingTalks.NameOf(wedding.lodger1)}和{WeddingTalks.NameOf(wedding.lodger2)}要结婚了", word: "恭喜", moment: Moment.Marriage);
    }

    public override void Hide()
    {
        base.Hide();
        WeddingTalks.Promised();
    }
}
