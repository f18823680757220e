using Lamplight.Rules;
using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>Clerks who got lost on a trip. They find home by themselves; somebody who knows the way brings them at once.</summary>
public sealed class UIExploreLost : Panel<UIExploreLost>
{
    ListView<LostRow> _items = null!;
    readonly Empty _empty = new("一只也没走丢", "大家都认得回家的路");
    List<AgentClerkData> _data = [];

    /// <summary>Those who can still be brought home.</summary>
    public static List<AgentClerkData> Lost => [.. GameManager.selfGame.Apartment._clerks.Values.Where(c => c.IsLost && LostRow.LeftOf(c) > 0)];

    protected override Element View() => new Window("走丢的毛球", height: 1500)
    {
        new Element
        {
            new Picture("explore/find-lost").Fill(),
            new Label("夜路有点长，\n它们会自己慢慢走回来。\n等不及，就请认路的人去接。", Ink.Note, true) { Colour = Pal.Cream.Light }.Box(40, 60, 380, 180),
        }.Sized(828, 360).Centred(),
        (_items = new ListView<LostRow> { Gap = 16, OnFill = (row, i) => row.Show(_data[i], OnFindClick) }),
        _empty,
        new Foot("lost"),
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnClerkLost, Refresh);
        EverySecond(Refresh);
    }

    public override void Refresh()
    {
        var now = Lost;
        if (now.SequenceEqual(_data)) _items.Refresh();
        else _items.Reload((_data = now).Count);
        _empty.Active = _data.Count == 0;
    }

    static void OnFindClick(AgentClerkData clerk)
    {
        int price = clerk.ClerkConfig!.lostCost;
        if (!GameManager.selfGame.MoneyCheck(Coins.Bananas, price)) { UIManager.ShowHint("香蕉不足", 3); return; }
        MessageBox.Ask("", $"确定要花费{price}香蕉找回{clerk.Name}吗？", "找回", () => GameManager.network.ClerkFindBack(clerk.gID, () => UIManager.ShowHint($"{clerk.Name}回来了")), cost: new(Coins.Bananas, price));
    }

    /// <summary>Somebody who is lost, how long he still needs, and what it costs to fetch him.</summary>
    sealed class LostRow : Part
    {
        readonly UIAgentInfo figure = new UIAgentInfo().Box(20, 10, 170, 170);
        readonly Strong name = new Strong("").At(210, 24);
        readonly Note left = new Note("").At(210, 78);
        readonly Bar progress = new Bar(tone: Pal.Sky).Fill(210, 134, 300, 34);
        readonly Button find = new Button("", icon: "icons/M1").Pin(Place.Right, -24).Sized(240, 88);
        AgentClerkData? clerk;

        public LostRow()
        {
            foreach (var part in new Element[] { figure, name, left, progress, find }) Add(part);
        }

        protected override Vector2 Natural => new(0, 190);

        static double TotalOf(AgentClerkData clerk) => clerk.ClerkConfig!.lostTm * 60.0;
        /// <summary>Seconds until he is home by himself.</summary>
        public static double LeftOf(AgentClerkData clerk) => TotalOf(clerk) - (GameManager.selfGame._serverGameTimestamp - clerk._lostTime) / 1000.0;

        public void Show(AgentClerkData who, Action<AgentClerkData> finds)
        {
            if (clerk != who) figure.Show(AgentType.Clerk, who.gID);
            clerk = who;
            (name.Text, left.Text) = (who.Name, LeftOf(who) > 0 ? $"{Numbers.Left(LeftOf(who))} 后自己到家" : "已经到门口了");
            progress.Value = 1 - LeftOf(who) / TotalOf(who);
            int price = who.ClerkConfig!.lostCost;
            (find.Text, find.TooDear, find.Tapped) = ($"{price} 找回", !GameManager.selfGame.MoneyCheck(Coins.Bananas, price), () => finds(who));
        }

        protected override void Paint(SKCanvas c) => Ink.Fill(c, Rect, 28, Pal.Sand.Light);
    }
}
