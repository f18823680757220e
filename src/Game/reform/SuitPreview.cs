using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>Shows a whole suit in the house before it is bought. Afterwards the player is where he was, with the same panels open.</summary>
public abstract class SuitPreview<TSelf> : Panel<TSelf, (string Suit, Action? Done)> where TSelf : SuitPreview<TSelf>
{
    readonly Strong _name = new();
    readonly Note _desc = new();
    List<UIBase> _others = [];
    Action _back = () => { };

    protected static GameRenderManager Scene => GameRenderManager.Instance;

    /// <param name="done">Called when the player has seen enough.</param>
    public static void Show(string suit, Action? done = null) => Show((suit, done));

    /// <summary>The same for one piece of it, which is seen first.</summary>
    public static void ShowPiece(string suit, string piece)
    {
        Show(suit);
        if (Scene.CurrentArea?.All<FacilityView>().FirstOrDefault(f => f.Tries && f.Id == piece) is { } asked) Scene.ResetCamera(asked.Position.X);
    }

    /// <summary>Puts it up somewhere.</summary>
    protected abstract void PutUp(string suit);

    protected override Element View() => new FullWindow
    {
        Round.ToLeave(Close),
        new Paper
        {
            new Column(8) { _name, _desc }.Box(40, 36, 640, 100),
            new Button("看好了", Close, Kind.Main).Box(728, 30, 264, 112),
        }.Sized(1032, 172).Pin(Place.Bottom, 0, -32),
    };

    protected override void Begin()
    {
        var suit = ConfigManager.Instance.GetCfgTheme(What.Suit)!;
        (_name.Text, _desc.Text) = (suit.Name, suit.desc);
        // One that is on its way out must not come back.
        _others = UIManager.GetAllActiveUI().FindAll(p => p != this && p is { GetCanvas: CanvasLayer.Top, Leaves: false });
        // Who only hurries through the picture does not wait, and what he was on his way for happens now.
        foreach (var passing in _others.FindAll(p => p.First<Pressable>() == null))
        {
            passing.Hide();
            _others.Remove(passing);
        }
        // What lies in front first: a question would go with its panel.
        foreach (var panel in _others.OrderByDescending(p => p.Index)) panel.Active = false;
        _back = WayBack();
        PutUp(suit.id);
        foreach (var panel in UIManager.GetAllActiveUI().Where(p => p.GetCanvas == CanvasLayer.Normal)) panel.Hide();
    }

    static Action WayBack()
    {
        var (area, room, storeys, x) = (Scene.CurrentAreaType, Scene.CurrentRoom, Scene.CurrentFloor, Scene.Aim);
        return () =>
        {
            // After a broken line the rooms are told anew.
            if (room != null && GameManager.game.Apartment.GetRoomData(room.id) is { } same) Scene.ShowRoom(same);
            else if (room != null || area == EnumArea.Floor) Scene.ShowStorey(storeys);
            else
            {
                Scene.ShowArea(area, reset: true);
                UIApartment.Show(CanvasLayer.Normal);
            }
            Scene.ResetCamera(x);
        };
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        OnBack(GoAway);
        // The player only looks, and tries the lamps: whoever he touched would lead him away from here, without a way back.
        App.Current.World.Only(static at => at.Parent is FacilityView { Tries: true, HasSwitch: true }, until: this);
    }

    public override void Close()
    {
        base.Close();
        // His own things come back behind it, as the others came.
        Curtain.Open();
        _back();
        foreach (var panel in _others)
        {
            panel.Active = true;
            // It has heard of nothing meanwhile.
            panel.Refresh();
        }
        // A festival may have ended.
        EventController.Invoke(EnumEvent.OnRedChange);
        What.Done?.Invoke();
    }
}

/// <summary>A suit of furniture in a sample room, with its music.</summary>
public sealed class UIRoomPreview : SuitPreview<UIRoomPreview>
{
    protected override void PutUp(string suit)
    {
        Scene.ShowSample();
        Scene.CurrentArea!.ShowSuit(suit, (_, _) => true);
    }
}

/// <summary>The hall in another style.</summary>
public sealed class UIMallSceneView : SuitPreview<UIMallSceneView>
{
    protected override void PutUp(string suit) => Scene.ShowArea(EnumArea.Hall).ShowSuit(suit, (_, _) => true);
}
