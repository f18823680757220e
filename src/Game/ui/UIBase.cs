using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// A panel over the whole view, as tables and <see cref="UIManager"/> know it; each one derives from <see cref="Panel{TSelf, T}"/>.
/// It is made when first shown, then only switched on and off. What it does stands in one file, how it is put together (<see cref="View"/>) in another.
/// </summary>
public abstract class UIBase : Element
{
    public UIType _type { get; internal set; }
    public CanvasLayer GetCanvas { get; private set; }
    /// <summary>Still seen, but on its way out.</summary>
    internal bool Leaves { get; set; }
    /// <summary>The player is on his way elsewhere, and has not come back to it.</summary>
    internal bool IsLeft { get; set; }

    /// <summary>The parts of the panel; called once.</summary>
    protected abstract Element View();

    protected override void OnCreated()
    {
        Add(View());
        // The search for updates comes before the tables.
        if (!ConfigManager.IsLoaded || Explains == null) return;
        var mark = new Round("signs/help", () => UIDescription.Show(Explains)) { Name = "help" };
        if (All<IExplained>(inactive: true).FirstOrDefault() is { } frame) frame.Take(mark);
        else Add(new FullWindow { mark.Pin(Place.TopRight, -28, 34) });
    }

    /// <summary>The help text that its mark opens; where there are several, the others can be reached from it.</summary>
    protected virtual string? Explains => ConfigManager.Instance._cfgHelpTexts.Find(h => h.panels.Contains($"{_type}"))?.id;

    /// <summary>Whole, whatever has made it pale before. When it goes, what moves the panel stops, and what moves in it comes to its end: nothing reaches into the next showing.</summary>
    protected override void OnActivated()
    {
        Alpha = 1;
        AtEnd(() =>
        {
            this.KillTweens();
            if (!App.Current.HasQuit) this.FinishTweensWithin();
        });
        this.Listen<string>(EnumEvent.OnTutorialQuestHint, OnTutorialQuestHint);
        App.Current.Agreed += Agree;
        AtEnd(() => App.Current.Agreed -= Agree);
    }

    /// <summary>What lies in it hears Enter first. Of the house itself nothing is agreed to, and a page keeps the key from what it covers.</summary>
    bool Agree() => GetCanvas != CanvasLayer.Normal && (Control.PressMain(this) || First<Page>() != null);

    /// <summary>A question that the player has come to by a touch in a panel goes with that panel. If the panel closes at once, it has left the question behind on purpose.</summary>
    internal static void Asks(Action takeBack)
    {
        if (App.Current.Input.Acting?.Above<UIBase>() is not { } asking || asking is UIMessageBox) return;
        asking.Call(() =>
        {
            if (asking is { IsActive: true, Leaves: false }) asking.AtEnd(() => { if (!App.Current.HasQuit) takeBack(); });
        }, 0);
    }

    /// <summary>Somebody looks for the thing of that name: <c>PointAt(hint == "store_gift" ? _buy : null)</c>. Empty when he has found it.</summary>
    protected virtual void OnTutorialQuestHint(string hint) { }

    /// <summary>A lesson is about to point at a part: a list brings it into sight.</summary>
    internal virtual void LookFor(string part) { }

    /// <summary>A hand that points at a part until another panel opens; null takes it away.</summary>
    /// <param name="goal">Where the part is to be carried.</param>
    protected void PointAt(Element? part, params Element[] goal)
    {
        _tutoHint?.Destroy();
        _tutoHint = null;
        if (part != null) Add(_tutoHint = new Hand { Target = part, Meant = part.Above<Scroll>() == null ? null : part.Says, Way = goal, Load = goal.Length > 0 && part is UIProp thing ? ConfigManager.Instance.GetCfgProp(thing.Id)?.iconRes ?? "" : "" });
    }
    Hand? _tutoHint;

    public virtual void SetCanvas(CanvasLayer canvas)
    {
        GetCanvas = canvas;
        var root = App.Current.Canvas(canvas);
        if (Parent != root) MoveTo(root);
        Position = default;
        Scale = Vector2.One;
        this.Fill();
    }

    /// <param name="what">What it is told; tables often have nothing to say.</param>
    public abstract void Open(object? what);
    internal abstract object? Asked { get; }

    /// <summary>Comes to the front of its canvas. A panel that has nothing to show just now leaves that out, and stays closed.</summary>
    protected virtual void Appear()
    {
        PointAt(null);
        EventController.Invoke(EnumEvent.OnTutorialQuestHint, "");
        // It is about something that is covered now.
        if (GetCanvas is CanvasLayer.Top or CanvasLayer.Message) Tooltip.HideAll();
        ToFront();
        Active = true;
        IsLeft = false;
    }

    /// <summary>The player closes the panel.</summary>
    public virtual void Close()
    {
        AudioManager.PlayPanel(comes: false);
        UIManager.Hide(_type);
    }

    /// <summary>By the key, or by a touch beside it: its own way out is pressed, and heard.</summary>
    protected void GoAway() => All<Round>().First(way => way.Name is "back" or "close").Tap();

    /// <summary>Switches the panel off at once; <see cref="UIManager.Hide"/> lets it leave in its own way first.</summary>
    public virtual void Hide()
    {
        EventController.Invoke(EnumEvent.OnUIHide, (int)_type);
        Active = Leaves = false;
    }

    /// <summary>Shows the present state of the model.</summary>
    public virtual void Refresh() { }

    /// <summary>
    /// Something of it has changed. While the server tells everything anew after a broken line it waits: with half of the model it would lose the place where
    /// the player was, or close. Then all panels are refreshed.
    /// </summary>
    internal void OnModelChange() { if (!GameManager.network.Retells) Refresh(); }

    /// <summary>Offers to earn the bananas that are missing by an advert, unless it would be far too few.</summary>
    public void ShowBananaBanner(int delta)
    {
        if (delta <= 0 || ConfigManager.Instance._cfgConstant.advertBanana < delta) return;
        if (GameManager.game._adAll != null) Offer();
        else GameManager.network.Request("ADVERT_GET_ALL_INFO", done: Offer);

        void Offer()
        {
            // The answer may come when the player has closed the panel.
            if (Active && !Leaves && GameManager.game.IsAdAvailable("ADT002")) UIAdBananaShortage.Show((delta, _type), GetCanvas);
        }
    }

    /// <summary>The world begins anew, as at the end of a visit.</summary>
    public virtual void ResetWorld() => Hide();
}

/// <summary>A frame with a place for the question mark.</summary>
public interface IExplained
{
    void Take(Round mark);
}

/// <summary>The part of a panel that leads it onto the screen and off again.</summary>
public interface IEntrance : INoticeBoard
{
    /// <summary>Plays the way out, then calls back.</summary>
    void Leave(Action done);
}

/// <summary>Has a free place for short messages.</summary>
public interface INoticeBoard
{
    /// <summary>Where a short message of that height covers neither name nor money.</summary>
    float MessageAt(float high);
    /// <summary>The middle of the message.</summary>
    float Middle => Engine.View.Width / 2;
}
