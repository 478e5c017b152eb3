/*
 * Sends one HTTP request, or reads one local file, on a worker while the main thread polls for the
 * outcome. WebRequest holds what to send; Send makes a fresh Transfer that holds what came of it,
 * and the getters for the answer read the current one. Transfer.Run picks ReadFile or Exchange,
 * and both pass the body through Receive and Copy into memory or a target file. The result is
 * published last, so the other values are complete once IsDone is true.
 */
using System.Net;
using System.Text;

namespace Vorn.Engine;

/// <summary>
/// InProgress has to stay 0: a new Transfer never sets its result before the end and relies on the
/// default value.
/// </summary>
public enum WebResult { InProgress = 0, Success = 1, ConnectionError = 2, ProtocolError = 3, DataProcessingError = 4 }

/// <summary>
/// One HTTP request, watched by asking it once a frame. Keeps what it is told, so that the same request can be sent again.
/// There is no cookie store, and an address with the scheme "file" reads a local file.
/// </summary>
public sealed class WebRequest(string url, string method = "GET") : IDisposable
{
    private readonly List<KeyValuePair<string, string>> _headers = [];
    /// <summary>
    /// Before the first Send this is a transfer that never runs, so the request reads as InProgress
    /// with status 0 and empty Data.
    /// </summary>
    private volatile Transfer _transfer = new();

    public string Url { get; } = url;
    public string Method { get; } = method;

    public byte[]? Body { get; set; }

    /// <summary>Where the answer goes instead of into memory. The file appears only when all of a good answer has arrived.</summary>
    public string? TargetFile { get; init; }

    /// <summary>Ends the whole transfer after this time; none by default, since most callers watch for inactivity.</summary>
    public TimeSpan? TimeLimit { get; init; }

    /// <summary>In the order in which they were first set.</summary>
    public IReadOnlyList<KeyValuePair<string, string>> Headers => _headers;

    public bool IsDone => _transfer.Result != WebResult.InProgress;
    public WebResult Result => _transfer.Result;

    /// <summary>0 when no answer came.</summary>
    public long Status => _transfer.Status;

    /// <summary>What went wrong, in the words of the system or of the status line; null after success.</summary>
    public string? Error => _transfer.Error;

    /// <summary>
    /// Empty until the whole body has arrived, after a connection error, and when the body went to
    /// TargetFile.
    /// </summary>
    public byte[] Data => _transfer.Data;
    public string Text => Encoding.UTF8.GetString(Data);
    public ulong UploadedBytes => (ulong)Interlocked.Read(ref _transfer.Uploaded);
    public ulong DownloadedBytes => (ulong)Interlocked.Read(ref _transfer.Downloaded);

    /// <summary>0 to 1; stays 0 meanwhile when the server doesn't tell the length.</summary>
    public float Progress => Result == WebResult.Success ? 1 : _transfer.Expected is > 0 and var all ? Math.Min(1, DownloadedBytes / (float)all) : 0;

    /// <summary>Names are looked up without regard to case; null when no answer came.</summary>
    public IReadOnlyDictionary<string, string>? ResponseHeaders => _transfer.Headers;

    public string? GetResponseHeader(string name) => ResponseHeaders?.GetValueOrDefault(name);

    /// <summary>A header that is set again keeps its place.</summary>
    public void SetHeader(string name, string value)
    {
        // A line break in a value would start another header line, so control characters are
        // refused. A name must be visible ASCII without a colon; a value may be empty or hold
        // other letters, which the shared clients write as UTF-8.
        if (value.Any(char.IsControl) || name.Length == 0 || name.Any(c => c is <= ' ' or ':' or > '~'))
            throw new ArgumentException($"The header {name} holds characters that no header may have.");
        // Setting "accept" after "Accept" replaces that entry, with the new spelling, instead of
        // adding a second one.
        var at = _headers.FindIndex(header => header.Key.Equals(name, StringComparison.OrdinalIgnoreCase));
        if (at < 0)
            _headers.Add(new(name, value));
        else
            _headers[at] = new(name, value);
    }

    public void Send()
    {
        // The old transfer is cancelled but goes on writing to its own object, so its late results
        // can't mix with those of the new one.
        _transfer.Cancel();
        var transfer = _transfer = new Transfer();
        // The clock starts here and runs through redirects and the body; when it ends the
        // transfer, Error reads the same as after Abort.
        if (TimeLimit is { } limit)
            transfer.CancelAfter(limit);
        // The task can be dropped because Run turns exceptions, even one from a malformed address,
        // into a result.
        _ = Task.Run(() => transfer.Run(this));
    }

    /// <summary>Ends the transfer as a connection error within a few frames.</summary>
    public void Abort() => _transfer.Cancel();

    public void Dispose() => _transfer.Cancel();

    /// <summary>One sending of the request. Written by a worker, read by the main thread.</summary>
    private sealed class Transfer
    {
        /// <summary>
        /// Ten redirects are followed. An eleventh is taken as the final answer, and its status
        /// below 400 makes it a Success.
        /// </summary>
        private const int MostRedirects = 10;
        /// <summary>
        /// Also the step in which the byte counters move: a body of 80,000 bytes is sent as 32,768,
        /// 32,768 and 14,464.
        /// </summary>
        private const int ChunkLength = 32 * 1024;

        /// <summary>
        /// The one signal for Abort, Dispose, a new Send and the time limit.
        /// </summary>
        private readonly CancellationTokenSource _cancel = new();
        private volatile WebResult _result;

        public long Uploaded;
        public long Downloaded;

        public WebResult Result => _result;
        public long Status { get; private set; }
        public string? Error { get; private set; }
        public byte[] Data { get; private set; } = [];
        public long? Expected { get; private set; }
        public IReadOnlyDictionary<string, string>? Headers { get; private set; }

        public void Cancel() => _cancel.Cancel();
        public void CancelAfter(TimeSpan time) => _cancel.CancelAfter(time);

        public async Task Run(WebRequest request)
        {
            WebResult result;
            try
            {
                var address = new Uri(request.Url);
                result = address.IsFile ? await ReadFile(address, request) : await Exchange(address, request);
            }
            catch (Exception failure)
            {
                (Status, Headers, Data) = (0, null, []);
                // Asks the token and not the exception's type, since a cancelled transfer can fail
                // in several ways.
                Error = _cancel.IsCancellationRequested ? "Request aborted" : failure.Message;
                // FileFailure comes only from writing the answer. Trouble in opening or reading a
                // local source file counts as a connection error.
                result = failure is FileFailure ? WebResult.DataProcessingError : WebResult.ConnectionError;
            }
            // Must stay the last write: the field is volatile, so a reader that sees a finished
            // result also sees the Status, Error, Data and Headers set before it.
            _result = result;
        }

        private async Task<WebResult> ReadFile(Uri address, WebRequest request)
        {
            // A missing file ends like a server's 404, so callers can treat both kinds of address
            // alike.
            if (!File.Exists(address.LocalPath))
            {
                (Status, Error) = (404, "File not found");
                return WebResult.ProtocolError;
            }
            await using var file = File.OpenRead(address.LocalPath);
            // Set before the copying starts, so that Progress can move during it.
            Expected = file.Length;
            await Receive(file, request);
            (Status, Headers) = (200, new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase));
            return WebResult.Success;
        }

        private async Task<WebResult> Exchange(Uri address, WebRequest request)
        {
            // Stays the first address through all redirects. From host A to B and back to A, the
            // headers are left out at B and sent again at A.
            var origin = address;
            var (method, body) = (new HttpMethod(request.Method), request.Body);
            for (var redirects = 0; ; redirects++)
            {
                // Made anew for each hop, because HttpClient refuses to send the same message
                // twice.
                using var message = new HttpRequestMessage(method, address);
                if (body != null)
                    message.Content = new CountedContent(body, this);
                // Content-Type belongs to the body, so it is dropped when there is none, for
                // instance after a POST has become a GET.
                foreach (var (name, value) in request.Headers)
                    if (name.Equals("Content-Type", StringComparison.OrdinalIgnoreCase))
                        message.Content?.Headers.TryAddWithoutValidation(name, value);
                    else if (SameHost(origin, address))
                        message.Headers.TryAddWithoutValidation(name, value);

                // Returns as soon as the headers are in. Otherwise the client would buffer the
                // whole body first, and DownloadedBytes could not follow it.
                using var answer = await WebConnections.For(address).SendAsync(message, HttpCompletionOption.ResponseHeadersRead, _cancel.Token);
                if ((int)answer.StatusCode is 301 or 302 or 303 or 307 or 308 && answer.Headers.Location is { } next && redirects < MostRedirects)
                {
                    var target = new Uri(address, next);
                    // https may always follow, http only from http. A step from https down to
                    // http, or to a scheme such as file, throws and ends as a connection error.
                    if (target.Scheme != Uri.UriSchemeHttps && (target.Scheme != Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps))
                        throw new HttpRequestException("The server redirects to an address that is not safe to follow.");
                    // 307 and 308 repeat the method and body. After 301, 302 or 303 a POST goes on
                    // as a GET without a body, while GET and HEAD stay what they are.
                    if ((int)answer.StatusCode is not (307 or 308) && method != HttpMethod.Get && method != HttpMethod.Head)
                        (method, body) = (HttpMethod.Get, null);
                    address = target;
                    continue;
                }

                // Null when the server names no length; Progress then stays 0 until success.
                Expected = answer.Content.Headers.ContentLength;
                // The body of an error answer goes to Data even when TargetFile is set, so an
                // error page never replaces the file.
                await using (var stream = await answer.Content.ReadAsStreamAsync(_cancel.Token))
                    await Receive(stream, request, toFile: answer.IsSuccessStatusCode);
                // .NET keeps headers about the body, such as Content-Length, in a second
                // collection. Repeated values are joined: "a" and "b" become "a, b".
                Headers = answer.Headers.Concat(answer.Content.Headers)
                    .ToDictionary(header => header.Key, header => string.Join(", ", header.Value), StringComparer.OrdinalIgnoreCase);
                Status = (int)answer.StatusCode;
                if (Status < 400)
                    return WebResult.Success;
                Error = $"HTTP/{answer.Version} {Status} {answer.ReasonPhrase}";
                return WebResult.ProtocolError;
            }
        }

        private async Task Receive(Stream from, WebRequest request, bool toFile = true)
        {
            if (request.TargetFile is not { } path || !toFile)
            {
                var memory = new MemoryStream();
                await Copy(from, memory);
                Data = memory.ToArray();
                return;
            }
            // Lies beside the target, so the final move is a rename within one folder, and the
            // fresh GUID keeps two transfers to the same path apart.
            var unfinished = $"{path}.{Guid.NewGuid():N}.part";
            try
            {
                // The block closes the file before the move below; an open file could be
                // incomplete on disk or refuse to move.
                await using (var file = OnDisk(() => File.Create(unfinished)))
                    await Copy(from, file);
                OnDisk(() => File.Move(unfinished, path, overwrite: true));
            }
            finally
            {
                // Does nothing after a successful move, since the name is gone; after a failed or
                // cancelled copy it removes the partial file.
                File.Delete(unfinished);
            }
        }

        private async Task Copy(Stream from, Stream to)
        {
            var chunk = new byte[ChunkLength];
            // A read of 0 bytes means the end of the stream. Reading stays outside OnDisk, so that
            // an IOException from the network is not taken for a disk error.
            while (await from.ReadAsync(chunk, _cancel.Token) is > 0 and var length)
            {
                OnDisk(() => to.Write(chunk, 0, length));
                Interlocked.Add(ref Downloaded, length);
            }
        }

        /// <summary>
        /// Returning a value makes the lambda a Func, so this calls the generic overload and not
        /// itself.
        /// </summary>
        private static void OnDisk(Action write) => OnDisk(() =>
        {
            write();
            return true;
        });

        /// <summary>Tells a full disk or a wrong path from a broken connection.</summary>
        private static T OnDisk<T>(Func<T> write)
        {
            try
            {
                return write();
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                throw new FileFailure(failure);
            }
        }

        /// <summary>Headers such as access tokens are meant for the host they were set for.</summary>
        private static bool SameHost(Uri one, Uri other) => one.Authority == other.Authority;

        private sealed class FileFailure(Exception cause) : Exception(cause.Message, cause);

        private sealed class CountedContent(byte[] body, Transfer transfer) : HttpContent
        {
            protected override Task SerializeToStreamAsync(Stream stream, TransportContext? context) =>
                SerializeToStreamAsync(stream, context, CancellationToken.None);

            protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context, CancellationToken token)
            {
                for (var at = 0; at < body.Length; at += ChunkLength)
                {
                    var length = Math.Min(ChunkLength, body.Length - at);
                    await stream.WriteAsync(body.AsMemory(at, length), token);
                    Interlocked.Add(ref transfer.Uploaded, length);
                }
            }

            protected override bool TryComputeLength(out long length)
            {
                // A known length lets the client send Content-Length instead of a chunked body.
                length = body.Length;
                return true;
            }
        }
    }
}
