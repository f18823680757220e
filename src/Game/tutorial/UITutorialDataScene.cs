using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Until somebody has been touched. While he walks nobody points at him.</summary>
public sealed class UITutorialDataAgentFocus : UITutorialData
{
    /// <summary>Nobody is waited for longer than that.</summary>
    const float LongestWay = 60;

    float walked;

    public override bool Ready => LessonSight.Find(Task.at) is not AgentRender { _data.Arriving: false };
    public override float Misses => 10;

    protected override void Watch() { if (!Ready && (walked += App.Current.Clock.Delta) > LongestWay) NextTutorial(); }
}

/// <summary>Until a finger has stayed on a facility, and the player can furnish.</summary>
public sealed class UITutorialDataFacilityPress : UITutorialData
{
    public override Action Held => () => { if (LessonSight.Find(Task.at) is FacilityView facility) (facility.Parent as AreaScene)?.PickUp(facility); };

    public override void Touched() { }
    protected override void Watch() { if (UIReform.Shown != null) NextTutorial(); }
}

/// <summary>Until the player has looked round: he can pull the scene and touch nothing else.</summary>
public class UITutorialDataRenderScroll : UITutorialData
{
    static readonly CanvasLayer[] panels = [CanvasLayer.Normal, CanvasLayer.Top];

    const float Far = 3;

    protected static GameRenderManager Scene => GameRenderManager.Instance;
    protected static float View => App.Current.World.Camera.Position.X;
    protected float From { get; private set; }
    float looked;

    protected override float Patience => 20;

    protected override void OnActivated()
    {
        From = View;
        foreach (var layer in panels) App.Current.Canvas(layer).Touchable = false;
        LessonScene.SetAreaDrag(true);
        AtEnd(() =>
        {
            LessonScene.SetAreaDrag(false);
            foreach (var layer in panels) App.Current.Canvas(layer).Touchable = true;
        });
    }

    protected override void Watch()
    {
        looked = Math.Max(looked, MathF.Abs(View - From));
        if (looked >= Math.Min(Far, Math.Max(Scene.Near(From + Far) - From, From - Scene.Near(From - Far))) && !App.Current.Input.Touches.Any(t => t.Dragging)) NextTutorial();
    }
}

/// <summary>Until he has pulled it to a place. Back he can't.</summary>
public sealed class UITutorialDataScrollGuide : UITutorialDataRenderScroll
{
    const float Glide = 0.5f;

    float since;
    bool glides;

    protected override float Patience => float.PositiveInfinity;

    /// <summary>The player has not moved by himself yet.</summary>
    public bool Waits => (since += App.Current.Clock.Delta) >= Task.time || Missed;
    /// <summary>He has touched something and not pulled.</summary>
    public bool Missed => App.Current.Input.WentUp && View == From;
    /// <summary>The picture that shows which way to pull.</summary>
    public string Way => Right ? "guide/scroll-right" : "guide/scroll-left";
    /// <summary>The finger goes to the right, and the view to the left.</summary>
    public bool Right => Task.to < From;

    protected override void Watch()
    {
        if (glides) return;
        // How far it is to there, and how far the player has come.
        float to = Scene.Near(Task.to), way = MathF.Abs(to - From), gone = Right ? From - View : View - From;
        if (gone < 0) Scene.ResetCamera(From);
        // A quick pull may have gone beyond it, and would go on.
        else if (Task.near > 0 && way - gone <= Task.near)
        {
            glides = true;
            Scene._areaDrag = false;
            AtEnd(() => Scene._areaDrag = true);
            Tween.Number(this, View, to, Glide, Scene.ResetCamera).Then(NextTutorial);
        }
        else if (gone >= way) { Scene.ResetCamera(to); NextTutorial(); }
    }
}

/// <summary>The view goes to a place by itself, or to what is shown.</summary>
public sealed class UITutorialDataScrollCamera : UITutorialData
{
    protected override void OnActivated()
    {
        var (scene, from) = (GameRenderManager.Instance, App.Current.World.Camera.Position.X);
        float to = Task.show == "" ? Task.to : LessonSight.Find(Task.show)?.WorldPosition.X ?? from, time = to == from ? 0 : Task.time;
        // It gets there also when the words are over before.
        if (time > 0) Tween.Number(scene, from, to, time, scene.ResetCamera, Ease.InOutSine);
        Call(NextTutorial, time + 0.05f);
    }
}

/// <summary>Until a car is home.</summary>
public sealed class UITutorialDataWaitExplore : UITutorialData
{
    protected override void Watch() { if (GameManager.selfGame._exploreData.GetCarByID(Task.show) is not { IsOver: false }) NextTutorial(); }
}

/// <summary>Until the player stands before the house.</summary>
public sealed class UITutorialDataWorldCheck : UITutorialData
{
    protected override void Watch() { if (GameRenderManager.Instance.CurrentAreaType == EnumArea.WorldMap) NextTutorial(); }
}
