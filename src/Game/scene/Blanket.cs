using Lamplight.Engine;

namespace Lamplight.Game;

/// <summary>That of a bed, over whoever lies there.</summary>
sealed class Blanket : Node
{
    readonly FacilityView bed;
    readonly Sprite cover;
    AgentRender? figure;

    public Blanket(FacilityView bed)
    {
        this.bed = bed;
        Add(cover = new Sprite(bed.Picture + "-cover") { Active = false });
    }

    protected override void OnActivated() => this.Listen(Refresh, EnumEvent.OnRoomFurnitureEvent, EnumEvent.ReloadAgents);

    protected override void OnStarted() => Refresh();

    void Refresh()
    {
        var sleeper = bed.Tries ? null : GameManager.game.Apartment._lodgers.Values.FirstOrDefault(l => l.Arriving && l._actionFacility is { } lies
            && lies.id == bed.Id && lies.pos == bed.Pos && l.RoomCurrent == GameRenderManager.Instance.CurrentRoom?.id);
        cover.Active = sleeper != null;
        figure = sleeper == null ? null : People.Find(sleeper);
        cover.Flip = bed.Flip;
    }

    /// <summary>He comes forward while the player gives him something.</summary>
    protected override void LateTick() { if (figure is { Exists: true }) cover.Depth = figure.Depth - bed.Depth - 0.01f; }
}
