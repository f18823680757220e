namespace Lamplight.Engine;

/// <summary>
/// Shows one picture after another on the <see cref="Sprite"/> or <see cref="Picture"/> on which it hangs:
/// <c>new Sprite { new Frames { ["swim"] = new(0.5f, "areas/fish-1", "areas/fish-2") } }</c>.
/// </summary>
public sealed class Frames : Node
{
    readonly Dictionary<string, Strip> actions = [];
    Strip? strip;
    float time;

    public Frames() { }
    /// <summary>A single action without a name.</summary>
    public Frames(float seconds, params string[] pictures) => this[""] = new(seconds, pictures);

    /// <summary>The first one plays as soon as the node is shown.</summary>
    public Strip this[string action]
    {
        get => actions[action];
        set
        {
            actions[action] = value;
            if (strip == null) Play(action);
        }
    }

    /// <summary>The action that plays or has played last.</summary>
    public string Action { get; private set; } = "";
    public int Current { get; private set; }
    public bool HasEnded { get; private set; }
    /// <summary>0 stands still.</summary>
    public float Speed = 1;
    /// <summary>Switches the parent off when an action that does not loop has ended.</summary>
    public bool HidesAtEnd;
    /// <summary>Told the name of an action that has ended.</summary>
    public Action<string>? Ended;

    /// <summary>Starts an action from its first picture; false when there is none of that name.</summary>
    public bool Play(string action)
    {
        if (!actions.TryGetValue(action, out var found) || found.Pictures.Length == 0) return false;
        (strip, Action, time, HasEnded) = (found, action, 0, false);
        Show(0);
        return true;
    }

    protected override void OnActivated()
    {
        if (strip == null) return;
        foreach (var picture in strip.Pictures) App.Current.Pictures.Prepare(picture);
        Play(Action);
    }

    protected override void Animate(float seconds)
    {
        if (strip == null || HasEnded) return;
        time += seconds * Speed;
        // A hair early is on time: 25 frames of 0.04 s are one second.
        while (time > strip.Seconds - 0.0005f)
        {
            time -= strip.Seconds;
            if (Current + 1 < strip.Pictures.Length) Show(Current + 1);
            else if (strip.Loops) Show(0);
            else { End(); return; }
        }
    }

    void End()
    {
        HasEnded = true;
        if (HidesAtEnd && Parent != null) Parent.Active = false;
        Ended?.Invoke(Action);
    }

    void Show(int index)
    {
        Current = index;
        if (Parent is Sprite sprite) sprite.Picture = strip!.Pictures[index];
        else if (Parent is Picture picture) picture.Source = strip!.Pictures[index];
    }
}

/// <param name="Seconds">How long each picture shows.</param>
public sealed record Strip(float Seconds, params string[] Pictures)
{
    public bool Loops = true;
}
