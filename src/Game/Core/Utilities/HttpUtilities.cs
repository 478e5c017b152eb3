/*
 * Fetches remote files to local paths, keeping a limited number of downloads in flight.
 * FetchFilesAsync starts a task for each file and calls TakeOne whenever the limit is reached,
 * then until none is left. TakeOne books each outcome in the batch's shared Fetch object, which
 * FetchFilesAsync reads at the end to choose between a result and an exception. Progress runs the
 * other way: each request reports to its FileProgress, which passes the fraction to Fetch and so
 * to the caller's handler.
 */
using System.Diagnostics;
using Vorn.Core.VornBackend;

namespace Vorn.Core;

/// <summary>Downloads straight into local files, several at a time.</summary>
public static class HttpUtilities
{
    public readonly record struct FetchFileInfo(string SourceUrl, string DestinationUrl)
    {
        /// <summary>If known. The local file is never dated earlier: where the clock is behind it would always seem out of date.</summary>
        public DateTime? LastModified { get; init; }

        /// <summary>
        /// Only the local path gets the name appended; the remote path is used whole.
        /// </summary>
        public static FetchFileInfo FromUri(string name, string remotePath, string localBasePath) => new(remotePath, localBasePath + "/" + name);
    }

    /// <summary>The same object is reported again and again.</summary>
    public sealed class FetchFileProgress
    {
        public int TotalFiles;
        /// <summary>
        /// Counts successes only, so it stays below TotalFiles when a download fails.
        /// </summary>
        public int DownloadedFiles;
        public float Progress01;
    }

    /// <summary>
    /// Network and disk failures throw instead, so a returned count covers only the other kinds.
    /// </summary>
    public readonly record struct FetchFilesResult(int Failures);

    /// <summary>The file appears only when all of a good answer has arrived. Every failure is an exception.</summary>
    public static async Task<bool> DownloadFileAsync(
        string remotePath, string localPath, IProgress<float> progress, TimeSpan timeout, WebRequestBehaviourBase requestBehaviourVorn, CancellationToken ct)
    {
        using var request = new WebRequest(remotePath) { TargetFile = localPath };
        try
        {
            await WebRequestUtilities.RequestWithTimeoutAsync(request, progress, timeout, requestBehaviourVorn, ct);
            return true;
        }
        catch (DataProcessingErrorException failure)
        {
            Log.Warning($"Unable to save {localPath}: {request.Error}");
            // Becomes an IOException because TakeOne recognises a disk failure by that type.
            throw new IOException(request.Error, failure);
        }
    }

    /// <summary>Fails as a whole when the network or the disk does; other failures are counted.</summary>
    public static async Task<FetchFilesResult> FetchFilesAsync(
        int maxConcurrent, IReadOnlyList<FetchFileInfo> files, IProgress<FetchFileProgress> progressHandler, TimeSpan timeout,
        WebRequestBehaviourBase requestBehaviourVorn, CancellationToken ct)
    {
        var fetch = new Fetch(files.Count, progressHandler);
        // Every download gets this token, so either the caller or TakeOne can stop them all.
        using var stop = CancellationTokenSource.CreateLinkedTokenSource(ct);
        var clock = Stopwatch.StartNew();
        var running = new List<Task<bool>>();
        for (var i = 0; i < files.Count; i++)
        {
            // With a limit of 3, the fourth file waits until one of the first three ends. The
            // limit must be at least 1: Task.WhenAny throws on an empty list.
            if (running.Count >= maxConcurrent)
                await TakeOne(running, fetch, stop);
            running.Add(Download(files[i], new FileProgress(fetch, i)));
        }
        while (running.Count > 0)
            await TakeOne(running, fetch, stop);

        Log.Info($"Downloaded {fetch.Progress.DownloadedFiles} files with {fetch.Failures} failures in {clock.ElapsedMilliseconds} ms");
        // Thrown only after the remaining files have had their turn. A disk failure takes
        // precedence over a network failure.
        if (fetch.DiskFailure != null)
            throw fetch.DiskFailure;
        return fetch.IsNetworkDown ? throw new NetworkException() : new(fetch.Failures);

        async Task<bool> Download(FetchFileInfo file, FileProgress progress)
        {
            await DownloadFileAsync(file.SourceUrl, file.DestinationUrl, progress, timeout, requestBehaviourVorn, stop.Token);
            // An unknown date is null and fails the pattern, which leaves the file's time alone.
            // ToUniversalTime reads a date of unspecified kind as local time.
            if (file.LastModified?.ToUniversalTime() is { } changed && changed > File.GetLastWriteTimeUtc(file.DestinationUrl))
                File.SetLastWriteTimeUtc(file.DestinationUrl, changed);
            return true;
        }
    }

    private static async Task TakeOne(List<Task<bool>> running, Fetch fetch, CancellationTokenSource stop)
    {
        var finished = await Task.WhenAny(running);
        // Taken out before its outcome is looked at, so a failed task can't be picked again.
        running.Remove(finished);
        try
        {
            // WhenAny doesn't throw for a failed task; this await brings its exception out.
            await finished;
            fetch.Progress.DownloadedFiles++;
            fetch.Report();
        }
        catch (OperationCanceledException)
        {
            // One cancelled download ends the batch: the others are told to stop, and the
            // exception leaves FetchFilesAsync at once.
            stop.Cancel();
            throw;
        }
        catch (Exception failure)
        {
            fetch.Failures++;
            if (failure is NetworkException)
                fetch.IsNetworkDown = true;
            else if (failure is IOException disk)
                fetch.DiskFailure = disk;
            else
                Log.Exception(failure);
        }
    }

    private sealed class Fetch(int files, IProgress<FetchFileProgress> handler)
    {
        private readonly float[] _fractions = new float[files];

        public FetchFileProgress Progress { get; } = new() { TotalFiles = files };
        public int Failures { get; set; }
        public bool IsNetworkDown { get; set; }
        public IOException? DiskFailure { get; set; }

        public void Report(int file, float fraction)
        {
            _fractions[file] = fraction;
            Report();
        }

        public void Report()
        {
            // The mean over all files: with one of four done and another half way, 1.5 / 4 =
            // 0.375. An empty batch never reports, so the divisor isn't zero.
            Progress.Progress01 = _fractions.Sum() / _fractions.Length;
            handler.Report(Progress);
        }
    }

    private sealed class FileProgress(Fetch fetch, int file) : IProgress<float>
    {
        public void Report(float value) => fetch.Report(file, value);
    }
}
