using System.Net;
using System.Text;

namespace Vorn.Engine;

/// <summary>
/// An answer that never ends: a server's lines, handed over on the main thread one by one. A broken connection is made again
/// until somebody disposes this or the game loop.
/// </summary>
public sealed class LineStream : IDisposable
{
    private static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(30);
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    private readonly GameLoop _loop = GameLoop.Current;
    private readonly CancellationTokenSource _closed = new();
    private readonly CancellationTokenRegistration _endsWithLoop;
    private readonly Uri _address;
    private readonly Func<IReadOnlyDictionary<string, string>> _headers;
    private readonly Action<string> _onLine;
    private readonly Func<Task> _signInAgain;

    /// <param name="headers">Asked for each connection.</param>
    /// <param name="onLine">Empty lines, which only show that the connection lives, are left out.</param>
    /// <param name="signInAgain">Called on the main thread when the server doesn't know any more who is asking.</param>
    public LineStream(string address, Func<IReadOnlyDictionary<string, string>> headers, Action<string> onLine, Func<Task> signInAgain)
    {
        _address = new Uri(address);
        _headers = headers;
        _onLine = onLine;
        _signInAgain = signInAgain;
        _endsWithLoop = _loop.Closed.Register(_closed.Cancel);
        Task.Run(Read).Forget();
    }

    public void Dispose()
    {
        _endsWithLoop.Dispose();
        _closed.Cancel();
    }

    private async Task Read()
    {
        while (!_closed.IsCancellationRequested)
        {
            try
            {
                await ReadConnection();
            }
            catch (Exception failure) when (failure is HttpRequestException or IOException or OperationCanceledException)
            {
                // Made again below.
            }
            try
            {
                await Task.Delay(Pause, _closed.Token);
            }
            catch (OperationCanceledException)
            {
                return;
            }
        }
    }

    private async Task ReadConnection()
    {
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(_closed.Token);
        silence.CancelAfter(LongestSilence);
        using var message = new HttpRequestMessage(HttpMethod.Get, _address);
        foreach (var (name, value) in _headers())
            message.Headers.TryAddWithoutValidation(name, value);
        using var answer = await WebConnections.For(_address).SendAsync(message, HttpCompletionOption.ResponseHeadersRead, silence.Token);
        if (answer.StatusCode == HttpStatusCode.Unauthorized)
        {
            silence.CancelAfter(Timeout.Infinite);
            await SignInAgain().WaitAsync(silence.Token);
            return;
        }
        answer.EnsureSuccessStatusCode();
        using var reader = new StreamReader(await answer.Content.ReadAsStreamAsync(silence.Token), Encoding.UTF8);
        while (await reader.ReadLineAsync(silence.Token) is { } line)
        {
            silence.CancelAfter(LongestSilence);
            if (line.Length > 0)
                _loop.Post(() => HandOver(line));
        }
    }

    private Task SignInAgain()
    {
        var done = new TaskCompletionSource();
        _loop.Post(() => Run().Forget());
        return done.Task;

        async Task Run()
        {
            try
            {
                await _signInAgain();
            }
            finally
            {
                done.SetResult();
            }
        }
    }

    /// <summary>Nothing arrives after the end, also not what was on its way.</summary>
    private void HandOver(string line)
    {
        if (!_closed.IsCancellationRequested)
            _onLine(line);
    }
}
