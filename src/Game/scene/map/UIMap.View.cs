using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

partial class UIMap
{
    static readonly SKRect town = Ink.Box(46, 772, 924, 866);
    /// <summary>How much smaller the rooms and the town are than where the player walks in them.</summary>
    const float RoomScale = 0.3f, TownScale = 0.452f;

    static readonly EnumArea[][] rooms = [[EnumArea.Roof, EnumArea.Floor, EnumArea.Hall, EnumArea.ServeRoom], [EnumArea.Workshop, EnumArea.Garden, EnumArea.CatHouse]];

    MapPlace[] _places = [];

    protected override Element View()
    {
        var window = new Folded();
        window.Add(new Heading("公寓里").Box(46, 92, 400, 48));
        _places =
        [
            .. rooms.SelectMany((row, y) => row.Select((room, x) =>
            {
                float wide = (town.Width + 24) / row.Length;
                return new MapPlace(room, NameOf(room), GoTo, MapPlace.Look(room, 226, RoomScale)).Box(town.Left + x * wide, 166 + y * 258, wide - 24, 226);
            })),
            .. Sights(),
        ];
        window.Add(new Heading("小镇上").Box(46, 708, 400, 48));
        window.Add(new Button("开放新地方", () => UIFuncUnlock.Show()).Box(town.Right - 250, 692, 250, 68));
        window.Add(MapPlace.Look(EnumArea.WorldMap, town.Height, TownScale).Box(town.Left, town.Top, town.Width, town.Height));
        window.Add(new TownFrame().Box(town.Left, town.Top, town.Width, town.Height));
        foreach (var place in _places) window.Add(place);
        window.Add(new Button("到镇上走走", OnTownClick).Box(town.Right - 268, town.Bottom - 112, 244, 88));
        return window;
    }

    /// <summary>The library and the like lie behind doors of the hall, and have no place of their own.</summary>
    public static bool Has(EnumArea area) => rooms.Any(row => row.Contains(area)) || AreaScene.Read(EnumArea.WorldMap)!.fixtures.Exists(sight => sight.area == area.ToString());

    static string NameOf(EnumArea area) => AreaScene.Read(area)?.map is { name: not "" and var name } ? name : ConfigManager.Instance.GetCfgArea(area)!.Name;

    /// <summary>Every place of the town with its name, as large as it is seen.</summary>
    IEnumerable<MapPlace> Sights()
    {
        const float unit = World.Unit * TownScale;
        var file = AreaScene.Read(EnumArea.WorldMap)!;
        foreach (var sight in file.fixtures)
            if (Enum.TryParse<EnumArea>(sight.area, out var area) && area != EnumArea.Hall && sight.tap is [var wide, var high] && ConfigManager.Instance.GetCfgArea(area) is { } row)
                yield return new MapPlace(area, row.Name, GoTo).Box(Math.Max(town.Left + 46, town.MidX + (sight.x - file.map!.x - wide / 2) * unit),
                    town.MidY - (sight.y + high) * unit, wide * unit, high * unit + 30);
    }

    /// <summary>A sheet that opens to both sides.</summary>
    sealed class Folded() : Window("地图", height: 1730)
    {
        protected override Tween Come()
        {
            if (Motion.Less) return base.Come();
            Front.KillTweens();
            (Front.Alpha, Front.Scale) = (1, new(0.02f, 1));
            return Front.ScaleTo(1, 0.3f, Motion.Settle).Unscaled();
        }
    }

    sealed class TownFrame : Part
    {
        protected override float Spill => 4;
        protected override void Paint(SKCanvas c) => MapPlace.Frame(c, Rect);
    }
}
