using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A door on the corridor and what hangs around it: number, face of the lodger, letters.</summary>
public sealed class RoomCard : Node
{
    static readonly (string Name, Tone Tone)[] colours =
        [("coral", Pal.Coral), ("sky", Pal.Sky), ("leaf", Pal.Leaf), ("honey", Pal.Honey), ("dusk", Pal.Dusk), ("rose", Pal.Rose), ("brick", Pal.Brick)];
    const string Dusty = "plum";
    static readonly SKColor dark = SKColor.Parse("9AA0C4");

    readonly SceneCards form;
    readonly Dictionary<string, Fixture> parts = [];
    readonly Label number = new("", 34, bold: true), sign = new("", 30, bold: true);
    readonly Board face = new();
    readonly Lamp lamp = new Lamp("areas/glow") { Scale = new(0.8f) }.At(-1.63f, 3.13f);
    readonly UIPhotoFrame couple = new() { Scale = new(0.3f) };
    Avatar? avatar;
    string known = "";
    bool home;

    public int Id { get; private set; } = -1;
    /// <summary>Null while it is full of dust.</summary>
    public ApartmentRoomData? Room { get; private set; }

    public Fixture Door => parts["door"];

    public RoomCard(SceneCards form, int place)
    {
        this.form = form;
        Position = new(form.at[place][0], form.at[place][1]);
        Add(lamp);
    }

    /// <summary>101 to 105, 201 to 205 …</summary>
    public static int NumberOf(int index) => (index / 5 + 1) * 100 + index % 5 + 1;

    /// <summary>Of a room's door, from both sides.</summary>
    public static string ColourOf(int index) => colours[index * 3 % colours.Length].Name;

    /// <summary>Teaches the pictures the colours of the doors.</summary>
    public static void Mix(Pictures pictures)
    {
        foreach (var (name, tone) in colours.Append((Dusty, Pal.Plum)))
            pictures.Dye(name, "6A9F5B", Hex(tone.Dark), "8CBF7B", Hex(tone.Base), "BDDDB1", Hex(tone.Light));

        static string Hex(SKColor c) => $"{c.Red:X2}{c.Green:X2}{c.Blue:X2}";
    }

    public void Put(Fixture part)
    {
        parts[part.Name] = part;
        if (part.Name == "number") part.Add(new Board { number.Pin(Place.Centre) }.At(0, 0.3f));
        if (part.Name == "lock") part.Add(new Board { sign.Pin(Place.Centre) }.At(0, 0.7f));
        if (part.Name == "head") part.Add(face.At(0, 0.46f));
        if (part.Name == "door") part.Add(new Board { couple }.At(0, 1.5f));
    }

    public void Show(int index)
    {
        var house = GameManager.game.Apartment;
        (Id, Room) = (index, house.GetRoomData(index));
        bool next = Room == null && house.GetLockRoomIndex() == index;
        var looks = form.looks[Room == null ? "locked" : Math.Min(Room.lv, 2).ToString()];
        foreach (var (name, part) in parts) part.State = looks.GetValueOrDefault(name, part.Thing.state);
        // The others wait for their turn behind a padlock, in the same shade as their doors.
        if (Room == null && !next) parts["lock"].State = "later";
        (parts["lock"].Look as Sprite)?.Tint = next ? SKColors.White : dark;
        Door.Dye = Room == null ? Dusty : ColourOf(index);
        (Door.Look as Sprite)?.Tint = Room == null ? dark : SKColors.White;
        number.Text = NumberOf(index).ToString();
        sign.Text = next ? "待打扫" : "";
        ShowLodger();
    }

    /// <summary>Honey plate and a clear face: at home. Dusky plate, pale face: out.</summary>
    public void ShowLodger()
    {
        var lodger = Room == null ? null : GameManager.game.Apartment.LodgerGet(Room.Lodger);
        home = lodger != null && StaticData.IsRoom(lodger._areaCurrent) && lodger.RoomCurrent == Id;
        if (Room != null) parts["number"].State = home || lodger == null ? "built" : "dark";
        parts["letter"].State = lodger?.NewLetter == true ? "new" : "none";
        parts["story"].State = home && lodger!.Arriving && (lodger is { _lodgerStory: not "", state: AgentData.State.Normal } || IsAsked(lodger)) ? "new" : "none";
        if (known != (lodger?.template ?? ""))
        {
            known = lodger?.template ?? "";
            avatar?.Destroy();
            avatar = null;
            var spouse = lodger == null ? null : GameManager.game.SpouseOf(lodger.template);
            couple.ShowAgent(spouse == null ? null : lodger, spouse);
            if (lodger != null)
            {
                avatar = new Avatar(lodger.Face) { Touchable = false }.Pin(Place.Centre).Sized(100, 100);
                face.Add(avatar);
            }
        }
        if (avatar == null) return;
        avatar.Tone = home ? colours[Id % colours.Length].Tone : Pal.Sand;
        avatar.Alpha = home ? 1 : 0.65f;
    }

    protected override void LateTick()
    {
        // It goes in with the door.
        couple.Alpha = Door.State == "open" ? 0 : 1;
        if (shines == Wanted) return;
        float step = App.Current.Clock.Delta / TurnsOn;
        lamp.Shine(shines = Math.Clamp(Wanted, shines - step, shines + step));
    }

    const float TurnsOn = 0.8f;
    float evening, shines;
    float Wanted => home ? evening : 0;

    /// <summary>The lamp beside the door burns while somebody is at home; he turns it on when he comes.</summary>
    public void Shine(float strength)
    {
        bool first = evening == 0;
        evening = strength;
        if (first && strength == 1) lamp.Shine(shines = Wanted);
    }

    /// <summary>Somebody is about to propose to him.</summary>
    static bool IsAsked(AgentLodgerData lodger) => GameManager.game is { WeddingState: WeddingData.Step.Propose } game && game._curWedding!.lodger2 == lodger.template;

    /// <summary>Who lives here, and what he pays.</summary>
    public void Tell()
    {
        if (Room == null || GameManager.game.Apartment.LodgerGet(Room.Lodger) is not { } lodger || avatar == null) return;
        Tooltip.Show(avatar, lodger.LodgerConfig.Name, $"{(Room.lv == 1 ? StaticData.GetRoomLevelString(1) : "LOFT")}，房租 {GameManager.game.Apartment.GetUnitRent(Room)}/次");
    }
}
