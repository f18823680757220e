using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>Who is out in the rain has taken one from the stand in the hall. Clerks make do with a leaf.</summary>
sealed class Umbrella : Node
{
    static readonly string[] colours = ["coral", "honey", "dusk"];

    readonly AgentRender figure;
    readonly Sprite cover;

    public Umbrella(AgentRender figure)
    {
        this.figure = figure;
        bool small = figure._data is AgentClerkData;
        Add(cover = new Sprite(small ? "hall/umbrella-leaf" : "hall/umbrella-" + colours[figure._data.templateID % colours.Length]) { Depth = 0.01f, Active = false });
    }

    protected override void OnActivated()
    {
        this.Listen(EnumEvent.OnWeatherChange, Open);
        Open();
    }

    void Open() => cover.Active = Sky.Now(GameManager.game).Wet;

    protected override void LateTick()
    {
        if (!cover.Active) return;
        cover.Position = figure.PointOf("qipao") with { Y = figure.PointOf("qipao").Y - Down };
        cover.Flip = figure.LooksRight;
    }

    /// <summary>From over his head to the lower end of the stick.</summary>
    const float Down = 1.55f;
}
