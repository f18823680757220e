using Lamplight.Engine;

namespace Lamplight.Game.Ui;

/// <summary>
/// A picture that fills every window: "-left" and "-right" go on beside it, above and below its edges or its own mirror image,
/// with "-above" and "-below" where something would stand on its head there.
/// </summary>
public sealed class WidePicture : Element
{
    const float Wide = 1924, High = 300;

    /// <param name="middle">The picture itself, too, not only what lies round it.</param>
    public WidePicture(string name, bool middle = true, bool mirrored = false)
    {
        this.Fill();
        TakesTouch = false;
        Add(mirrored ? new Mirrored(() => new Picture(name), columns: 0) : new Edges(name));
        foreach (var (part, y) in new[] { ("-above", -High), ("-below", Engine.View.Height) })
            if (App.Current.Pictures.Has(name + part)) Add(new Picture(name + part).Box(0, y, Engine.View.Width, High));
        Add(new Picture(name + "-left").Box(-Wide, 0, Wide, Engine.View.Height));
        Add(new Picture(name + "-right").Box(Engine.View.Width, 0, Wide, Engine.View.Height));
        if (middle) Add(new Picture(name).Fill());
    }
}
