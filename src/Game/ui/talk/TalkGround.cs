using System.Numerics;
using Lamplight.Engine;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>What lies behind those who talk: a drawn place, or in a wide window the lodger's own room as it stands there.</summary>
sealed class TalkGround : Element
{
    /// <summary>How broad the pictures of the country are for their height.</summary>
    const float Country = 2160 / 1100f;
    /// <summary>Two boards of a floor; nothing stands on the lowest ones.</summary>
    const float Boards = 163;

    /// <summary>The place, and what lies left and right of it: so wide are some windows.</summary>
    readonly List<(Picture Picture, Picture View, Picture Lamps, int Column)> ground = [];
    readonly HomePicture home = new();
    string land = "";
    /// <summary>What grows there can't be turned round.</summary>
    bool meadow;

    public TalkGround()
    {
        for (int column = -2; column <= 2; column++)
        {
            Picture view = new(), part = new() { Fit = Fit.Cover }, lamps = new() { Fit = Fit.Cover };
            ground.Add((part, view, lamps, column));
            Add(view);
            Add(part);
            Add(lamps);
        }
        Add(home);
    }

    protected override void OnActivated() => Sky.Follow(this, () => Show(land));

    /// <param name="land">The countryside in which they meet; empty for where the player is.</param>
    public void Show(string land)
    {
        this.land = land;
        var area = GameRenderManager.Instance.CurrentArea;
        home.Show(land == "" && TalkStage.IsWide ? area as AreaRoom : null);
        var sky = Sky.Now(GameManager.game);
        meadow = land != "";
        if (land != "") Pave(Sky.Outdoors(land), TalkStage.High * Country, joins: true);
        else if (area is AreaRoom { Room: { lv: > 1, ThemeBg: not "" } room } && ConfigManager.Instance.GetCfgPropRoomFURN(room.ThemeBg) is { } paper)
        {
            // Its window stands beside the head.
            Pave(sky.Indoors.Over(paper.iconRes), 1512, 2100, sky.Through("room/window-" + sky.Window));
        }
        else
        {
            var (place, inside) = PlaceOf(area?.Area ?? EnumArea.Hall);
            meadow = place is "garden" or "camp";
            Pave(inside ? sky.Indoors.Over("talks/" + place) : Sky.Outdoors("talks/" + place));
        }
    }

    protected override void OnWindowChange() => Show(land);

    /// <summary>While the stage rises, their own room stays: its floor is deep enough.</summary>
    public void Rise(float by) => home.Position.Y = by;

    /// <summary>The ground ends where the paper begins. In a tall window it is larger.</summary>
    /// <param name="wide">What of it lies beyond the view goes on to the right.</param>
    /// <param name="outside">What is seen through a window of the room.</param>
    /// <param name="joins">Its right edge goes on at the left one; its middle is seen.</param>
    void Pave(string picture, float wide = 1080, float high = TalkStage.High, string outside = "", bool joins = false)
    {
        bool night = GameManager.game._time.IsNight;
        float above = View.Seen.Height - View.Height, scale = 1 + above / TalkStage.High, first = (View.Width - (joins ? wide : View.Width) * scale) / 2;
        foreach (var (part, view, lamps, column) in ground)
        {
            part.Box(first + column * wide * scale, -above, wide * scale, high * scale).Source = home.Active ? "" : Aside(picture, column);
            part.Flip = lamps.Flip = !joins && column % 2 != 0 && part.Source == picture;
            lamps.Box(part.Position.X, -above, wide * scale, high * scale).Source = night ? LampsOf(part.Source) : "";
            view.Box(part.Position.X + (wide - 448) / 2 * scale, 168 * scale - above, 448 * scale, 448 * scale).Source = part.Source == picture ? outside : "";
        }
    }

    protected override float Spill => View.Seen.Width + View.Seen.Height;

    /// <summary>Beside the paper of a wide window the ground goes on: its lowest boards lie there again, turned round each time, so that all lines meet. They come with the wall.</summary>
    protected override void Draw(SKCanvas canvas, float alpha)
    {
        float end = View.Seen.Bottom - Parent!.Position.Y;
        var pictures = App.Current.Pictures;
        foreach (var (part, _, _, _) in ground)
        {
            float left = part.Position.X, top = part.Position.Y + part.Height, come = alpha * part.Appeared;
            if (meadow) TravelStage.GoOn(canvas, part.Shown, new(left, top - 2, left + part.Width, end), come);
            else if (pictures.Get(part.Shown) is { } image)
            {
                float from = image.Height * (1 - Boards / TalkStage.High);
                for (bool turned = true; top < end; top += Boards, turned = !turned)
                {
                    canvas.Save();
                    canvas.Scale(turned == part.Flip ? 1 : -1, turned ? -1 : 1, left + part.Width / 2, top + Boards / 2);
                    canvas.DrawImage(image, new SKRect(0, from, image.Width, image.Height), new SKRect(left, top - 1, left + part.Width, top + Boards + 1), Pictures.Smooth, pictures.Brush(SKColors.White, come));
                    canvas.Restore();
                }
            }
        }
    }

    /// <summary>There is one sun, one path and one portrait. Some places have a side of their own to the left and to the right, and quiet ground further out.</summary>
    static string Aside(string picture, int column)
    {
        var (name, colours) = Split(picture);
        string[] sides = column switch { 0 => [], -1 => ["-left", "-beside"], 1 => ["-right", "-beside"], _ => ["-beside"] };
        return sides.FirstOrDefault(side => App.Current.Pictures.Has(name + side)) is { } found ? name + found + colours : picture;
    }

    /// <summary>What shines there by night, and its stars.</summary>
    static string LampsOf(string ground)
    {
        var lamps = Split(ground).Name + "-night";
        return App.Current.Pictures.Has(lamps) ? lamps : "";
    }

    static (string Name, string Colours) Split(string picture) => picture.IndexOf('~') is > 0 and var at ? (picture[..at], picture[at..]) : (picture, "");

    static (string Ground, bool Inside) PlaceOf(EnumArea area) => area switch
    {
        EnumArea.ServeRoom or EnumArea.Coffee => ("kitchen", true),
        EnumArea.Workshop => ("workshop", true),
        EnumArea.Museum => ("museum", true),
        EnumArea.CatHouse => ("cathouse", true),
        EnumArea.Garden => ("garden", false),
        EnumArea.Roof or EnumArea.Wedding => ("roof", false),
        EnumArea.Supermarket or EnumArea.Playground or EnumArea.Express => ("market", false),
        EnumArea.Fish or EnumArea.CatBoat => ("harbour", false),
        EnumArea.CatTent or EnumArea.StationCar => ("camp", false),
        EnumArea.WorldMap or EnumArea.Outside or EnumArea.Station or EnumArea.Visit or EnumArea.GodStatue => ("street", false),
        _ => ("room", true),
    };

    /// <summary>The room with its furniture and lamps, a little out of focus, as the eye sees what lies behind a face. It is taken once.</summary>
    sealed class HomePicture : Picture
    {
        /// <summary>Units of the stage from its upper edge to where the floor begins, and how near the room comes at least.</summary>
        const float Floor = 900, Near = 1.5f;
        /// <summary>Units of the view.</summary>
        const float Blur = 5;
        /// <summary>Seconds until it is taken again when not all of the room was there.</summary>
        const float Again = 0.3f;

        AreaRoom? room;

        public void Show(AreaRoom? room)
        {
            Active = room != null;
            this.room = room;
            Take();
        }

        void Take()
        {
            Drop();
            if (room is not { Exists: true }) return;
            var (app, file) = (App.Current, room.File);
            var camera = app.World.Camera;
            Vector2 left = camera.ToScreen(new(file.left, file.floor)), right = camera.ToScreen(new(file.right, file.floor));
            float zoom = Math.Max(Near, View.Seen.Width / (right.X - left.X));
            var part = SKRect.Create((left.X + right.X - View.Seen.Width / zoom) / 2, left.Y - Floor / zoom, View.Seen.Width / zoom, View.Height / zoom);
            // People would stand there twice, and what floats through the air would hang in it.
            Node[] moving = [.. room.All<People>(), .. room.All<Particles>()];
            foreach (var one in moving) one.Hidden = true;
            using var soft = SKImageFilter.CreateBlur(Blur, Blur, SKShaderTileMode.Clamp);
            camera.Effect = new PostCameraEffect(soft);
            Image = app.Picture(part, app.PixelScale);
            camera.Effect = null;
            foreach (var one in moving) one.Hidden = false;
            Fit = Fit.Stretch;
            this.Box(View.Seen.Left, Position.Y, View.Seen.Width, View.Height);
            if (app.Pictures.Pending > 0) Call(Take, Again);
        }

        void Drop()
        {
            Image?.Dispose();
            Image = null;
        }

        protected override void OnDeactivated()
        {
            room = null;
            Drop();
        }
    }
}
