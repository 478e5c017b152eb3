/*
 * Shares two long-lived HTTP clients among requests: For picks by address, so loopback traffic
 * skips the proxy and other traffic may use it.
 */
using System.Net;
using System.Text;

namespace Vorn.Engine;

/// <summary>The connections that all requests share.</summary>
internal static class WebConnections
{
    private static readonly HttpClient Outside = Create(useProxy: true);
    private static readonly HttpClient ThisMachine = Create(useProxy: false);

    public static HttpClient For(Uri address) => address.IsLoopback ? ThisMachine : Outside;

    private static HttpClient Create(bool useProxy) => new(new SocketsHttpHandler
    {
        UseProxy = useProxy,
        UseCookies = false,
        AllowAutoRedirect = false,
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        RequestHeaderEncodingSelector = static (_, _) => Encoding.UTF8,
        ResponseHeaderEncodingSelector = static (_, _) => Encoding.UTF8,
    })
    {
        // The clients set no limit, so callers must pass a token that ends a stuck request.
        Timeout = Timeout.InfiniteTimeSpan,
        DefaultRequestVersion = HttpVersion.Version11,
    };
}
