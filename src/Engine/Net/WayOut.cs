using System.Net;

namespace Lamplight.Engine;

/// <summary>The system's proxy, but not for the way to this computer itself: there stands the player's own server.</summary>
sealed class WayOut : IWebProxy
{
    public ICredentials? Credentials { get => HttpClient.DefaultProxy.Credentials; set => HttpClient.DefaultProxy.Credentials = value; }
    public Uri? GetProxy(Uri to) => to.IsLoopback ? null : HttpClient.DefaultProxy.GetProxy(to);
    public bool IsBypassed(Uri to) => to.IsLoopback || HttpClient.DefaultProxy.IsBypassed(to);
}
