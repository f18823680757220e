using Lamplight.Engine;

namespace Lamplight.Game;

public enum JudgeType { SPerfect, Perfect, Good, Miss }

/// <summary>One lane: its notes come into sight, reach the line and are judged.</summary>
public sealed class SGMusicGameTrack(List<Chart.Note> chart, Action<bool, JudgeType> judged) : Element
{
    const float Ahead = 2, Late = 0.3f, Glimmers = 20 / 60f;

    readonly List<SGMusicGameNote> notes = [];
    int passed;
    float held;

    /// <summary>A note that is held glimmers now and then.</summary>
    public Action? Glimmer;

    /// <param name="early">Seconds before the note's time.</param>
    public static JudgeType TimeToJudge(float early) => early <= 0.06f ? JudgeType.SPerfect : early <= 0.1f ? JudgeType.Perfect : early <= Late ? JudgeType.Good : JudgeType.Miss;

    /// <summary>When the next note is due that is not held yet.</summary>
    public float GetEarlyTime() => Next?.Chart.time ?? float.MaxValue;
    SGMusicGameNote? Next => notes.Find(n => !n.Holding);

    public void Fresh(float t)
    {
        for (; passed < chart.Count && chart[passed].time < t + Ahead; passed++)
        {
            var note = new SGMusicGameNote(chart[passed]);
            notes.Add(note);
            Add(note);
            note.ToBack();
        }
        foreach (var note in notes) note.FreshPosition(t);
    }

    public void TapNote(float t)
    {
        if (Next is not { } note) return;
        judged(note.Chart.hold, TimeToJudge(note.Chart.time - t));
        if (note.Chart.hold) note.StartHold();
        else Remove(note);
    }

    /// <summary>Judges what is over: missed, held to its end, or let go.</summary>
    /// <param name="pressed">Somebody holds this side.</param>
    public void FreshEnd(float t, bool pressed)
    {
        for (int i = notes.Count - 1; i >= 0; i--)
        {
            var note = notes[i];
            if (!note.Holding)
            {
                if (note.Chart.time - t >= -Late) continue;
                judged(note.Chart.hold, JudgeType.Miss);
            }
            else if (pressed && t < note.Chart.timeEnd)
            {
                if ((held += SGGame.StepTime) >= Glimmers) { held = 0; Glimmer?.Invoke(); }
                continue;
            }
            else judged(true, pressed ? JudgeType.Perfect : TimeToJudge((note.Chart.timeEnd - t) * 0.5f));
            Remove(note);
        }
    }

    void Remove(SGMusicGameNote note)
    {
        notes.Remove(note);
        note.Destroy();
    }
}

/// <summary>A note on its way down; the line is at 0.</summary>
public sealed class SGMusicGameNote : Element
{
    const float Speed = 1200;
    static readonly SkiaSharp.SKColor normal = new(255, 184, 202), holding = new(176, 239, 233);

    readonly Picture head = new Picture("games/rhythm/note").At(-85, -66), end = new Picture("games/rhythm/hold-end").Around(Place.Centre);
    readonly Picture body = new Picture("games/rhythm/hold-body") { Fit = Fit.Stretch, Colour = normal };

    public SGMusicGameNote(Chart.Note chart)
    {
        Chart = chart;
        foreach (var part in new[] { body, end, head }) Add(part);
        body.Active = end.Active = chart.hold;
    }

    public Chart.Note Chart { get; }
    public bool Holding { get; private set; }

    public void FreshPosition(float t)
    {
        float start = Holding ? Math.Max(t, Chart.time) : Chart.time, length = (Chart.timeEnd - start) * Speed;
        Position.Y = (t - start) * Speed;
        if (!Chart.hold) return;
        body.Box(-50, -length, 100, Math.Max(1, length));
        end.Position.Y = -length;
    }

    public void StartHold()
    {
        Holding = true;
        (head.Source, end.Source, body.Colour) = ("games/rhythm/note-held", "games/rhythm/hold-end-held", holding);
    }
}
