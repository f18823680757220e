using Lamplight.Engine;
using Lamplight.Rules;

namespace Lamplight.Game;

/// <summary>What the update service has said about this game.</summary>
public sealed class Updates
{
    /// <summary>The line from which this game gets its updates, as the service knows it. Developers choose it, from the next start on.</summary>
    public static string Channel => Path.ToString();

    public static UpdatePath Path
    {
        get => GameManager.Instance.developerBuild ? (UpdatePath)App.Current.Settings.Get("UpdataPath", 0) : UpdatePath.Desktop;
        set => App.Current.Settings.Set("UpdataPath", (int)value);
    }

    HttpHotUpdateData.Data data = new();
    int patch;

    static Updates Now => App.Current.Single<Updates>();

    /// <summary>How far this game is patched.</summary>
    public static int Patch { get => Now.patch; set => Now.patch = value; }
    public static bool IsObsolete => Now.data.obsolete.Contains(Host.Version);
    public static bool IsShutdown => Now.data.is_shutdown > Now.data.PermissionOf(GameSaveLoad.UUID);
    public static string ShutdownMessage => Now.data.shutdown_msg is { Length: > 0 } message ? message : "服务器已关闭";

    /// <summary>As the service counts it.</summary>
    public static string Version => NetworkManager.GetCdnVersion(Host.Version) + ".0";

    public static HttpCall Ask(Action<HttpCall>? done = null) => WebPages.Ask("/patch", done, ("res", Channel), ("ver", Version));

    /// <summary>Who was turned away asks once more: the door may be open again.</summary>
    public static void Renew(Action then)
    {
        UINetworkWaiting.Show(-1);
        Ask(call =>
        {
            UINetworkWaiting.Dismiss();
            if (WebPages.Understand<HttpHotUpdateData>(call)?.data is { } data) Take(data);
            then();
        });
    }

    /// <summary>Takes over all that does not need a download.</summary>
    public static void Take(HttpHotUpdateData.Data data)
    {
        Now.data = data;
        var network = GameManager.network;
        if (data.connect_try_max > 0) network.ReconnectLimit = data.connect_try_max;
        if (data.connect_timeout > 0) network.ConnectTimeOut = data.connect_timeout;
        if (data.request_timeout > 0) network.RequestTimeOut = data.request_timeout;
    }

    /// <summary>The game server tells where it will be from the next connection on.</summary>
    public static void Move(Dictionary<string, string> urls)
    {
        if (urls.Count > 0 && !Now.data.version_urls.ContainsKey(Host.Version)) GameManager.network.SERVER_URL = GameManager.network.GetUrlByPatch(urls, Patch);
    }

    /// <summary>The server for the version and patch that are now in force.</summary>
    public static string Server => Now.data.version_urls.GetValueOrDefault(Host.Version) ?? GameManager.network.GetUrlByPatch(Now.data.ws_urls, Patch);
}
