using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>
/// Starts sessions: from choosing who plays to the running game. One start runs at a time; of the requests that come
/// meanwhile the newest counts.
/// </summary>
public sealed class SessionManager(
    StartSessionFlowController startSessionFlowController, ScreenViewController screenViewController, PopupViewController popupViewController,
    ThinkingOverlayController thinkingOverlayController)
{
    public const string kSceneName = "SessionStart";
    private const string LogPrefix = "Session: ";

    private CancellationTokenSource? _cts;
    private StartNewSessionEvent? _next;
    private bool _isRunning;

    public void StartNewSession(StartNewSessionEvent request)
    {
        Log.Info($"{LogPrefix}Starting new session with {request.Action}");
        CancelRunningStartSessionFlow();
        // A question that is still open belongs to what ends now: its answer would only end the new session as well.
        if (screenViewController.ActivePopupsCount > 0)
            screenViewController.NavigateToNone();
        _next = request;
        if (!_isRunning)
            RunRequests().Forget();
    }

    public void ShowPopupThenStartNewSession(string message) => ShowPopupThenStart(message).Forget();

    public void CancelRunningStartSessionFlow()
    {
        if (_cts is not { IsCancellationRequested: false })
            return;
        Log.Info(LogPrefix + "Cancelling SessionStartFlow");
        _cts.Cancel();
    }

    private async Task RunRequests()
    {
        _isRunning = true;
        try
        {
            while (_next is { } request)
            {
                await Frames.Next();
                // Another request of the same frame may have taken its place.
                request = _next ?? request;
                _next = null;
                await Run(request);
            }
        }
        finally
        {
            _isRunning = false;
        }
    }

    private async Task Run(StartNewSessionEvent request)
    {
        _cts = new();
        try
        {
            await ShowSessionScene();
            using var linked = CancellationTokenSource.CreateLinkedTokenSource(_cts.Token, GlobalCancellationSources.ApplicationQuit.Token);
            if (!await startSessionFlowController.ExecuteAsync(request, this, linked.Token) && !linked.IsCancellationRequested)
                ShowPopupThenStartNewSession("App encountered an unforeseen error.");
        }
        catch (OperationCanceledException)
        {
            // A newer session, or the end of the application.
        }
        catch (NotJsonResponse exception)
        {
            Log.Warning($"{LogPrefix} received NotJsonResponse, presumably school network block {exception.Message}");
            ShowPopupThenStartNewSession(
                $"Server communication blocked. Please contact IT admin to whitelist ‘{EnvironmentConfig.Current.BackendEnvironmentSetupData.GameServerUrl}’");
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            screenViewController.NavigateToNone();
            ShowPopupThenStartNewSession("App encountered an unforeseen error.");
        }
    }

    /// <summary>The first session comes from the start scene, later ones from the game.</summary>
    private async Task ShowSessionScene()
    {
        thinkingOverlayController.Show();
        try
        {
            if (!Scenes.IsLoaded(kSceneName))
            {
                var load = Scenes.LoadAdditive(kSceneName);
                while (!load.Done)
                    await Frames.Next();
                if (load.Error is { } error)
                    throw error;
            }
            Scenes.SetActive(Scenes.Find(kSceneName)!);
            if (Scenes.IsLoaded(Bootstrap.kSceneName))
                Scenes.Unload(Bootstrap.kSceneName);
        }
        finally
        {
            thinkingOverlayController.Hide();
        }
    }

    private async Task ShowPopupThenStart(string message)
    {
        Log.Error($"{LogPrefix}Restarting with message {message}");
        CancelRunningStartSessionFlow();
        await Frames.Next();
        popupViewController.OpenAcceptPopup(message, static () => new StartNewSessionEvent(SessionActionType.AppStart, null).Raise());
    }
}
