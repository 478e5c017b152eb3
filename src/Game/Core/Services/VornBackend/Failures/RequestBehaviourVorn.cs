/*
 * Decides what becomes of a backend call that failed. The static factories pair an error UI and a
 * wait UI with settings per exception type, and Validate turns a finished request into such an
 * exception. It goes by the transfer first, then by the status, and last by the error type in the
 * body. A refused login takes its own way: unless Contains finds UnauthorizedErrorException, the
 * listeners of OnUnauthorized are told and the call ends as cancelled.
 */
using Vorn.Core.ErrorHandling;
using static Vorn.Core.ErrorHandling.ExceptionConfigFlags;

namespace Vorn.Core.VornBackend;

/// <summary>For calls to the backend.</summary>
public sealed class RequestBehaviourVorn(IErrorHandlingUI errorHandlingUI, IAwaitUI awaitUI) : WebRequestBehaviourBase(errorHandlingUI, awaitUI)
{
    private const string NetworkText = "Network Error:\nPlease check your connection...";
    private const string ServerText = "Server Error:\nPlease try again...";
    private const string DataProcessingText = "Data Processing Error:\nPlease try again...";

    /// <summary>The login is no longer accepted.</summary>
    public static event Action? OnUnauthorized { add => Refusals.Told += value; remove => Refusals.Told -= value; }

    /// <summary>
    /// Looked up anew at each subscription and each raise, because the handlers hang on the current
    /// game loop and not on a static field.
    /// </summary>
    private static Listeners Refusals => GameLoop.Current.Get<Listeners>();

    /// <summary>Shows that it runs, tells the player of failures and tries again when he says so.</summary>
    public static RequestBehaviourVorn GetDefault() =>
        new RequestBehaviourVorn(DefaultErrorHandlingUI, DefaultAwaitUI).AddPopups(Retry, "Retry");

    public static RequestBehaviourVorn GetNoRetries() =>
        new RequestBehaviourVorn(DefaultErrorHandlingUI, DefaultAwaitUI).AddPopups(None, "OK");

    public static RequestBehaviourVorn GetNonBlockingWithErrorPopup() =>
        new RequestBehaviourVorn(DefaultErrorHandlingUI, new NoAwaitUI()).AddPopups(None, "OK");

    /// <summary>
    /// Lost connections are neither shown nor logged through these settings; the other three kinds
    /// are logged.
    /// </summary>
    public static RequestBehaviourVorn GetNonBlockingWithoutErrorPopup() => new RequestBehaviourVorn(DefaultErrorHandlingUI, new NoAwaitUI())
        .AddExceptionConfig<NetworkException>(new(None))
        .AddExceptionConfig<ServerErrorException>(new(LogError))
        .AddExceptionConfig<UnknownErrorException>(new(LogError))
        .AddExceptionConfig<DataProcessingErrorException>(new(LogError));

    /// <summary>Shows that it runs; every failure is the caller's.</summary>
    public static RequestBehaviourVorn GetNoErrorHandling() => new(DefaultErrorHandlingUI, DefaultAwaitUI);

    /// <summary>
    /// Validate still throws here, and a refused login still raises OnUnauthorized, since no
    /// setting for UnauthorizedErrorException is added.
    /// </summary>
    public static RequestBehaviourVorn GetNoErrorHandlingNoUI() => new(new NoErrorHandlingUI(), new NoAwaitUI());

    /// <summary>
    /// The cast keeps the derived type, so that calls can be chained; it holds only as long as the
    /// base method returns a RequestBehaviourVorn.
    /// </summary>
    public RequestBehaviourVorn AddExceptionConfig<T>(ExceptionConfig config) where T : Exception => (RequestBehaviourVorn)AddExceptionConfigBase<T>(config);

    public override void Validate(WebRequest request)
    {
        ValidateTransfer(request);
        if (request.Result != WebResult.ProtocolError)
            return;
        // Judged before the body is read, so a 429 or 503 counts as a server error whatever type
        // its body names. A 404 goes on to the switch.
        if (request.Status is 429 or >= 500)
            throw new ServerErrorException(new FailedRequestData(request));
        switch (ReadErrorType(request))
        {
            case "Duplicate":
                throw new DuplicateErrorException(request);
            case "Validation":
                throw new ValidationErrorException(request);
            case "NotFound":
                throw new NotFoundErrorException(request);
            case "Forbidden":
                throw new ForbiddenErrorException(request);
            // Must stand before the plain "Unauthorized" case, which would otherwise take these
            // requests too.
            case "Unauthorized" when Contains(typeof(UnauthorizedErrorException)):
                throw new UnauthorizedErrorException(request);
            case "Unauthorized":
                Log.Warning("User became unauthorized - raising OnUnauthorized");
                // Handlers run here, before the throw; if one of them throws, its exception leaves
                // Validate instead of the cancellation.
                Refusals.Told?.Invoke();
                throw new OperationCanceledException();
            // Reached by a type that no case names, and by null when the body gave none.
            default:
                throw new UnknownErrorException(new FailedRequestData(request));
        }
    }

    /// <summary>
    /// Null stands for an empty, unreadable or untyped body. Only the two JSON failures are caught,
    /// so that a bad body can't hide the failed request behind a parse error.
    /// </summary>
    private static string? ReadErrorType(WebRequest request)
    {
        try
        {
            if (Json.Read<BaseErrorType>(request.Text) is { } error)
                return error.Type;
            Log.Warning("Unexpected error response body");
        }
        catch (Exception failure) when (failure is JsonSyntaxException or JsonShapeException)
        {
            Log.Warning($"Unable to parse response data: {failure.Message}");
        }
        return null;
    }

    /// <summary>
    /// The extra flags and the button go to three of the four kinds. With Retry, a lost connection
    /// gets ShowErrorToUser | Retry, while an unknown error is only logged and offers no retry.
    /// </summary>
    private RequestBehaviourVorn AddPopups(ExceptionConfigFlags more, string button) => this
        .AddExceptionConfig<NetworkException>(new(ShowErrorToUser | more, NetworkText, button))
        .AddExceptionConfig<ServerErrorException>(new(LogError | ShowErrorToUser | more, ServerText, button))
        .AddExceptionConfig<UnknownErrorException>(new(LogError))
        .AddExceptionConfig<DataProcessingErrorException>(new(LogError | ShowErrorToUser | more, DataProcessingText, button));

    private sealed class Listeners
    {
        public Action? Told;
    }
}
