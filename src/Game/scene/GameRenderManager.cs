using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>
/// The building on the screen: shows one place at a time and keeps it in line with the model. How the view moves stands in GameRenderManager.Camera.cs.
/// </summary>
public sealed partial class GameRenderManager : Node
{
    public static GameRenderManager Instance => App.Current.Single<GameRenderManager>();

    public AreaScene? CurrentArea { get; private set; }
    public EnumArea CurrentAreaType => CurrentArea?.Area ?? EnumArea.NONE;
    /// <summary>The room that is looked into.</summary>
    public ApartmentRoomData? CurrentRoom => (CurrentArea as AreaRoom)?.Room;
    /// <summary>The pair of storeys on the corridor.</summary>
    public int CurrentFloor { get; private set; }

    public GameRenderManager()
    {
        Name = "building";
        Sky.Mix(App.Current.Pictures);
        RoomCard.Mix(App.Current.Pictures);
        UIFridge.Mix(App.Current.Pictures);
        Add(new Holding());
    }

    protected override void OnActivated()
    {
        this.Listen<int>(EnumEvent.OnAreaModuleChange, OnAreaModuleChange);
        this.Listen<string>(EnumEvent.OnFacilityChange, OnFacilityChange);
        this.Listen(EnumEvent.OnSwitchChange, OnSwitchChange);
        this.Listen<string>(EnumEvent.OnTutorialAreaUnlockSkel, id => Dig(closed => closed.OpensWith(id)));
        this.Listen<int>(EnumEvent.OnTutorialAreaUnlock, lesson => Dig(closed => closed.BelongsTo((EnumTutorial)lesson)));
        this.Listen(EnumEvent.ReloadRender, Reload);
        foreach (var change in shown) this.Listen(change, RefreshArea);
        this.Listen(LookForLesson, EnumEvent.OnAreaChange, EnumEvent.OnUIHide, EnumEvent.OnSmallGameEnd);
    }

    /// <summary>Rare changes that can be seen somewhere in a place.</summary>
    static readonly EnumEvent[] shown =
    [
        EnumEvent.OnUserNickNameChange, EnumEvent.OnLodgerTipChange, EnumEvent.OnLeaseInfoChange, EnumEvent.OnApartmentExpChange, EnumEvent.OnTutorialFinish,
        EnumEvent.OnRoomBuild, EnumEvent.OnRoomUpgrade, EnumEvent.OnRoomFurnitureChange, EnumEvent.OnRoomDropRefresh, EnumEvent.OnWishDropClear, EnumEvent.OnLodgerAdd,
        EnumEvent.OnRoomLetterDel, EnumEvent.OnLodgerStoryRefresh, EnumEvent.OnWeddingChange, EnumEvent.OnNetworkReconnectDone, EnumEvent.OnFestivalChange,
        EnumEvent.OnLocalizationChange,
    ];

    // ---- from place to place ----------------------------------------------------------------------

    /// <param name="reset">Begins anew if the area is shown already.</param>
    public AreaScene ShowArea(EnumArea area, bool reset = false)
    {
        if (CurrentArea?.Area == area && !reset) return CurrentArea;
        if (AreaScene.Of(area) is { } scene) return Show(scene);
        Log.Error("Cannot find area " + area);
        return CurrentArea ?? ShowArea(EnumArea.Hall);
    }

    /// <summary>The corridors of two storeys, with the panel that belongs to them.</summary>
    public void ShowStorey(int pair)
    {
        bool other = CurrentFloor != pair;
        CurrentFloor = pair;
        ShowArea(EnumArea.Floor, reset: other);
        UILivingRoomBack.Dismiss();
        if (!GameManager.SelfSave) return;
        UILivingRoom.Show(CanvasLayer.Normal);
        UIApartment.Dismiss();
    }

    /// <summary>Into a lodger's room.</summary>
    public void ShowRoom(ApartmentRoomData room)
    {
        if (CurrentRoom == room) return;
        CurrentFloor = room.Floor;
        Show(new AreaRoom(room));
        UILivingRoom.Dismiss();
        if (GameManager.SelfSave)
        {
            UILivingRoomBack.Show(room.id, CanvasLayer.Normal);
            UIApartment.Dismiss();
        }
        EventController.Invoke(EnumEvent.OnRoomEnter);
    }

    public void ShowSample() => Show(new AreaRoom(ApartmentRoomData.Sample()));

    /// <summary>Out of the room to its door.</summary>
    public void BackToLivingList()
    {
        var room = CurrentRoom;
        ShowStorey(CurrentFloor);
        if (room == null) return;
        ResetCamera(AreaFloor.DoorOf(room.id));
        EventController.Invoke(EnumEvent.OnRoomLeave);
    }

    AreaScene Show(AreaScene scene)
    {
        if (CurrentArea != null)
        {
            AudioManager.OnSceneChange();
            UILodgerBubble.Dismiss();
            bool leaves = CurrentArea is AreaFloor or AreaRoom && scene is not (AreaFloor or AreaRoom);
            CurrentArea.Active = false;
            CurrentArea.Destroy();
            if (leaves) LeaveRooms();
        }
        CurrentArea = scene;
        AudioManager.PlayPlaceBGM(scene.File.music);
        if (scene is not AreaRoom && Lamplighter.For(scene) is { } lamplighter) scene.Add(lamplighter);
        scene.Add(new DayLight());
        scene.Add(new SkyFall(scene));
        scene.Refresh();
        Add(scene);
        FindRange();
        Sinks = sunk = 0;
        scene.Add(new People(scene));
        scene.Add(new Leftovers(scene.Area));
        scene.Add(new LeftBehind(scene));
        foreach (var (at, _) in GameManager.game._visitChest.Where(c => c.Value == scene.Area)) scene.Add(new ApartmentVisitChest(at));
        ResetCamera();
        EventController.Invoke(EnumEvent.OnAreaChange);
        return scene;
    }

    static void LeaveRooms()
    {
        UILivingRoom.Dismiss();
        UILivingRoomBack.Dismiss();
        if (GameManager.SelfSave) UIApartment.Show(CanvasLayer.Normal);
    }

    // ---- what changes while it is shown -----------------------------------------------------------

    /// <summary>After a broken line a place stays as it is until the server has told everything.</summary>
    void RefreshArea() { if (GameManager.network.LoginDone) CurrentArea?.Refresh(); }

    void OnAreaModuleChange(int area)
    {
        if ((int)CurrentAreaType != area) return;
        CurrentArea!.RefreshBg();
        CurrentArea.RefreshFacilities();
    }

    void OnFacilityChange(string pos) => CurrentArea?.RefreshFacility(pos);

    void OnSwitchChange()
    {
        FindRange();
        RefreshArea();
    }

    void Dig(Func<AreaLock, bool> which)
    {
        // The switch may have hidden it already.
        foreach (var closed in CurrentArea?.All<AreaLock>(inactive: true).Where(which) ?? []) closed.Open();
        FindRange();
    }

    /// <summary>Builds the place anew before the player's eyes.</summary>
    void Reload()
    {
        float x = Aim;
        if (CurrentArea is AreaRoom room) Show(new AreaRoom(room.Room));
        else if (CurrentArea != null) ShowArea(CurrentAreaType, reset: true);
        ResetCamera(x);
    }
}
