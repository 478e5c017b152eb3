using System.Net;

namespace Vorn.Services;

/// <summary>
/// Any page in a browser on this machine can send requests here, also under a name of its own that it points to this machine.
/// Only the game and the pages of these services are answered.
/// </summary>
internal static class Neighbours
{
    public static Task Refuse(HttpContext http, RequestDelegate next)
    {
        var own = $"{IPAddress.Loopback}:{http.Connection.LocalPort}";
        var origin = http.Request.Headers.Origin.ToString();
        return http.Request.Host.Value == own && (origin.Length == 0 || origin == "http://" + own)
            ? next(http)
            : throw new ServiceFailure(FailureType.Forbidden, "These services answer only to their own pages.");
    }
}
