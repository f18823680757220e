using System.Numerics;

namespace Lamplight.Engine;

// Whether what has been pressed is meant. Some people press everything twice, and some go on and on:
// what has come under their finger meanwhile they have not seen yet, and a price they have to read first.
partial class Input
{
    /// <summary>Whoever taps again so soon, and so near, taps twice.</summary>
    const float Double = 0.5f, Near = 30;
    /// <summary>Whoever still taps on after so long has read what it costs, and means it. So far his finger strays meanwhile.</summary>
    const float Read = 1, Strays = 100;

    /// <summary>How long there has been something to see.</summary>
    double looked;
    internal double Looked => looked;
    /// <summary>For how long, since something was last pressed, the server has been asked and nothing new was to be seen.</summary>
    double awaited;

    /// <summary>It costs something, and he has last pressed something else, or it has come anew since.</summary>
    static bool HasNewPrice(Node on, Node? pressed, double time) => on is Element { Costs: true } and not Pressable { Usable: false } && (on != pressed || on.Came >= time);
    /// <summary>For how long he has seen it since he last pressed anything.</summary>
    double Seen(Node on, double time) => looked - Math.Max(time + awaited, on.Came);

    // ---- fingers ------------------------------------------------------------------------------

    /// <summary>The last tap that was heard.</summary>
    (Node? On, Vector2 At, double Time) last;
    /// <summary>When the last finger left, whatever came of it.</summary>
    double lifted;

    bool Means(Node on, Touch touch) => !IsSecond(on, touch) || on switch
    {
        Element element => element.TakesSecond(on == last.On),
        TapArea { Once: false } => on == last.On,
        _ => false,
    };

    /// <summary>It comes too soon after the last tap, or before he can have read the price. While the server is asked, he sees nothing but what he has pressed.</summary>
    bool IsSecond(Node on, Touch touch)
    {
        bool known = on == last.On;
        // This finger lay there already when another one pressed the same.
        if (known && touch.Came < last.Time) return true;
        float strayed = Vector2.Distance(touch.Position, last.At);
        bool second = strayed < Near && looked - last.Time - (known ? 0 : awaited) < Double;
        // Whoever taps on and on has to read first what it costs.
        bool unread = strayed < Strays && looked - lifted - awaited < Double && HasNewPrice(on, last.On, last.Time) && Seen(on, last.Time) < Read;
        return second || unread;
    }

    // ---- Enter and the space bar --------------------------------------------------------------

    /// <summary>The last thing that Enter or the space bar has pressed, until another key is used.</summary>
    (Node? On, double Time) keyed = (null, double.NegativeInfinity);
    /// <summary>When one of them was last used, whatever came of it, until another key is used.</summary>
    double struck;
    /// <summary>Since when they have been used on and on, with nothing else in between.</summary>
    double began;

    /// <param name="twice">A second press right after the first is meant, too.</param>
    internal bool Means(Node on, bool twice)
    {
        bool known = on == keyed.On;
        bool second = looked - keyed.Time - (known ? 0 : awaited) < Double;
        // What comes while the thing that he has pressed is still there, he has asked for.
        bool asked = !known && keyed.On is { IsActive: true };
        // Whoever has begun to press on and on before something else came has to read the price, and to pause.
        bool unread = !asked && HasNewPrice(on, keyed.On, keyed.Time) && began <= Math.Max(keyed.Time, on.Came) && (Seen(on, keyed.Time) < Read || looked - struck < Double);
        if (unread || second && !(known && twice)) return false;
        (keyed, awaited) = ((on, looked), 0);
        return true;
    }
}
