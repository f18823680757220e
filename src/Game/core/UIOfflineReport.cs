using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Somebody took bananas while the player was away, or brought them back.</summary>
public sealed class UIOfflineReport : Panel<UIOfflineReport, NPC_LOAN_Data>
{
    readonly UIAgentInfo _who = new UIAgentInfo().Sized(300, 300).Centred();
    readonly Picture _moneyTrans = new Picture(Ink.Icon(Coins.Bananas)).Sized(96, 96);
    readonly Label _money = new("", Ink.Big, true);
    readonly Paragraph _text = new() { Align = Place.Top };
    Button _button = null!;

    protected override Element View() => new Dialog("不在家的时候", _button = new Button("", Close, Kind.Main)) { _who, new Row(16) { _moneyTrans, _money }.Centred(), _text };

    protected override void Begin()
    {
        GameManager.selfGame._loans.Remove(What);
        AudioManager.PlayAudioEffect(AudioNameEnum.Voice_Offline);
    }

    public override void Refresh()
    {
        bool lost = What.money < 0;
        _who.Show(AgentType.Thief, What.cid);
        (_money.Text, _money.Colour) = (lost ? $"-{Numbers.Of(-What.money)}" : Numbers.Gain(What.money), lost ? Pal.Brick.Dark : Pal.Ink);
        _text.Text = lost ? $"{_who.Who?.Name}来过，借走一点香蕉。桌上留了张欠条：三天后一定还。" : $"{_who.Who?.Name}把借走的香蕉放在门口了。纸条上写着：谢谢你没多问。";
        _button.Text = lost ? "知道了" : "收下";
    }

    public override void Close()
    {
        if (What.money > 0) UIManager.ShowMoneyEffect(true, InView.MiddleOf(_moneyTrans), count: 5, burst: 0);
        base.Close();
        GameManager.selfGame.ProceedPopup();
    }
}
