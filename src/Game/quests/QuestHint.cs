using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The next thing to do, on the main screen: how far it is, what it pays, and the one honey button.</summary>
public sealed class QuestHint : Plate
{
    const float Words = 122;

    readonly Picture icon = new Picture().Box(28, 26, 64, 64);
    readonly Label text = new("", Ink.Body, true) { Cuts = true }, progress = new("", Ink.Body, true);
    readonly Bar bar = new();
    readonly Price reward = new();
    readonly Button button;

    public QuestHint(Action tapped, bool main = true) : base(tapped)
    {
        (Body, Name) = (Body.Floating, "next");
        button = new Button("前往", tapped, main ? Kind.Main : Kind.Plain);
        foreach (var part in new Element[] { new Disc().Box(18, 16, 84, 84), icon, text, progress, bar, reward.Pin(Place.Right, -194, 0), button.Sized(156, 88).Pin(Place.Right, -14, 0) }) Add(part);
    }

    public CfgAchive? Task { get; private set; }
    /// <summary>The task, or all of its chapter, is done.</summary>
    public bool Finished { get; private set; }

    /// <summary>Only its sign and how far it is, as long as nothing waits to be fetched: what stands behind it is seen.</summary>
    public bool Slim
    {
        get => field && !Finished;
        set
        {
            if (field == value || Task == null) return;
            field = value;
            Show(Task, false);
        }
    }

    /// <param name="reward">The gift of the chapter waits.</param>
    public void Show(CfgAchive task, bool reward)
    {
        bool other = Task != task || !Active;
        // First what the task before has brought is heard.
        if (Task != null && Task != task && IsActive) AudioManager.PlayAudioEffect(AudioNameEnum.QuestHint, delayTime: 0.6f);
        (Task, Finished) = (task, reward || task.Status != AchiveStatus.UNREADY);
        icon.Source = reward ? "signs/gift-box" : task.Sign;
        text.Text = reward ? TaskLists.Chapter?.Name + "，都做完了" : task.Words;
        bool counts = !reward && task.Count != "";
        bar.Set(task.Done, task.statValue);
        progress.Text = Numbers.Part(task.Done, task.statValue);
        bar.Active = progress.Active = counts;
        var pay = reward ? null : task.Pay;
        this.reward.Active = pay != null;
        if (pay != null) (this.reward.Currency, this.reward.Amount) = (pay.itemType, pay.itemNum);
        text.Active = button.Active = !Slim;
        if (Slim) this.reward.Active = bar.Active = false;
        this.Sized(!Slim ? ((Element)Parent!).Width : counts ? 236 : 120, Height);
        float room = Width - Words - 206 - (pay == null ? 0 : this.reward.Width + 20);
        text.Box(Words, counts ? 14 : 34, room, 48);
        bar.Box(Words, 70, room - 90, 22);
        progress.Box(Slim ? Words : Words + room - 78, Slim ? 37 : 60, 90, 42);
        // Steps of the guided tasks are paid here; everything else is fetched from its panel.
        button.Text = !Finished ? "前往" : reward || task.Type != AchiveType.Tutorial ? "去领取" : "领取";
        Active = true;
        if (!other) return;
        this.FinishTweens();
        Scale = new(0.9f);
        this.ScaleTo(1, 0.3f, Ease.OutBack);
    }

    /// <summary>Ground of the sign.</summary>
    sealed class Disc : Part
    {
        protected override void Paint(SkiaSharp.SKCanvas c) => Ink.Disc(c, Width / 2, Height / 2, Width / 2, Pal.Honey.Light);
    }
}
