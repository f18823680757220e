using Lamplight.Engine;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>A picture that the player has taken of the game, from its file. A worker reads it.</summary>
public sealed class Snapshot : Picture
{
    const string Folder = "ApartmentPhoto";
    /// <summary>No screen shows more of it.</summary>
    const int Largest = 1080;

    static string Home => Path.Combine(App.Current.Options.Data, Folder);

    /// <summary>The oldest first.</summary>
    public static string[] All => Directory.Exists(Home) ? [.. Directory.GetFiles(Home, "*.png").Order(StringComparer.Ordinal)] : [];

    /// <summary>Its name says when it was taken, by the player's clock and by the calendar of the house; null when it can't be kept.</summary>
    public static string? Save(byte[] png, TimeData time)
    {
        var file = Path.Combine(Home, $"{App.Current.Clock.UtcNow.ToLocalTime():yyyy-MM-dd_HH-mm-ss}_{time.Year}-{time.Month}-{time.Day}_{time.Hour}-{time.Minute}-{time.Second}.png");
        if (!SafeFile.TryWrite(file, png)) return null;
        EventController.Invoke(EnumEvent.OnPhotoAll);
        return file;
    }

    public static void Delete(string file)
    {
        System.IO.File.Delete(file);
        EventController.Invoke(EnumEvent.OnPhotoAll);
    }

    /// <summary>"" for a file of another name.</summary>
    public static string DateOf(string file) =>
        Path.GetFileNameWithoutExtension(file).Split('_') is [_, _, var day, ..] && day.Split('-') is [_, var month, var number]
        && int.TryParse(month, out int m) && int.TryParse(number, out int d) ? PhotoThings.DateOf(m, d) : "";

    public string File
    {
        get;
        set
        {
            if (field == value && Image != null) return;
            field = value;
            Drop();
            if (IsActive) Load();
        }
    } = "";

    protected override void OnActivated()
    {
        base.OnActivated();
        if (File != "" && Image == null) Load();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        Drop();
    }

    void Drop()
    {
        Image?.Dispose();
        Image = null;
    }

    void Load()
    {
        var (app, file) = (App.Current, File);
        if (!app.Options.Live) { Take(file, Read(file)); return; }
        Task.Run(() =>
        {
            var read = Read(file);
            app.Post(() => Take(file, read));
        });
    }

    void Take(string file, SKImage? read)
    {
        if (!IsActive || file != File || Image != null) read?.Dispose();
        else Image = read;
    }

    /// <summary>Null when it has gone or is no picture.</summary>
    static SKImage? Read(string file)
    {
        try
        {
            using var whole = SKBitmap.Decode(file);
            if (whole == null) return null;
            float scale = Math.Min(1, (float)Largest / Math.Max(whole.Width, whole.Height));
            using var small = whole.Resize(new SKImageInfo((int)(whole.Width * scale), (int)(whole.Height * scale)), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            return SKImage.FromBitmap(small);
        }
        catch (IOException) { return null; }
    }
}
