using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>
/// The events of the loaded child on their way to the backend. Each child has a queue of its own, kept on this device
/// until it is delivered: nothing a child has done is lost, and nothing is credited to another one.
/// </summary>
/// <param name="name">Distinguishes the files of the kinds of events.</param>
/// <param name="endpoint">Posts a batch for a child.</param>
internal sealed class ProfileEventQueue(string name, Func<string, string, CancellationToken, Task<NoData>> endpoint)
{
    private const string Folder = "Events";
    private const int MillisecondsToSettle = 500;
    private const int MostMillisecondsToSettle = 5000;

    private string? _profileGuid;
    private EventStore _store = new();
    private AppBackendEventSender _sender = new(new());
    private CancellationTokenSource _cts = new();

    public bool IsOpen => _profileGuid != null;

    public void Open(string profileGuid)
    {
        if (profileGuid == _profileGuid)
            return;
        Close();
        _profileGuid = profileGuid;
        _store = new($"{Folder}/{name}-{Uri.EscapeDataString(profileGuid)}.jsonl");
        _sender = new(_store);
        _cts = CancellationTokenSource.CreateLinkedTokenSource(GlobalCancellationSources.ApplicationQuit.Token);
        Send();
    }

    /// <summary>What was not delivered yet waits in its file for the child's return.</summary>
    public void Close()
    {
        _cts.Cancel();
        _profileGuid = null;
    }

    /// <summary>Drops whatever waits for this child, of every kind. Nobody will ask for it again.</summary>
    public static void Forget(string profileGuid)
    {
        var folder = new DirectoryInfo(DataFolder.Of(Folder));
        if (!folder.Exists)
            return;
        foreach (var file in folder.GetFiles($"*-{Uri.EscapeDataString(profileGuid)}.jsonl"))
            file.Delete();
    }

    /// <summary>Without a loaded child there is nobody to whom the event belongs.</summary>
    public void Push(string json)
    {
        if (_profileGuid == null)
            return;
        _store.PushEventJsonBlob(json);
        Send();
    }

    /// <summary>Ends when everything is delivered or cannot be for now.</summary>
    public async Task WaitForDeliveryAsync(CancellationToken token)
    {
        if (_profileGuid == null || _store.EventCount == 0)
            return;
        _sender.AllowSending();
        Send();
        while (_sender is { IsPending: true, IsWaitingToResend: false })
            await Frames.Next(token);
    }

    /// <summary>As above, and leaves the backend a moment to learn from what has arrived.</summary>
    public async Task WaitForEffectAsync(CancellationToken token)
    {
        var count = _store.EventCount;
        await WaitForDeliveryAsync(token);
        if (count > 0 && !_sender.IsWaitingToResend)
            await Frames.Delay(Math.Min(count * MillisecondsToSettle, MostMillisecondsToSettle), token);
    }

    private void Send()
    {
        var (guid, token) = (_profileGuid!, _cts.Token);
        _sender.TrySendEventsAsync(batch => endpoint(guid, batch, token), token).Forget();
    }
}
