using System.Numerics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>The friend's house from outside: a touch on hall, storey or roof brings the player there.</summary>
public sealed class UIVisitGuest : Panel<UIVisitGuest>
{
    const float Wide = 760, Hall = 240, Storey = 160, Roof = 230, OverTop = 212;

    readonly Element _house = new Element().Centred();
    readonly Element _here = new Element { new Picture("visit/here") }.Sized(130, 150);
    readonly Avatar _face = new Avatar { TakesTouch = false }.Box(27, 24, 76, 76);
    Button _egg = null!;
    int _storeys = -1;

    static GameRenderManager Scene => GameRenderManager.Instance;

    protected override Element View()
    {
        _here.Add(_face);
        return new Window("想去哪儿看看？", 940)
        {
            _house,
            new Row(24, equal: true) { (_egg = new Button("送个蛋", OnGiftClick, icon: "icons/VG001")).Sized(0, 112), new Button("回家", OnExitClick, icon: "signs/go-home").Sized(0, 112) },
        };
    }

    public override void Refresh()
    {
        Build();
        _egg.Why = UIVisitGuestGift.Given;
    }

    /// <summary>As many storeys as the host has rooms.</summary>
    void Build()
    {
        int storeys = Math.Max(1, GameManager.game.Apartment._rooms.Select(r => r.id / 5 + 1).DefaultIfEmpty(1).Max());
        float high = Hall + storeys * Storey + OverTop;
        if (storeys != _storeys)
        {
            _storeys = storeys;
            _here.MoveTo(null);
            _house.Refill();
            _house.Sized(Wide, high);
            // Each part lies on the edge of the one below.
            _house.Add(new HousePart("visit/house-hall", "大厅", () => Go(EnumArea.Hall)).Box(0, high - Hall, Wide, Hall));
            for (int i = 0; i < storeys; i++)
            {
                int storey = i;
                _house.Add(new HousePart("visit/house-floor", $"{i + 1}楼", () => OnFloorClick(storey)).Box(0, high - Hall - (i + 1) * Storey, Wide, 170));
            }
            _house.Add(new HousePart("visit/house-roof", "天台", () => Go(EnumArea.Roof)).Box(0, 0, Wide, Roof));
        }
        float y = Scene.CurrentArea switch
        {
            AreaFloor => Hall + (Scene.CurrentFloor * 2 + (Scene._characterController is { } guest && AreaFloor.IsUpper(guest.Position.Y) ? 1.5f : 0.5f)) * Storey,
            AreaRoom { Room: var room } => Hall + (room.id / 5 + 0.5f) * Storey,
            { Area: EnumArea.Roof } => Hall + storeys * Storey + 60,
            _ => Hall / 2,
        };
        _face.ShowSelf();
        _house.Add(_here.At(Wide - 210, high - y - 140));
    }

    void Go(EnumArea area)
    {
        Close();
        Scene.Visit(area);
    }

    void OnFloorClick(int storey)
    {
        Close();
        Scene.Visit(EnumArea.Floor, storey / 2);
        Scene._characterController?.StandAt(AreaFloor.DoorAt(storey * 5));
    }

    void OnGiftClick()
    {
        Close();
        UIVisitGuestGift.Show();
    }

    static void OnExitClick() => UIVisitGuestExit.Show();

    /// <summary>A part of the house that lights up under the finger.</summary>
    sealed class HousePart : Control
    {
        readonly string name;
        readonly Picture picture;

        public HousePart(string source, string name, Action tapped)
        {
            (this.name, Tapped) = (name, tapped);
            Stage.Add(picture = new Picture(source).Fill());
            Stage.Add(new Tag(name, Pal.Cream).Pin(Place.Left, -66));
        }

        public override string Says => name;
        protected override Vector2 Natural => new(Wide, Storey);
        protected override void Paint(SKCanvas c) { }
        protected override void Follow() => picture.Colour = Pal.Mix(SKColors.White, Pal.Honey.Light, Math.Max(Sunk, Risen * 0.6f));
    }
}
