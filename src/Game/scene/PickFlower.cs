using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>A flower that gives a petal of the sun by day and one of the moon at night.</summary>
public sealed class PickFlower : Node
{
    const string Sun = Coins.SunPetals, Moon = Coins.MoonPetals;
    /// <summary>Its leaves stay until it blooms again.</summary>
    const string Picked = "areas/flower-picked";

    const float Before = 0.35f;

    readonly EnumArea area;
    readonly int index;
    readonly float home;
    readonly Sprite flower = new() { Shadow = 30 };
    /// <summary>Loose petals beside it: the more days have gone by, the more lie there.</summary>
    readonly Sprite[] marks = [.. Enumerable.Range(0, 3).Select(i => new Sprite { Turn = 35 * (i - 1), Depth = -0.1f }.At(0.42f * (i - 1), -0.12f - 0.1f * (i % 2)))];
    readonly TapArea tap = new() { Size = new(1.3f, 1.4f), Centre = new(0, 0.6f) };

    public PickFlower(EnumArea area, SceneMark spot)
    {
        (this.area, index, home) = (area, spot.index, spot.y);
        Name = $"{AreaScene.Flower}{index}";
        Position = new(spot.x, spot.y);
        Depth = spot.y;
        tap.ComesFirst = tap.Once = true;
        Add(flower);
        foreach (var mark in marks) Add(mark);
        Add(tap);
        tap.Tapped = OnPickPonitClick;
    }

    static string Petal => IsNight ? Moon : Sun;
    int Count => GameManager.game._pickPoint.GetPickData(area, index) is { } petals ? IsNight ? petals.moon : petals.sun : 0;
    static bool IsNight => GameManager.game._time.IsNight;

    protected override void OnActivated()
    {
        this.Listen(Refresh, EnumEvent.OnPickPointChange, EnumEvent.OnDayNightChange, EnumEvent.OnTutorialFinish);
        Refresh();
        // Every one sways in its own time.
        flower.Sway(4, 1.6f + index * 0.2f);
    }

    protected override void OnDeactivated()
    {
        flower.KillTweens();
    }

    void Refresh()
    {
        int count = Count, lying = count switch { 0 => 0, 1 => 1, _ when IsNight => count, <= 5 => 1, <= 10 => 2, _ => 3 };
        flower.Picture = "icons/" + Petal;
        foreach (var mark in marks) mark.Picture = IsNight ? "areas/petal-moon" : "areas/petal-sun";
        // What shines by itself can be found in the dark.
        foreach (var sprite in marks.Prepend(flower)) sprite.Layer = IsNight ? RenderLayer.NightVisible : RenderLayer.Normal;
        if (count == 0) (flower.Picture, flower.Layer) = (Picked, RenderLayer.Normal);
        flower.Active = GameManager.selfGame.IsTutorialDone(EnumTutorial.Begin);
        tap.Active = flower.Active && count > 0;
        for (int i = 0; i < marks.Length; i++) marks[i].Active = tap.Active && i < lying;
    }

    /// <summary>It grows before what stands on its place.</summary>
    public void StepOut(IEnumerable<FacilityView> pieces)
    {
        Position.Y = home;
        foreach (var piece in pieces.Where(p => !p.HangsOnWall).OrderByDescending(p => p.Position.Y))
        {
            var size = piece.FullSize / World.Unit;
            if (Math.Abs(piece.Position.X - Position.X) < size.X / 2 && Position.Y >= piece.Position.Y && Position.Y < piece.Position.Y + size.Y) Position.Y = piece.Position.Y - Before;
        }
        Depth = Position.Y;
    }

    public void OnPickPonitClick()
    {
        if (!GameManager.SelfSave || ConfigManager.Instance.GetCfgPickPoint(area, index) is not { } row) return;
        AudioManager.PlayAudioEffect(AudioNameEnum.Plant_Get);
        (string petal, int count) = (Petal, Count);
        GameManager.network.PickGet(row.id, IsNight, () => UIManager.ShowCollected(petal, WorldPosition, count));
    }
}
