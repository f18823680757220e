using Lamplight.Engine;
using Lamplight.Game.Ui;

namespace Lamplight.Game;

/// <summary>The house at dusk, between the bay and the town, as far as the window goes.</summary>
sealed class TitlePicture : Element
{
    const float Wide = 1770;

    public TitlePicture()
    {
        this.Fill();
        TakesTouch = false;
        Add(new Mirrored(() => new Picture("pictures/title"), columns: 0));
        Add(new Picture("pictures/title-left").Box(-Wide, 0, Wide, Engine.View.Height));
        Add(new Picture("pictures/title-right").Box(Engine.View.Width, 0, Wide, Engine.View.Height));
        Add(new Picture("pictures/title").Fill());
    }
}
