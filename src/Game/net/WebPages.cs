using System.Text.Json;
using Lamplight.Engine;
using Lamplight.Game.Ui;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>The pages that the game's server has beside its connection.</summary>
public static class WebPages
{
    const float Patience = 10, Download = 3600;
    /// <summary>Bytes of the longest list of files, and of a file whose size nobody has told.</summary>
    const long Largest = 64 << 20;

    /// <summary>The same host and port; encrypted where the connection is.</summary>
    static string Address(string server, string page) => string.Concat("http", server.AsSpan(2), page);

    static string Address(string page)
    {
        var network = GameManager.network;
        return Address(network.URL != "" ? network.URL : network.SERVER_URL != "" ? network.SERVER_URL : network.HomeUrl, page);
    }

    /// <summary>Something of the update service, which stands at the address that the player has given.</summary>
    public static HttpCall Ask(string page, Action<HttpCall>? done = null, params (string, string)[] form) => AskAt(GameManager.network.HomeUrl, page, done, form);

    public static HttpCall AskAt(string server, string page, Action<HttpCall>? done = null, params (string, string)[] form) =>
        new HttpCall(Address(server, page)) { Form = form.Length > 0 ? form : null, Done = done, TimeOut = Patience }.Send();

    /// <summary>A file of the update service, which may take its time.</summary>
    /// <param name="size">What the service has told of it; 0 when it has not.</param>
    public static HttpCall Load(string page, long size = 0) =>
        new HttpCall(Address(GameManager.network.HomeUrl, page)) { TimeOut = Download, Most = size > 0 ? size : Largest }.Send();

    /// <param name="showWaiting">The player has asked for it and waits.</param>
    public static void Get(string page, Action<HttpCall> done, bool showWaiting = true) => Send(new HttpCall(Address(page)) { Done = done }, showWaiting);

    public static void Post(string page, Action<HttpCall> done, params (string, string)[] form) => Send(new HttpCall(Address(page)) { Form = form, Done = done }, true);

    static void Send(HttpCall call, bool showWaiting)
    {
        if (showWaiting) UINetworkWaiting.Show(-1);
        call.Send();
    }

    /// <summary>What came back; null when nothing did, and then the player knows it.</summary>
    /// <param name="again">Asks once more, if the player wants to.</param>
    public static T? Read<T>(HttpCall call, Action? again = null) where T : class
    {
        // Where the line has broken, too, he goes on waiting for that.
        if (!GameManager.network._reconnect) UINetworkWaiting.Dismiss();
        if (call.IsSuccess && Understand<T>(call) is { } answer) return answer;
        var what = call.State == HttpState.Finished ? $"{call.Status}" : $"{call.State}";
        var text = $"Network Error:{what}\n网络异常，请确保网络正常连接";
        // The form that has asked may lie over everything else.
        if (again == null) MessageBox.Tell("没有回音", text, canvas: CanvasLayer.Network);
        else MessageBox.Ask("没有回音", text, "再试一次", again, no: "算了", canvas: CanvasLayer.Network);
        return null;
    }

    public static T? Understand<T>(HttpCall call) where T : class
    {
        try { return call.IsSuccess ? Json.Read<T>(call.Data) : null; }
        catch (JsonException e) { Log.Warning($"{call.Url} cannot be read: {e.Message}"); return null; }
    }
}
