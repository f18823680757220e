using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

partial class UITutorial
{
    readonly LessonSpot thing = new(), goal = new();
    /// <summary>What can be touched; for a thing that is carried all of its way.</summary>
    readonly Element open = new() { TakesTouch = false };
    readonly Mask mask = new() { Strength = 0.55f };
    /// <summary>Nothing can be touched while the step plays by itself.</summary>
    readonly Element still = new Element { TakesTouch = true }.Fill();
    readonly Picture way = new Picture().Pin(Place.Bottom, 0, -420);
    readonly UITutorialHint _hint = new();
    readonly UITutorialDialog _dialog = new();
    readonly Hand hand = new();
    Round _btnPass = null!;

    Element Work { get; } = new();

    protected override Element View() => new Element
    {
        Work, still, open, thing, goal, mask, way, _hint, _dialog, hand,
        (_btnPass = new Round("signs/skip", OnPassClick) { Word = "跳过引导", Floats = true }.Pin(Place.TopRight, -44, 250)),
    }.Fill();

    protected override void OnActivated()
    {
        base.OnActivated();
        // Escape must not close what the lesson needs.
        OnBack(() => { });
        thing.Tapped = OnThingTap;
        (mask.Target, mask.Missed) = (open, Remind);
    }

    void Clear()
    {
        if (_data is { } data) { _data = null; data.Leave(); }
        _dialog.Clear();
        foreach (var part in new Element[] { _hint, mask, hand, way, still, thing, goal }) part.Active = false;
        missing = 0;
    }

    void ShowTask(LessonTask? task)
    {
        if (task == null) return;
        string[] things = task.drag.Length == 2 ? task.drag : task.at != "" ? [task.at] : [];
        still.Active = !task.through && task.kind is "Wait" or "Update" || things.Length > 0;
        if (things.Length == 0) return;
        thing.Look(things[0]);
        thing.Touchable = !task.through;
        if (things.Length == 2) goal.Look(things[1]);
        (hand.Target, hand.To) = (thing, things.Length == 2 ? goal : null);
    }

    // ---- the thing --------------------------------------------------------------------------------

    void OnThingTap()
    {
        if (_data is not { } data || Tables._lessonTasks.GetValueOrDefault(Row?.ui ?? "") is not { } task) return;
        if (task.tap.Length > 0) LessonDeeds.Do(task.tap); else thing.Touch();
        // The touch may have ended the lesson.
        if (_data == data) data.Touched();
    }

    /// <summary>A touch beside it.</summary>
    void Remind()
    {
        hand.FinishTweens();
        hand.PunchScale(0.25f, 0.3f);
    }

    protected override void LateTick()
    {
        ToFront();
        if (_data is UITutorialDataScrollGuide guide && !way.Active && guide.Waits)
        {
            (way.Source, way.Active) = (guide.Way, true);
            Motion.FadeIn(way, 0.3f);
        }
        if (!thing.Active) return;
        bool there = thing.Seen && (!goal.Active || goal.Seen);
        if (there != mask.Active)
        {
            (mask.Active, hand.Active, still.Active) = (there, there, !there);
            if (there) Motion.FadeIn(mask, 0.15f);
        }
        if (!there)
        {
            if (UIManager.GetActiveUI(UIType.NetworkWaiting) == null && (missing += App.Current.Clock.Delta) > Patience) LoseThing();
            return;
        }
        missing = 0;
        var all = thing.ScreenRect;
        if (goal.Active) all = SKRect.Union(all, goal.ScreenRect);
        open.Box(all.Left, all.Top, all.Width, all.Height);
        if (_hint.Active) _hint.Clear(all);
    }
}

/// <summary>Lies over a thing that the lesson points at, wherever it goes.</summary>
public sealed class LessonSpot : Pressable
{
    const float Least = 90;

    string what = "";
    Node? node;

    public LessonSpot() => Active = false;

    public bool Seen => node is { IsActive: true };

    public void Look(string what)
    {
        (this.what, node, Active) = (what, null, true);
        Follow();
    }

    public void Touch() { if (Seen) LessonSight.Touch(node!); }

    protected override void Tick() => Follow();

    void Follow()
    {
        if (!Seen && (node = LessonSight.Find(what)) != null) LessonSight.BringIntoView(node);
        if (!Seen) return;
        var at = LessonSight.PlaceOf(node!);
        at.Inflate(Math.Max(0, (Least - at.Width) / 2), Math.Max(0, (Least - at.Height) / 2));
        this.Box(at.Left, at.Top, at.Width, at.Height);
    }
}
