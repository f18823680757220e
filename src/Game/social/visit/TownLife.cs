using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>What moves in the town that is seen through the telescope. Places are those of the picture.</summary>
sealed class TownLife : Element
{
    /// <summary>What the night leaves of all that is no lamp.</summary>
    static readonly SKColor moonlit = SKColor.Parse("9EA0D0");

    readonly Picture[] mills = [Wheel(1899, 719, 220), Wheel(110, 722, 200)];
    readonly Picture boat = new Picture("visit/paper-boat").Sized(140, 120), balloons = new Picture("visit/balloons").Sized(160, 220), bananas = new Picture("visit/walking-bananas").Sized(80, 80);
    readonly Picture eye = new Picture("visit/open-eye").Box(326, 310, 80, 80);
    readonly FigureView catBoat = new FigureView("boat-1").Sized(150, 150), waving = new FigureView().Box(1150, 612, 70, 88);
    /// <summary>The same town as on the map, with its lamps in the same places.</summary>
    readonly Backdrop.Lamps lamps = new(EnumArea.WorldMap, things: true);

    /// <summary>Houses that are still closed, and snow on the roofs.</summary>
    readonly Element now = new();
    /// <summary>The weather.</summary>
    readonly SceneView fall = new SceneView().Box(-Beside, 0, Wide, Engine.View.Height);
    const float Beside = 1394, Wide = 2160 + 2 * Beside;
    Particles? drops;

    static Picture Wheel(float x, float y, float size) => new Picture("areas/map-mill-wheel").Sized(size, size).Around(Place.Centre).At(x, y);

    public TownLife()
    {
        Touchable = false;
        // The country goes on, for wide windows.
        foreach (var (name, x, wide, flip) in new[] { ("coast-west", -Beside, Beside, true), ("coast-left", -220, 220, false), ("east", 2160, Beside, true), ("right", 2160, 220, false) })
            Add(new Backdrop("beside/worldmap-" + name) { Flip = flip }.Box(x, 0, wide, 1920));
        foreach (var part in (Element[])[lamps, now, .. mills, catBoat, boat, balloons, bananas, eye, waving, fall]) Add(part);
        fall.Camera.HalfHeight = Engine.View.Height / 2 / World.Unit;
    }

    protected override void OnActivated()
    {
        Looked(false);
        ShowHour();
        Sky.Follow(this, ShowHour);
        (catBoat.Position, boat.Position, balloons.Position, bananas.Position) = (new(60, 1480), new(230, 1590), new(770, 650), new(1034, 1240));
        catBoat.Player?.Play(0, "daiji");
        // Somebody on the roof has seen the lens flash.
        if (GameManager.game.Apartment.GetAllLiveInLodgers().FirstOrDefault() is { } lodger)
        {
            waving.Show("lodger", LodgerLook.SkinsOf(lodger.LodgerConfig, clothes: lodger.clothes));
            waving.Player?.Play(0, "ronghe/huishou");
        }
        foreach (var mill in mills) mill.TurnBy(360, 8, Ease.Linear).Idle(LoopKind.Onwards);
        catBoat.MoveBy(70, 0, 9, Ease.InOutSine).Idle();
        boat.MoveBy(150, 24, 14, Ease.InOutSine).Idle();
        balloons.MoveBy(14, -46, 4, Ease.InOutSine).Idle();
        bananas.MoveBy(-60, 110, 12, Ease.Linear).Idle();
    }

    void ShowHour()
    {
        lamps.Active = GameManager.game._time.IsNight;
        var light = lamps.Active ? moonlit : SKColors.White;
        foreach (var thing in (Picture[])[.. mills, boat, balloons, bananas, eye]) thing.Colour = light;
        catBoat.Colour = waving.Colour = light;
        var town = AreaScene.Read(EnumArea.WorldMap)!;
        var closed = town.fixtures.FindAll(house => Enum.TryParse<EnumArea>(house.area, out var area) && !AreaWorldMap.IsOpened(area));
        foreach (var lamp in lamps.Children) lamp.Active = !closed.Exists(house => house.name == lamp.Name);
        Backdrop.Lay(now, town, closed.Concat(town.layers));
        drops?.Destroy();
        drops = SkyFall.Of(Wide / World.Unit, Engine.View.Height / World.Unit)?.At(0, Engine.View.Height / 2 / World.Unit);
        if (drops != null) fall.Scene.Add(drops);
    }

    protected override void OnDeactivated()
    {
        foreach (var part in Children) part.KillTweens();
    }

    /// <summary>The statue blinks at whoever looks as closely as he can.</summary>
    public void Looked(bool closely) => eye.Active = closely;
}
