using System.Diagnostics;

namespace Vorn.Core.VornBackend;

/// <summary>For callers who don't care how far a transfer is.</summary>
public sealed class FakeProgress : IProgress<float>
{
    public void Report(float value) { }
}

public static class WebRequestUtilities
{
    private static readonly FakeProgress _fakeProgress = new();

    /// <summary>
    /// Sends a request and watches it once a frame. Only silence ends it: a slow transfer that moves may take as long as it likes.
    /// </summary>
    public static async Task RequestWithTimeoutAsync(WebRequest request, IProgress<float> progress, TimeSpan timeout, CancellationToken ct)
    {
        request.Send();
        var (downloaded, uploaded) = (0ul, 0ul);
        var lastTransfer = Stopwatch.GetTimestamp();
        var aborted = false;
        while (!request.IsDone)
        {
            if (request.DownloadedBytes != downloaded || request.UploadedBytes != uploaded)
            {
                (downloaded, uploaded) = (request.DownloadedBytes, request.UploadedBytes);
                lastTransfer = Stopwatch.GetTimestamp();
            }
            else if (!aborted && Stopwatch.GetElapsedTime(lastTransfer) > timeout)
            {
                request.Abort();
                aborted = true;
            }
            progress.Report(request.Progress);
            ct.ThrowIfCancellationRequested();
            await Frames.Next();
        }
        progress.Report(request.Progress);
    }

    /// <summary>Under a behaviour, which judges the answer and may have the same request sent again. Gives the status.</summary>
    public static Task<int> RequestWithTimeoutAsync(
        WebRequest request, IProgress<float>? progress, TimeSpan timeout, WebRequestBehaviourBase requestBehaviour, CancellationToken ct) =>
        requestBehaviour.ExecuteRequestAsync(async () =>
        {
            await RequestWithTimeoutAsync(request, progress ?? _fakeProgress, timeout, ct);
            requestBehaviour.Validate(request);
            return (int)request.Status;
        });

    /// <summary>Host and, where it isn't the usual one, port.</summary>
    public static string GetHostName(string url) => new Uri(url).Authority;
}

public static class WebRequestExtensionMethods
{
    public static string VornToString(this WebRequest? request)
    {
        if (request == null)
            return "null";
        try
        {
            return $"uri: {Secrets.Mask(request.Url)}\nresponseCode: {request.Status}\nerror: {request.Error}\ndownloadHandler.text: {Secrets.Mask(request.Text)}";
        }
        catch (Exception failure)
        {
            Log.Error($"{nameof(VornToString)}: {failure.Message}");
            return "";
        }
    }
}
