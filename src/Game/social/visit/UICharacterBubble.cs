using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Lies over a friend's house: whose it is, the ways on and home, and at a door the button that leads through it.</summary>
public sealed class UICharacterBubble : Panel<UICharacterBubble>
{
    const float Lowest = 1640;

    static readonly EnumArea[] _areaAvaliable = [EnumArea.Hall, EnumArea.Garden, EnumArea.Workshop, EnumArea.CatHouse, EnumArea.Living, EnumArea.Floor];

    readonly UIFriendItem _info = new(UIFriendItem.Kind.Host);
    Button _bubble = null!;
    Round _gift = null!;
    EnumArea _areaTo;
    int _roomIndex = -1;

    static GameRenderManager Scene => GameRenderManager.Instance;

    protected override Element View() => new Element
    {
        (_bubble = new Button("", OnAreaClick, Kind.Main) { Name = "through" }),
        new FullWindow
        {
            _info.Box(24, 26, 808, 132),
            new Button("回家", UIVisitGuestExit.GoHome, icon: "signs/go-home").Sized(200, 88).Pin(Place.TopRight, -24, 48),
            new Round("signs/go-floor", () => UIVisitGuest.Show()) { Floats = true, Word = "去哪儿" }.Sized(104, 104).Pin(Place.BottomRight, -40, -76),
            (_gift = new Round("icons/VG001", () => UIVisitGuestGift.Show()) { Floats = true, Word = "送蛋" }).Sized(104, 104).Pin(Place.BottomRight, -176, -76),
        },
    }.Fill();

    protected override void OnActivated()
    {
        base.OnActivated();
        OnBack(() => UIVisitGuestExit.Show());
    }

    protected override void Begin() => ToBack();

    public override void Refresh()
    {
        if (GameManager.game._host is { } host) _info.Show(host);
    }

    protected override void LateTick()
    {
        if (_gift.Why != UIVisitGuestGift.Given) _gift.Why = UIVisitGuestGift.Given;
        if (Scene._characterController is not { } figure) return;
        (_areaTo, _roomIndex) = Scene.CurrentArea is AreaFloor ? AtDoor(figure) : (figure.GetTileAccess(), -1);
        bool leads = _roomIndex >= 0 || _areaTo != Scene.CurrentAreaType && _areaAvaliable.Contains(_areaTo);
        _bubble.Active = leads && !figure.IsWalking;
        if (!_bubble.Active) return;
        _bubble.Text = _roomIndex >= 0 ? $"进{RoomCard.NumberOf(_roomIndex)}室" : _areaTo is EnumArea.Living or EnumArea.Floor ? "去楼道" : $"去{NameOf(_areaTo)}";
        // At his feet, where nobody's words hang.
        var at = App.Current.World.Camera.ToScreen(figure.Position);
        float half = _bubble.Width / 2 + 16;
        _bubble.Position = new(Math.Clamp(at.X, Engine.View.Seen.Left + half, Engine.View.Seen.Right - half) - _bubble.Width / 2, Math.Min(at.Y + 24, Lowest));
    }

    static string NameOf(EnumArea area) => ConfigManager.Instance.GetCfgArea(area)?.Name ?? "";

    /// <summary>The room before whose door the figure stands, or the lift that goes down to the hall.</summary>
    static (EnumArea, int) AtDoor(CharacterController figure)
    {
        int first = Scene.CurrentFloor * AreaFloor.Doors;
        for (int room = first; room < first + AreaFloor.Doors; room++)
            if (GameManager.game.Apartment.GetRoomData(room) != null && figure.IsNear(AreaFloor.DoorAt(room))) return (EnumArea.NONE, room);
        return (figure.GetTileAccess() == EnumArea.Hall ? EnumArea.Hall : EnumArea.NONE, -1);
    }

    void OnAreaClick()
    {
        AudioManager.PlayAudioEffect(AudioNameEnum.Door);
        if (_roomIndex >= 0 && GameManager.game.Apartment.GetRoomData(_roomIndex) is { } room) Scene.Visit(room);
        else if (_areaTo is EnumArea.Living or EnumArea.Floor) Scene.Visit(EnumArea.Floor, Scene.CurrentRoom?.Floor ?? 0);
        else Scene.Visit(_areaTo);
    }
}
