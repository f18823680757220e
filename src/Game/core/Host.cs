using System.Diagnostics;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;
using SkiaSharp;

namespace Lamplight.Game;

/// <summary>What the game asks of the computer that it runs on, where on a telephone it would ask the maker's shop and services.</summary>
public static class Host
{
    public static string Version { get; } = typeof(Host).Assembly.GetName().Version!.ToString(3);

    /// <summary>Bytes that the player's folder can still take.</summary>
    public static long FreeSpace => SafeFile.RoomIn(App.Current.Options.Data);
    /// <summary>The player's own server can store nothing any more.</summary>
    public static bool IsFull => FreeSpace < 1 << 20;

    /// <summary>Opens a page in the browser. Addresses come from outside: anything but a page could start a program.</summary>
    public static bool OpenBrowser(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https"))
        {
            Log.Warning($"{url} is no page");
            return false;
        }
        Open(page.AbsoluteUri, "浏览器");
        return true;
    }

    /// <param name="with">What the computer needs for it, and may not have.</param>
    static void Open(string what, string with)
    {
        if (!App.Current.Options.Live) return;
        try { Process.Start(new ProcessStartInfo(what) { UseShellExecute = true })?.Dispose(); }
        catch (Exception e) when (e is System.ComponentModel.Win32Exception or InvalidOperationException or PlatformNotSupportedException)
        {
            Log.Info($"{what} cannot be opened: {e.Message}");
            MessageBox.Tell("打不开", $"这台电脑上没找到{with}，请自己去看看：\n{what}");
        }
    }

    /// <summary>Saves a picture where the player keeps his own, and tells him where. To whom he gives it is his affair.</summary>
    public static string Share(SKImage picture) => Share(Pictures.ToPng(picture));

    public static string Share(byte[] png)
    {
        var folder = App.Current.Options.Live ? Environment.GetFolderPath(Environment.SpecialFolder.MyPictures) : "";
        folder = Path.Combine(folder == "" ? App.Current.Options.Data : folder, "暖灯公寓");
        var file = Path.Combine(folder, $"{App.Current.Clock.UtcNow.ToLocalTime():yyyyMMdd-HHmmss}.png");
        if (SafeFile.TryWrite(file, png)) MessageBox.Ask("照片存好了", file, "打开文件夹", () => Open(folder, "文件管理器"), no: "好的");
        else UIManager.ShowHint("照片没有存下来，磁盘可能满了");
        return file;
    }

    /// <summary>Asks for money that is not real.</summary>
    public static void Pay(CfgShopGoods goods, Action paid, Action cancelled) => App.Current.Canvas(CanvasLayer.Network).Add(new Cashier(goods) { Paid = paid, Cancelled = cancelled });

    /// <summary>Shows a short advert of the neighbourhood.</summary>
    /// <param name="ended">True when it was watched to its end.</param>
    /// <returns>False when there is none to show.</returns>
    public static bool ShowAdvert(Action<bool> ended)
    {
        var film = new Advert { Ended = ended };
        if (film.Plays) App.Current.Canvas(CanvasLayer.Network).Add(film);
        return film.Plays;
    }
}
