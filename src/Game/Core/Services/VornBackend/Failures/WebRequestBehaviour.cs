/*
 * Sorts finished requests into success and kinds of failure. A subclass's Validate calls
 * ValidateTransfer first, which throws when no usable answer came, and then judges the protocol
 * errors that it let through. The plain download variant does so by the status alone.
 */
using Vorn.Core.ErrorHandling;

namespace Vorn.Core.VornBackend;

/// <summary>A behaviour that also judges the finished request.</summary>
public abstract class WebRequestBehaviourBase(IErrorHandlingUI errorHandlingUI, IAwaitUI awaitUI) : RequestBehaviourBase(errorHandlingUI, awaitUI)
{
    /// <summary>Raises a failure unless the request succeeded.</summary>
    public abstract void Validate(WebRequest request);

    /// <summary>
    /// Returning doesn't mean success: a ProtocolError passes as well, because the server did
    /// answer, and the caller has to check for it afterwards.
    /// </summary>
    protected static void ValidateTransfer(WebRequest request)
    {
        switch (request.Result)
        {
            case WebResult.Success when request.Status != 0:
            case WebResult.ProtocolError:
                return;
            // Only status 0 gets here, as the guarded case above takes the rest. A success without
            // a status counts as a network failure, and is the one case logged on the spot.
            case WebResult.Success:
                var failure = new NetworkException(new FailedRequestData(request));
                Log.Exception(failure);
                throw failure;
            case WebResult.ConnectionError:
                throw new NetworkException(new FailedRequestData(request));
            case WebResult.DataProcessingError:
                throw new DataProcessingErrorException(new FailedRequestData(request));
            default:
                throw new ArgumentOutOfRangeException(nameof(request), request.Result, "The request has not finished.");
        }
    }
}

/// <summary>For plain downloads.</summary>
public sealed class WebRequestBehaviour(IErrorHandlingUI errorHandlingUI, IAwaitUI awaitUI) : WebRequestBehaviourBase(errorHandlingUI, awaitUI)
{
    public static WebRequestBehaviour GetNoHandlingBehaviour() => new(DefaultErrorHandlingUI, DefaultAwaitUI);

    public override void Validate(WebRequest request)
    {
        ValidateTransfer(request);
        if (request.Result != WebResult.ProtocolError)
            return;
        // The status alone decides: 404 and 429 become client errors, 500 and above server errors.
        // RequestBehaviourVorn differs in counting 429 as a server error.
        throw request.Status < 500
            ? new ClientErrorException(new FailedRequestData(request))
            : new ServerErrorException(new FailedRequestData(request));
    }
}
