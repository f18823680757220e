using Lamplight.Engine;

namespace Lamplight.Game.Ui;

/// <summary>
/// A quiet scene on the lower edge of the paper, where a list leaves much of it free: <c>new Foot("letters")</c> among the parts of a column.
/// The pictures lie in <c>art/foot</c>.
/// </summary>
public sealed class Foot : Element
{
    const float Wide = 960, High = 300, Free = 360;
    /// <summary>Above most of the scenes.</summary>
    const float Air = 60;
    /// <summary>A window leaves so much between the last row and the scene, and so much for the words of an empty list.</summary>
    const float Gap = 240, Words = 620;

    readonly Picture scene = new Picture { Alpha = 0 }.Fill();
    readonly List<Element> filling = [];
    float top, end;
    bool stands;

    public Foot(string topic = "")
    {
        Topic = topic;
        Add(scene);
    }

    public string Topic { set => scene.Source = value == "" ? "" : "foot/" + value; }

    /// <summary>What is left for the words of an empty list.</summary>
    internal static float Above(float room) => room - High > Words / 2 ? room - High : room;

    /// <summary>How high the free field is.</summary>
    internal float Blank => Active ? end - Last : 0;

    /// <summary>What a window keeps of it.</summary>
    internal const float Kept = High + Gap;

    /// <param name="width">Of the column; the paper is a little wider.</param>
    /// <param name="parts">What lies in the free room: lists, and the words for when they are empty.</param>
    internal void Stand(float width, float top, float end, List<Element> parts)
    {
        (this.top, this.end) = (top, end);
        filling.Clear();
        filling.AddRange(parts);
        float wide = Math.Min(Wide, width + 84);
        this.Box((width - wide) / 2, end - wide * High / Wide, wide, wide * High / Wide);
    }

    /// <summary>Where the last row ends.</summary>
    float Last
    {
        get
        {
            float last = top;
            foreach (var part in filling)
                last = Math.Max(last, part switch
                {
                    Scroll list => list.Position.Y + list.Content.Height * list.Content.Scale.Y,
                    Empty => top + Words - Gap,
                    Space => top,
                    _ => end,
                });
            return last;
        }
    }

    protected override void LateTick()
    {
        float blank = Blank;
        bool free = blank > Free;
        // On a page, which can't become shorter, it stands a little higher; but below the words of an empty list.
        Position.Y = end - Height - (filling.Exists(part => part is Empty) ? 0 : Math.Max(0, blank - Height - Free + Air));
        if (free == stands) return;
        stands = free;
        scene.KillTweens();
        if (free) Motion.FadeIn(scene, 0.18f); else scene.Alpha = 0;
    }

    protected override void OnDeactivated()
    {
        stands = false;
        scene.Alpha = 0;
    }
}
