using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The board with the bounties of the day.</summary>
public sealed class UIDayTask : Panel<UIDayTask>
{
    ListView<Row> _items = null!;
    Empty _empty = null!;

    static List<DayTaskData> Data => GameManager.selfGame._dayTask.Town;

    protected override Element View() => new Window("悬赏", height: 1260)
    {
        new Paragraph("镇上今天缺这些，出价至少是平时的两倍。"),
        (_items = new ListView<Row> { OnFill = (row, i) => row.Show(Data[i]) }),
        (_empty = new Empty("还没有人要什么", "学会做菜、种下第一畦菜，就有人来敲门")),
        new Foot("bounties"),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(Refresh, EnumEvent.OnDayTaskChange, EnumEvent.OnPropChange);
    }

    protected override void Begin() => GameManager.network.DaytaskGetAllInfo();

    public override void Refresh()
    {
        (_items.Active, _empty.Active) = (Data.Count > 0, Data.Count == 0);
        _items.Reload(Data.Count);
    }

    /// <summary>One bounty: deliver it, or ask for another.</summary>
    sealed class Row : Part
    {
        const float Words = 176;

        readonly UIProp need = new UIProp().Box(20, 20, 136, 136);
        readonly Label desc = new("", Ink.Body) { Wrap = true, Align = Place.TopLeft };
        readonly Price bananas = new Price().At(Words, 116), clovers = new Price(Coins.Clovers).At(Words + 190, 116);
        readonly Button act = new Button("").Pin(Place.Right, -24).Sized(156, 88);
        readonly Countdown left = new Countdown().Pin(Place.Right, -24, -46);
        DayTaskData task = new();
        /// <summary>The change that the server has been reminded of.</summary>
        long due;

        public Row()
        {
            foreach (var part in new Element[] { need, desc.Box(Words, 18, 520, 92), bananas, clovers, act, left }) Add(part);
            left.Over = Renew;
        }

        void Renew()
        {
            if (due == task.rms) return;
            due = task.rms;
            GameManager.network.DaytaskRefreshDone(task.dtid, wanted: false);
        }

        public override string Says => desc.Text;
        protected override Vector2 Natural => new(0, 176);
        protected override float Spill => 3;

        public void Show(DayTaskData task)
        {
            this.task = task;
            if (task.Row is not { } row) return;
            int have = GameManager.selfGame._bag.GetPropAmount(row.needItem);
            need.Show(row.needItem);
            need.Amount = task.status == BountyStatus.Done ? Numbers.Of(task.num) : Numbers.Part(have, task.num);
            (bananas.Amount, clovers.Amount) = (task.reward.T1.GetValueOrDefault(Coins.Bananas), task.reward.T1.GetValueOrDefault(Coins.Clovers));
            bool open = task.status == BountyStatus.Open, changing = task.status == BountyStatus.Changing;
            desc.Text = changing ? "这张撕下来了，新的正在路上" : GameTexts.ToColoredString(row.Desc);
            need.Alpha = changing ? 0.4f : 1;
            bananas.Active = clovers.Active = !changing;
            left.Active = changing;
            if (changing) left.Left = (task.rms - GameManager.selfGame._serverTimestamp) / 1000.0;
            // Its time was over before anybody looked.
            if (changing && left.Left <= 0) Renew();
            act.Active = task.status != BountyStatus.Done;
            act.Pin(Place.Right, -24, changing ? 26 : 0);
            (act.Text, act.Kind) = changing ? ("马上换", Kind.Plain) : task.IsReady ? ("交付", Kind.Plain) : ("换一个", Kind.Plain);
            act.Why = open && !task.IsReady && GameManager.selfGame._dayTask.IsLast ? "眼下没有别的悬赏可换" : null;
            act.Name = task.dtid;
            act.Tapped = changing ? Hurry : task.IsReady ? () => GameManager.network.DaytaskReward(task.dtid) : Change;
            Ground = open ? task.IsReady ? Pal.Honey.Light : Pal.Cream.Light : Pal.Sand.Light;
            Repaint();
        }

        SKColor Ground { get; set => Show(ref field, value); }

        void Change() => Ask("是否要刷新这个悬赏？\n新的要过半小时才贴出来。", "换一个", id => GameManager.network.DaytaskRefresh(id));

        /// <summary>While the player thinks, the row may come to show another one, and a new day brings new ones.</summary>
        void Ask(string question, string yes, Action<string> act, PropData? cost = null)
        {
            var (id, status) = (task.dtid, task.status);
            MessageBox.Ask("", question, yes, () => { if (Data.Exists(t => t.dtid == id && t.status == status)) act(id); }, cost: cost, lacks: () => UIDiamondShortage.Show(null));
        }

        void Hurry()
        {
            var price = ConfigManager.Instance._cfgConstant.dayTaskRefreshCost;
            var (currency, amount) = price.First();
            Ask($"是否花费{StaticData.GetCurrencyText(price)}立即刷新悬赏？", "马上换", id => GameManager.network.DaytaskRefreshDone(id), new(currency, amount));
        }

        protected override void Paint(SKCanvas c)
        {
            Ink.Fill(c, Rect, 26, Ground);
            Ink.Rim(c, Rect, 26, task.status == BountyStatus.Done ? Pal.Sand.Dark : Pal.Ink);
            if (task.status == BountyStatus.Done) Ink.Tick(c, Rect.Right - 100, Rect.MidY);
        }
    }
}
