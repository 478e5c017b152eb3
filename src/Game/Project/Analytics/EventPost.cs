using System.Text;

namespace Vorn.Project;

/// <summary>
/// Carries events to the analytics service, some seconds' worth at a time. Without an answer they wait; what is too much to
/// wait for is lost, oldest first.
/// </summary>
internal sealed class EventPost
{
    private const int MostWaiting = 2000;
    private const double SecondsBetweenPosts = 5;

    private readonly List<(string Device, object Event)> _waiting = [];
    private string? _address;
    private bool _isSending;

    /// <summary>Until it is known where the service is, everything waits.</summary>
    public void DeliverTo(string address)
    {
        if (_address == null)
            GameLoop.Current.KeepAliveWhile(() => _isSending);
        _address = address;
    }

    public void Add(string device, string name, object? data)
    {
        if (_waiting.Count == MostWaiting)
            _waiting.RemoveAt(0);
        _waiting.Add((device, new { time = GameLoop.Current.UtcNow, name, data }));
        if (!_isSending && _address != null)
            Send().Forget();
    }

    public async Task Forget(string device)
    {
        _waiting.Clear();
        using var request = new WebRequest($"{_address}/events/{device}", "DELETE");
        if (_address != null)
            await Answer(request);
    }

    private async Task Send()
    {
        _isSending = true;
        while (_waiting.Count > 0)
        {
            for (var end = Time.RealNow + SecondsBetweenPosts; Time.RealNow < end && !GameLoop.Current.IsQuitting;)
                await Frames.Next();
            // After a sign-out the device has another id, and what comes then is no longer about the family that has left.
            if (_waiting is not [(var device, _), ..])
                break;
            var batch = _waiting.Where(waiting => waiting.Device == device).ToArray();
            using var request = new WebRequest($"{_address}/events/{device}", "POST") { Body = Encoding.UTF8.GetBytes(Json.Write(batch.Select(static waiting => waiting.Event))) };
            request.SetHeader("Content-Type", "application/json");
            if (await Answer(request))
                _waiting.RemoveAll(batch.Contains);
            else if (GameLoop.Current.IsQuitting)
                break;
        }
        _isSending = false;
    }

    private static async Task<bool> Answer(WebRequest request)
    {
        request.Send();
        while (!request.IsDone)
            await Frames.Next();
        return request.Result == WebResult.Success;
    }
}
