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
    private readonly IReadOnlyDictionary<string, string> _headers;
    private readonly Action<string> _onLine;

    /// <param name="onLine">Empty lines, which only show that the connection lives, are left out.</param>
    public LineStream(string address, IReadOnlyDictionary<string, string> headers, Action<string> onLine)
    {
        _address = new Uri(address);
        _headers = headers;
        _onLine = onLine;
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
        foreach (var (name, value) in _headers)
            message.Headers.TryAddWithoutValidation(name, value);
        using var answer = await WebConnections.For(_address).SendAsync(message, HttpCompletionOption.ResponseHeadersRead, silence.Token);
        answer.EnsureSuccessStatusCode();
        using var reader = new StreamReader(await answer.Content.ReadAsStreamAsync(silence.Token), Encoding.UTF8);
        while (await reader.ReadLineAsync(silence.Token) is { } line)
        {
            silence.CancelAfter(LongestSilence);
            if (line.Length > 0)
                _loop.Post(() => HandOver(line));
        }
    }

    /// <summary>Nothing arrives after the end, also not what was on its way.</summary>
    private void HandOver(string line)
    {
        if (!_closed.IsCancellationRequested)
            _onLine(line);
    }
}
