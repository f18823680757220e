namespace Lamplight.Engine;

/// <summary>On or off. Its look belongs to a class of your own, which is told of both in <see cref="OnSwitched"/> and <see cref="Pressable.OnState"/>.</summary>
public class ToggleBase : Pressable
{
    /// <summary>Setting it calls nobody.</summary>
    public bool On { get; set { if (field != value) { field = value; OnSwitched(value); if (value) Group?.Keep(this); } } }
    public Action<bool>? Changed { get; set; }

    /// <summary>Of a group only one is on.</summary>
    public ToggleGroup? Group { get; set { field?.Members.Remove(this); field = value; value?.Join(this); } }

    /// <summary>Sets it and tells of the change.</summary>
    public void Switch(bool on)
    {
        if (on == On) return;
        var before = on ? Group?.Selected : null;
        On = on;
        before?.Changed?.Invoke(false);
        Changed?.Invoke(on);
    }

    protected virtual void OnSwitched(bool on) { }

    protected override void OnTap()
    {
        if (!On || Group is not { NeedsOne: true }) Switch(!On);
        base.OnTap();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Group = null;
    }
}

public sealed class ToggleGroup
{
    internal readonly List<ToggleBase> Members = [];

    /// <summary>A touch cannot switch the last one off.</summary>
    public bool NeedsOne { get; init; } = true;
    public ToggleBase? Selected => Members.Find(t => t.On);

    internal void Join(ToggleBase toggle)
    {
        Members.Add(toggle);
        if (toggle.On) Keep(toggle);
    }

    internal void Keep(ToggleBase one)
    {
        foreach (var other in Members)
            if (other != one) other.On = false;
    }
}
