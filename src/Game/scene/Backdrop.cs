using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>A place behind a page, in the colours of the hour and the season in which it is opened.</summary>
public sealed class Backdrop(string place, bool indoors = false) : Picture
{
    public string Place => place;

    protected override void OnActivated()
    {
        base.OnActivated();
        var sky = Sky.Now(GameManager.game);
        Source = (indoors ? sky.Indoors : sky).Over(place);
    }
}
