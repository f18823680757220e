using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The outing that runs: who is along, and when they are back.</summary>
public sealed class UIActivityTime : Panel<UIActivityTime>
{
    readonly OutingCard _activity = new();
    readonly Note _contentText = new("");
    readonly Label _timeText = new("", Ink.Big, true);
    readonly Row _lodgers = new(12);

    static ApartmentData House => GameManager.selfGame.Apartment;

    protected override Element View() => new Window("正玩着呢", height: 1240)
    {
        _activity,
        _contentText.Centred(),
        _timeText.Centred(),
        _lodgers.Centred(),
        new Space(),
        new Row(24, equal: true) { new Button("就到这里吧", OnCancelClick).Sized(0, 112), new Button("去看看", OnVisitClick, Kind.Main, "signs/outing").Sized(0, 112) },
    };

    protected override void OnActivated()
    {
        base.OnActivated();
        EverySecond(ShowTime);
    }

    public override void Refresh()
    {
        if (House.OutingRow is not { } row) { Hide(); return; }
        _activity.Show(row, House.Outing.lids);
        _contentText.Text = row.InDoor ? "正在室内活动" : "正在外出活动";
        _lodgers.Refill();
        foreach (var lodger in House.Outing.lids)
            if (Portrait.Of(AgentType.Lodger, lodger) is { } who) _lodgers.Add(new Avatar(new Face(who.Figure, who.Skins)).Sized(120, 120));
        ShowTime();
    }

    void ShowTime()
    {
        if (!House.IsOutingOn) { Hide(); return; }
        _timeText.Text = Numbers.Left(House.OutingLeft);
    }

    void OnVisitClick()
    {
        Close();
        Visit();
    }

    /// <summary>To where they are.</summary>
    internal static void Visit()
    {
        GameRenderManager.Instance.ShowArea(House.OutingArea);
        GameRenderManager.Instance.ResetCamera(House.OutingMiddle);
    }

    void OnCancelClick() => Ui.MessageBox.Ask("就到这里吧", "确认取消当前活动？花掉的香蕉不会回来。", "散场", () => GameManager.network.SchemeCancelActivity(Hide));
}

/// <summary>A car crosses the view with all who go along, in front of those who stay, where nobody stands: they drive off, or come back.</summary>
public sealed class UIActivityEffect : Panel<UIActivityEffect, (List<string> Lodgers, Action? Back)>
{
    const float Seconds = 3, Wide = 1066, Lane = 1170, Aside = 0.25f;

    readonly OutingCar _car = new OutingCar().Sized(Wide, 546);

    /// <param name="back">They come home; called when they are there.</param>
    public static void Show(List<string> lodgers, Action? back = null) => Show((lodgers, back));

    protected override Element View() => new Element { _car }.Fill();

    /// <summary>The main panel makes room for it, and cannot be touched unseen.</summary>
    UIApartment? _aside;

    /// <summary>It does not drive on through the corridors.</summary>
    protected override void OnActivated()
    {
        base.OnActivated();
        this.Listen(EnumEvent.OnAreaChange, Hide);
        OnBack(Hide);
    }

    protected override void Begin()
    {
        bool leaves = What.Back == null;
        _car.Seat(What.Lodgers, drives: true);
        _car.Scale = new(leaves ? 1 : -1, 1);
        AudioManager.PlayCustomAudioEffect("Audio/Ogg0308/CarLeave");
        // The other way it is mirrored, and counts from its other end.
        var (left, right) = leaves ? (Engine.View.Seen.Left - Wide - 40, Engine.View.Seen.Right) : (Engine.View.Seen.Left, Engine.View.Seen.Right + Wide + 40);
        _car.Position = new(leaves ? right : left, Lane);
        _car.MoveToX(leaves ? left : right, Seconds, leaves ? Ease.InQuad : Ease.OutQuad).Then(Hide);
        _aside = UIApartment.Shown;
        _aside?.Touchable = false;
        _aside?.FadeTo(0, Aside);
    }

    /// <summary>They are there, or the player has gone elsewhere meanwhile.</summary>
    public override void Hide()
    {
        base.Hide();
        _aside?.Touchable = true;
        _aside?.FadeTo(1, Aside);
        _aside = null;
        var back = What.Back;
        What = default;
        back?.Invoke();
    }
}
