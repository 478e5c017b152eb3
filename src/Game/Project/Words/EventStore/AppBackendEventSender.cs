using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>Drains one store to the backend, a batch at a time, and goes on through every outage.</summary>
public sealed class AppBackendEventSender(EventStore eventStore)
{
    private readonly int _defaultDelay = 10_000;
    private Task? _currentSend;
    private bool _uncaughtException;

    public bool IsPending => _currentSend is { IsCompleted: false };

    /// <summary>The last attempt failed; the next one comes after a pause.</summary>
    public bool IsWaitingToResend { get; private set; }

    /// <summary>Starts sending unless that runs already: the running loop takes along what was pushed meanwhile.</summary>
    public async Task TrySendEventsAsync(Func<string, Task<NoData>> endpoint, CancellationToken token)
    {
        if (_uncaughtException || IsPending)
            return;
        await (_currentSend = SendAsync(endpoint, token));
    }

    /// <summary>After a failure of an unknown kind nothing is sent until somebody says that it is worth another try.</summary>
    public void AllowSending() => _uncaughtException = false;

    private async Task SendAsync(Func<string, Task<NoData>> endpoint, CancellationToken token)
    {
        while (eventStore.TryConsumeEventsJson(out var batch))
        {
            var isDone = true;
            try
            {
                await endpoint(batch);
            }
            catch (ValidationErrorException failure)
            {
                Log.Info(batch);
                Log.Error($"SendAsync: Event validation error - {failure.Error?.Message}");
            }
            catch (DuplicateErrorException)
            {
                // The answer to an earlier attempt got lost on its way; the batch itself had arrived.
            }
            catch (NetworkException failure)
            {
                Log.Warning("Network issue " + failure.Message);
                isDone = false;
            }
            catch (ServerErrorException failure)
            {
                Log.Error("SendAsync: ServerError: " + failure.Message);
                isDone = false;
            }
            catch (UnknownErrorException failure)
            {
                Log.Error("SendAsync: UnknownError" + failure.Message);
                isDone = false;
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                Log.Exception(failure);
                _uncaughtException = true;
                return;
            }

            // From here on the store may have another owner.
            token.ThrowIfCancellationRequested();
            if (isDone)
                eventStore.ClearOut();
            else
                await Pause(token);
        }
    }

    private async Task Pause(CancellationToken token)
    {
        IsWaitingToResend = true;
        try
        {
            await Frames.Delay(_defaultDelay, token);
        }
        finally
        {
            IsWaitingToResend = false;
        }
    }
}
