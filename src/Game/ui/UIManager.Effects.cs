using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

partial class UIManager
{
    const float Coin = 64, Thing = 100;

    EnumArea _area;
    bool _quiet;

    /// <summary>Rings spread from touches. Who takes a picture of the screen does without.</summary>
    public static bool ClickEffectOn { get => !App.Current.Single<UIManager>()._quiet; set => App.Current.Single<UIManager>()._quiet = !value; }

    /// <summary>What hung over the old place has nothing to do with the new one.</summary>
    void OnAreaChange()
    {
        Tooltip.HideAll();
        foreach (var flying in App.Current.Canvas(CanvasLayer.Message).All<UIEffectFly>()) flying.Destroy();
        foreach (var number in App.Current.Canvas(CanvasLayer.Normal).All<UINumAni>()) number.Destroy();
        var area = GameRenderManager.Instance.CurrentAreaType;
        if (_area != EnumArea.NONE && _area != area && !TramCurtain.Covers) Curtain.Open(patient: area == EnumArea.Wedding, onward: true);
        _area = area;
    }

    /// <summary>A number has risen: small arrows climb beside it.</summary>
    public static void ShowRise(Element number)
    {
        if (Motion.Less) return;
        var (at, side) = (number.ScreenRect, 150);
        var arrows = new FigureView("levelup") { TakesTouch = false }.Box(at.Right - side / 4, at.MidY - side * 0.6f, side, side);
        var rise = arrows.Player?.Play(0, "daiji", loop: false);
        App.Current.Canvas(CanvasLayer.Message).Add(arrows);
        arrows.Call(arrows.Destroy, rise?.Length ?? 0);
    }

    // ---- to the purse and out of it ---------------------------------------------------------------

    static Purse? PurseOf(string currency)
    {
        Purse? seen = null;
        foreach (var part in Enum.GetValues<CanvasLayer>().SelectMany(layer => App.Current.Canvas(layer).All<Element>()))
            // A page lies over all that comes before it.
            if (part is Page) seen = null;
            else if (part is Purse purse && purse.Currency == currency && View.Seen.Contains(purse.ScreenRect.MidX, purse.ScreenRect.MidY)) seen = purse;
        return seen;
    }

    /// <summary>The player sees how much he has of it.</summary>
    internal static bool HasPurse(string currency) => PurseOf(currency) != null;

    /// <summary>Where the player sees how much of a currency he has: in the front panel that shows it. Without one, over the edge of the window.</summary>
    public static Vector2 GetMoneyPosition(string currency = Coins.Bananas) => PurseOf(currency) is { } purse ? InView.MiddleOf(purse.Coin) : new(View.Seen.Left + 60, View.Seen.Top - 60);
    /// <summary>The same as a point of the scene.</summary>
    public static Vector2 GetUIMoneyWorldPosition() => App.Current.World.Camera.ToWorld(GetMoneyPosition());

    /// <summary>Coins fly from a point of the view into the purse, or from there to the point.</summary>
    /// <param name="callback">When the first one has arrived.</param>
    /// <param name="burst">How far they spring apart before they set out.</param>
    /// <param name="interval">Seconds from one to the next.</param>
    public static void ShowMoneyEffect(bool toMoney, Vector2 target, Action? callback = null, int count = 6, float burst = 90, float interval = 0.04f, string currency = Coins.Bananas)
    {
        for (int i = 0; i < count; i++)
        {
            var first = i == 0 ? callback : null;
            if (toMoney) UIEffectFly.Fly(Ink.Icon(currency), target, () => GetMoneyPosition(currency), () => { Arrive(currency); first?.Invoke(); }, burst, i * interval, Coin);
            else UIEffectFly.Fly(Ink.Icon(currency), GetMoneyPosition(currency), () => target, first, 0, i * interval, Coin);
        }
    }

    /// <summary>Nothing flies over what the player is reading.</summary>
    /// <param name="worldPos">A point of the scene.</param>
    public static void ShowMoneyEffectWorld(bool toMoney, Vector2 worldPos, Action? callback = null, int count = 6, float burst = 90, float interval = 0.04f, string currency = Coins.Bananas)
    {
        if (GetAllActiveUI().Any(panel => panel.First<Overlay>() != null || panel.First<Page>() != null)) { Arrive(currency); callback?.Invoke(); }
        else ShowMoneyEffect(toMoney, App.Current.World.Camera.ToScreen(worldPos), callback, count, burst, interval, currency);
    }

    static void Arrive(string currency)
    {
        if (PurseOf(currency) is { } purse) purse.Coin.PunchScale(0.25f, 0.3f);
        EventController.Invoke(EnumEvent.BananaFlyEnd);
    }

    // ---- things -----------------------------------------------------------------------------------

    /// <summary>A thing flies to the purse, or from there to a point.</summary>
    /// <param name="picture">Its name, or the id of the thing.</param>
    public static void ShowItemEffect(string picture, bool toMoney, Vector2 target, Action? callback = null, float burst = 90, float delay = 0)
    {
        if (toMoney) UIEffectFly.Fly(Ink.Icon(picture), target, () => GetMoneyPosition(), () => { Arrive(Coins.Bananas); callback?.Invoke(); }, burst, delay, Thing);
        else ShowItemEffectCustom(picture, GetMoneyPosition(), target, callback, 0, delay);
    }

    /// <summary>From one point of the view to another.</summary>
    public static void ShowItemEffectCustom(string picture, Vector2 from, Vector2 to, Action? callback = null, float burst = 90, float delay = 0, float side = Thing, bool spins = false) =>
        UIEffectFly.Fly(Ink.Icon(picture), from, () => to, callback, burst, delay, side, spins);

    // ---- numbers ----------------------------------------------------------------------------------

    /// <summary>A number rises from a thing or from over somebody's head, and goes along with him.</summary>
    /// <param name="aside">In pixels from the point over it.</param>
    public static void ShowNumAni(Node target, NumAniType aniType, int addNum, Vector2 aside = default) =>
        App.Current.Canvas(CanvasLayer.Normal).Add(new UINumAni(() => Over(target) + aside, aniType, addNum));

    /// <summary>What they say to each other hangs over their heads.</summary>
    static readonly Vector2 belowWords = new(0, 190);

    /// <summary>Somebody likes those beside him better now.</summary>
    public static void ShowCloser(Node target, int gain) =>
        App.Current.Canvas(CanvasLayer.Normal).Add(new UINumAni(() => Over(target) + belowWords, $"好感{Numbers.Gain(gain)}", size: Ink.Strong, icon: "signs/heart-full"));

    static Vector2? Over(Node target) => !target.IsActive || target.Hidden ? null : InView.Of(target) is var place ? new(place.MidX, place.Top) : null;

    /// <summary>So much has been picked up at a point of the scene: coins fly from there, and the number rises.</summary>
    public static void ShowCollected(string currency, Vector2 worldPos, int amount)
    {
        ShowMoneyEffectWorld(true, worldPos, count: Math.Clamp(amount / 200, 1, 10), burst: amount < 400 ? 0 : 90, currency: currency);
        App.Current.Canvas(CanvasLayer.Normal).Add(new UINumAni(() => App.Current.World.Camera.ToScreen(worldPos + Vector2.UnitY), Numbers.Gain(amount), icon: Ink.Icon(currency)));
    }
}
