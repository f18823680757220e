using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Through it every panel is shown and hidden. There is one of each type.</summary>
public sealed partial class UIManager
{
    static readonly Dictionary<UIType, Type> classes = Enum.GetValues<UIType>().Distinct()
        .Select(t => (Type: t, Class: typeof(UIManager).Assembly.GetType("Lamplight.Game.UI" + NameOf(t))))
        .Where(t => t.Class?.IsSubclassOf(typeof(UIBase)) == true).ToDictionary(t => t.Type, t => t.Class!);

    /// <summary>Some panels stand for several types.</summary>
    static string NameOf(UIType type) => type switch
    {
        UIType.HelpText or UIType.PostalTips => "Description",
        UIType.UserDetail => "Friends",
        UIType.StoryDialog => "Dialog",
        UIType.LodgerWish => "Wish",
        UIType.LodgerWishConfirm => "WishConfirm",
        UIType.StorePlayGround => "PlayGround",
        UIType.GiftBox => "SendBox",
        UIType.ExploreCarConfirm => "StoreConfirm",
        UIType.Archive => "Level",
        UIType.LodgerMaterialViewAll => "LodgerMaterialView",
        UIType.ActivityState or UIType.ActivitySelectTwo => "ActivitySelect",
        UIType.ExploreResult => "ExploreReport",
        UIType.BadLuck => "Calender",
        _ => $"{type}",
    };

    readonly OrderedDictionary<UIType, UIBase> _uiDic = [];

    public UIManager()
    {
        App.Current.Canvas(CanvasLayer.Network).Add(new Ripples());
        Pressable.Ring = static (canvas, at) => Control.Encircle(canvas, at, 24);
        EventController.Register(EnumEvent.OnAreaChange, OnAreaChange);
        EventController.Register(EnumEvent.OnHideHintBubble, Tooltip.HideAll);
        EventController.Register(EnumEvent.OnLocalizationChange, OnLocalizationChange);
        // The model is a new one.
        EventController.Register(EnumEvent.OnNetworkReconnectDone, RefreshAllUI);
    }

    static OrderedDictionary<UIType, UIBase> Panels => App.Current.Single<UIManager>()._uiDic;

    /// <summary>For whoever has only a type, as from a table. All others call the panel itself.</summary>
    public static UIBase? Show(UIType type, CanvasLayer canvas, object? what = null)
    {
        var panel = GetUI(type);
        if (panel == null)
        {
            // Whoever touches something gets an answer.
            if (App.Current.Input.WentUp) ShowUnbuilt();
            return null;
        }
        if (panel.Leaves) panel.Hide();
        panel.SetCanvas(canvas);
        panel.Open(what);
        if (panel.Active && canvas is CanvasLayer.Top or CanvasLayer.Message) AudioManager.PlayPanel(comes: true);
        return panel;
    }

    public static UIBase? Hide(UIType type)
    {
        var panel = GetActiveUI(type);
        if (panel is not { Leaves: false }) return panel;
        if (panel.First<IEntrance>() is { } entrance)
        {
            panel.Leaves = true;
            // Somebody may need the panel again before it has gone.
            entrance.Leave(() => { if (panel.Leaves) panel.Hide(); });
        }
        else panel.Hide();
        return panel;
    }

    /// <summary>Takes the player somewhere. What lay over the house before would lie over that, too: it closes.</summary>
    /// <param name="way">False when he has to stay.</param>
    public static bool Leave(Func<bool> way)
    {
        var before = GetAllActiveUI().FindAll(panel => panel.GetCanvas == CanvasLayer.Top);
        foreach (var panel in before) panel.IsLeft = true;
        if (!way()) return false;
        foreach (var panel in before.Where(panel => panel.IsLeft)) Hide(panel._type);
        return true;
    }

    /// <summary>The panel of a type, made when there is none yet; null when nobody has built one.</summary>
    public static UIBase? GetUI(UIType type)
    {
        if (Panels.TryGetValue(type, out var known) && known.Exists) return known;
        if (!classes.TryGetValue(type, out var kind)) { Log.Info($"there is no panel {type}"); return null; }
        var panel = (UIBase)Activator.CreateInstance(kind)!;
        panel._type = type;
        panel.Name = "UI" + type;
        panel.Active = false;
        return Panels[type] = panel;
    }

    /// <summary>Somebody has built the panel.</summary>
    public static bool Has(UIType type) => classes.ContainsKey(type);
    /// <summary>Some panels serve other types, too: the one of their own name counts.</summary>
    public static UIType TypeOf(Type panel)
    {
        UIType[] all = [.. classes.Where(c => c.Value == panel).Select(c => c.Key)];
        if (all is []) throw new InvalidOperationException($"nothing can open {panel.Name}: write {panel.Name[2..]} at the end of UIType, in src/Game/ui/UIType.cs");
        return all.MaxBy(type => panel.Name == $"UI{type}");
    }

    public static UIBase? GetActiveUI(UIType type) => Panels.TryGetValue(type, out var panel) && panel.Exists && panel.Active ? panel : null;
    public static List<UIBase> GetAllActiveUI() => [.. Panels.Values.Where(p => p.Exists && p.Active)];
    public static int GetActiveUINum(params CanvasLayer[] canvases) => Panels.Values.Count(p => p.Exists && p.Active && canvases.Contains(p.GetCanvas));
    /// <summary>The player reads, answers, learns or plays: what comes of itself waits, or is silent.</summary>
    public static bool IsBusy => GameManager.Instance.smallGaming || GetActiveUINum(CanvasLayer.Top, CanvasLayer.Message) > 0;
    public static bool InTutorial => UITutorial.Shown != null;
    /// <summary>Whether the player is in this very lesson.</summary>
    public static bool IsTutorial(EnumTutorial step) => InTutorial && GameManager.game.tutorialStep == (int)step;

    /// <summary>Makes the open panels anew, each with what it was told.</summary>
    internal static void Rebuild()
    {
        foreach (var panel in GetAllActiveUI())
        {
            panel.DestroyNow();
            Show(panel._type, panel.GetCanvas, panel.Asked);
        }
    }

    /// <summary>Closed panels would keep the names that they have read in the other script: they are made anew.</summary>
    void OnLocalizationChange()
    {
        foreach (var panel in _uiDic.Values.Where(p => p.Exists && !p.Active).ToArray()) panel.DestroyNow();
        RefreshAllUI();
    }

    public static void RefreshAllUI() { foreach (var panel in GetAllActiveUI()) App.Guard(panel.Refresh); }
}
