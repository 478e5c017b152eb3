/*
 * Runs WebRequest against a listener in the same process, and against dead ends and a local file.
 * The constructor starts the listener and leaves Serve looping on the thread pool, where the path
 * of a request picks the answer. Tests send through Run, which waits until the request is done,
 * and then compare result, status and content. xUnit makes a new instance for each test, so
 * server, folder and _seen are fresh every time; Dispose aborts the listener, which also ends
 * Serve.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Vorn.Engine.Tests.Net;

public sealed class WebRequestTests : IDisposable
{
    private readonly HttpListener _server;
    private readonly string _address;
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    /// <summary>
    /// Filled by Serve on a pool thread, under a lock; the test reads it after its request is done.
    /// </summary>
    private readonly List<string> _seen = [];

    public WebRequestTests()
    {
        _server = LocalServer.Start(out _address);
        // The task is dropped on purpose: it ends with an exception when the listener is aborted,
        // and that must not fail a test.
        _ = Task.Run(Serve);
    }

    public void Dispose()
    {
        _server.Abort();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void ExchangesBodiesAndHeaders()
    {
        using var request = new WebRequest(_address + "/echo", "POST") { Body = "größer"u8.ToArray() };
        request.SetHeader("Content-Type", "application/json");
        // The value goes out as UTF-8 bytes, which Serve has to put together again.
        request.SetHeader("email", "jörg@example.org");
        Run(request);
        Assert.Equal((WebResult.Success, 200L, "POST application/json jörg@example.org größer"), (request.Result, request.Status, request.Text));
        // Two headers of the same name are joined by a comma, and the lookup ignores case.
        Assert.Equal("a=1; Path=/, b=2", request.GetResponseHeader("SET-cookie"));
        // The six letters of the body are 8 bytes, as ö and ß take two each in UTF-8.
        Assert.Equal((8ul, 1f), (request.UploadedBytes, request.Progress));

        // A finished request can be sent again with the same body and headers.
        Run(request);
        Assert.Equal(200, request.Status);
        // A line break inside a value would begin a header of its own, so it is refused.
        Assert.Throws<ArgumentException>(() => request.SetHeader("x", "a\r\nb: c"));
    }

    [Theory]
    [InlineData("/missing", WebResult.ProtocolError, 404)]
    [InlineData("/half", WebResult.ConnectionError, 0)]
    [InlineData("/echo", WebResult.Success, 200)]
    public void AFileAppearsOnlyWhenAllOfAGoodAnswerHasCome(string path, WebResult result, long status)
    {
        var file = Path.Combine(_folder, "sound.ogg");
        using var request = new WebRequest(_address + path) { TargetFile = file };
        Run(request);
        Assert.Equal((result, status), (request.Result, request.Status));
        // Lists the whole folder, so a partial download left under another name would fail too.
        Assert.Equal(result == WebResult.Success ? [file] : [], Directory.GetFiles(_folder));
    }

    [Fact]
    public void AbortAndRefusalAreConnectionErrors()
    {
        using var stalled = new WebRequest(_address + "/stall");
        stalled.Send();
        // Gives the request time to reach the server, so that the abort hits one that is under
        // way.
        Thread.Sleep(50);
        Assert.False(stalled.IsDone);
        stalled.Abort();
        Wait(stalled);
        // Bound but not listening: the port is taken, so no one else can answer there, and a
        // connection is refused.
        using var nobody = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        using var refused = new WebRequest(LocalServer.Reserve(nobody));
        Run(refused);
        using var nowhere = new WebRequest("no address");
        Run(nowhere);
        foreach (var request in new[] { stalled, refused, nowhere })
        {
            Assert.Equal((WebResult.ConnectionError, 0L), (request.Result, request.Status));
            Assert.Null(request.ResponseHeaders);
            Assert.NotEmpty(request.Error!);
        }
    }

    [Fact]
    public void HeadersDoNotFollowToAnotherHost()
    {
        using var request = new WebRequest(_address + "/away");
        request.SetHeader("x-access-token", "secret");
        Run(request);
        Assert.Equal(["/away secret", "/echo "], _seen);
    }

    [Fact]
    public void ReadsLocalFiles()
    {
        var file = Path.Combine(_folder, "word.txt");
        File.WriteAllText(file, "cat");
        using var request = new WebRequest(new Uri(file).AbsoluteUri);
        Run(request);
        // A file has no HTTP status, but a successful read reports 200 all the same.
        Assert.Equal((WebResult.Success, 200L, "cat"), (request.Result, request.Status, request.Text));
    }

    private async Task Serve()
    {
        while (true)
        {
            var context = await _server.GetContextAsync();
            var (request, answer) = (context.Request, context.Response);
            lock (_seen)
                _seen.Add($"{request.Url!.AbsolutePath} {request.Headers["x-access-token"]}");
            switch (request.Url.AbsolutePath)
            {
                case "/echo":
                    var body = await new StreamReader(request.InputStream, Encoding.UTF8).ReadToEndAsync();
                    // The listener hands out header bytes as Latin-1 characters; turning them back
                    // into bytes lets them be read as UTF-8.
                    var mail = Encoding.UTF8.GetString(Encoding.Latin1.GetBytes(request.Headers["email"] ?? ""));
                    answer.Headers.Add("set-cookie", "a=1; Path=/");
                    answer.AppendHeader("set-cookie", "b=2");
                    answer.Close(Encoding.UTF8.GetBytes($"{request.HttpMethod} {request.ContentType} {mail} {body}"), true);
                    break;
                case "/half":
                    // Announces 100 bytes, sends 10 and drops the connection. The client may have
                    // seen a good status by then, yet the request has to end as a connection error
                    // with status 0.
                    answer.ContentLength64 = 100;
                    answer.OutputStream.Write(new byte[10]);
                    answer.OutputStream.Flush();
                    answer.Abort();
                    break;
                case "/away":
                    answer.Redirect(_address.Replace("127.0.0.1", "localhost") + "/echo");
                    answer.Close();
                    break;
                // Leaves the answer open, so the client waits until it aborts.
                case "/stall":
                    break;
                default:
                    answer.StatusCode = 404;
                    answer.Close();
                    break;
            }
        }
    }

    private static void Run(WebRequest request)
    {
        request.Send();
        Wait(request);
    }

    /// <summary>
    /// The limit of 30 s turns a request that hangs into a failed test.
    /// </summary>
    private static void Wait(WebRequest request) => Assert.True(SpinWait.SpinUntil(() => request.IsDone, 30_000));
}
