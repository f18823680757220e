using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Tests.Engine;

namespace Lamplight.Tests.Game;

public sealed class KitTests : EngineTest
{
    [Fact]
    public void First_look()
    {
        App.Canvas(CanvasLayer.Normal).Add(new Window("背包")
        {
            new Row { new Cell("icons/M1", Quality.N, 24), new Cell("icons/M2", Quality.SR, 1000) { Selected = true, New = true }, new Cell("icons/M3", Quality.UR) { Flag = "使用中" }, new Cell("icons/M9", Quality.SSR) { Stamp = "售罄" }, new Cell() },
            new ListRow(new Avatar(new FigureView("lodger", "L004") { Crop = Crop.Face }), "周伯", "嫌收音机太响"),
            new ListRow(null, "周伯", "嫌收音机太响") { new Tag("早起") },
            new Row(24, equal: true) { new Button("再想想").Sized(0, 112), new Button("买下", null, Kind.Main, "signs/gift-box").Sized(0, 112) },
            new Row { new Button("使用", null, Kind.Main).Sized(0, 68), new Button("退租", null, Kind.Danger), new Button("未开放") { Why = "x" }, new Round("signs/map") { Word = "地图" }, new Round(Sign.Back) },
        });
        Run(0.5f);
        using var image = App.Picture(1080, 1920);
        Artifact.Save("kit-first", image);
    }
}
