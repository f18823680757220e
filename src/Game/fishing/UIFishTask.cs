using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The board in the camp: one fish is wanted each day. Another one hangs there after an advert.</summary>
public sealed class UIFishTask : Panel<UIFishTask>
{
    const string AdId = CfgAd.Bounties, AdType = "ADT012";

    readonly Element _board = new Element().Sized(924, 700);
    readonly FigureView _skelFish = new FigureView().Box(136, 176, 360, 220);
    readonly Label _taskItem = new Label("", Ink.Strong, true) { Align = Place.Centre }.Box(100, 404, 420, 50);
    readonly UIProp _rewardItem = new UIProp { TakesTouch = false }.Box(652, 144, 156, 156);
    readonly Price _clovers = new Price(Coins.Clovers).Box(660, 530, 150, 48);
    readonly Picture _stamp = new Picture("fishing/bounty-done") { Turn = -12 }.Box(330, 380, 220, 220);
    readonly Paragraph _desc = new() { Align = Place.Top };
    readonly Empty _empty = new("今天没有人要鱼", "有了鱼竿和鱼塘，这里就会贴上悬赏");
    Button _btnGive = null!, _refreshBtn = null!;
    Row _actions = null!;

    static DayTaskData? Task => GameManager.selfGame._dayTask.Fish;

    protected override Element View()
    {
        _board.Add(new Picture("fishing/bounty").Fill());
        foreach (var part in new Element[] { _skelFish, _taskItem, _rewardItem, _clovers, _stamp }) _board.Add(part);
        return new Window("钓鱼悬赏", height: 1240)
        {
            _board.Centred(),
            _desc,
            _empty,
            new Space(),
            new Foot("pond"),
            (_actions = new Row(24, equal: true) { (_refreshBtn = new AdvertButton("换一个", OnRefreshClick)).Sized(0, 112), (_btnGive = new Button("交付", OnGiveClick, Kind.Main) { Costs = true }).Sized(0, 112) }),
        };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnAdRewarded, EnumEvent.OnAdAll, EnumEvent.OnDayTaskChange, EnumEvent.OnPropChange);
    }

    protected override void Begin()
    {
        GameManager.network.DaytaskGetAllInfo();
        if (GameManager.selfGame._adAll == null) GameManager.network.Request("ADVERT_GET_ALL_INFO");
    }

    public override void Refresh()
    {
        var task = Task;
        (_board.Active, _desc.Active, _empty.Active) = (task != null, task != null, task == null);
        _actions.Active = task?.status == BountyStatus.Open;
        if (task?.Row is not { } row) return;
        var fish = ConfigManager.Instance.GetCfgFish(row.needItem);
        if (fish != null) _skelFish.Show(fish.data, "default");
        _skelFish.Player?.Play(0, "daiji");
        int have = GameManager.selfGame._bag.GetPropAmount(row.needItem);
        var name = ConfigManager.Instance.GetCfgProp(row.needItem)?.Name ?? "";
        _rewardItem.Show(new PropData(ConfigManager.Instance.GetCurrencyProp(Coins.Bananas), task.reward.T1.GetValueOrDefault(Coins.Bananas)));
        _clovers.Amount = task.reward.T1.GetValueOrDefault(Coins.Clovers);
        bool done = task.status == BountyStatus.Done;
        _stamp.Active = done;
        _taskItem.Text = done ? name : $"{name}({Numbers.Part(have, task.num)})";
        _desc.Text = done ? "今天的悬赏都完成了，明天再来吧~" : GameTexts.ToColoredString(row.Desc);
        _btnGive.Why = have >= task.num ? null : "鱼还不够，去塘边坐一会儿";
        _refreshBtn.Active = GameManager.selfGame.IsAdAvailable(AdType);
    }

    void OnGiveClick() => GameManager.network.DaytaskReward(Task!.dtid, () =>
    {
        UIManager.ShowHint("钓鱼悬赏已全部完成", 3);
        Close();
    });

    void OnRefreshClick()
    {
        // At midnight another one hangs there.
        void Ask() { if (Task is { } now) AdManager.Instance.Ask(new() { adid = AdId, taskId = now.dtid }); }
        Ui.MessageBox.Ask("钓鱼悬赏", AdManager.Skips ? $"{AdManager.Way}，换一张悬赏？" : "是否看个广告来刷新钓鱼悬赏?", AdManager.Word, Ask);
    }
}
