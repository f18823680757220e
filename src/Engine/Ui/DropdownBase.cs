namespace Lamplight.Engine;

/// <summary>One of several options, chosen from a list that opens over everything else. How the list looks is for the class that makes it.</summary>
public abstract class DropdownBase : Pressable
{
    Element? cover;

    public IReadOnlyList<string> Options { get; set { field = value; Selected = Selected; } } = [];
    /// <summary>Setting it calls nobody.</summary>
    public int Selected { get; set { field = Math.Clamp(value, 0, Math.Max(0, Options.Count - 1)); OnSelected(field); } }
    /// <summary>Told only when another option was chosen.</summary>
    public Action<int>? Changed { get; set; }
    public bool IsOpen => cover is { Exists: true, Active: true };

    /// <summary>The list, placed in the view; its options call <see cref="Choose"/>.</summary>
    protected abstract Element MakeList();
    /// <summary>Lies under the list and over all the rest; a touch on it only closes the list.</summary>
    protected virtual Element MakeCover() => new Cover(Close).Fill();
    protected virtual void OnSelected(int option) { }

    public void Open()
    {
        if (IsOpen || Options.Count == 0) return;
        cover = MakeCover();
        cover.Add(MakeList());
        (Above<Canvas>() ?? App.Current.Canvas(CanvasLayer.Top)).Add(cover);
    }

    public void Close()
    {
        // Until the end of the frame it would still take touches.
        cover?.Active = false;
        cover?.Destroy();
        cover = null;
    }

    public void Choose(int option)
    {
        Close();
        if (option == Selected || option < 0 || option >= Options.Count) return;
        Selected = option;
        Changed?.Invoke(option);
    }

    protected override void OnTap()
    {
        if (IsOpen) Close(); else Open();
        base.OnTap();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        Close();
    }

    sealed class Cover(Action touched) : Element
    {
        protected override void OnTouchDown(Touch touch) => touched();
    }
}
