/*
 * Runs a database call and decides what is logged, what the player is shown and whether the call
 * is made again. GetDefault registers how timeouts and database failures are treated by the base
 * class. ExecuteRequestAsync wraps the base call and deals with aggregate, document and function
 * failures that come out of it. Connection trouble is shown but not logged as an error.
 */
using Vorn.Core.ErrorHandling;
using static Vorn.Core.ErrorHandling.ExceptionConfigFlags;

namespace Vorn.Core.VornCloudStore;

/// <summary>For every call to the document database, its sign-in and its functions.</summary>
public sealed class RequestBehaviourCloudStore(bool retry, IErrorHandlingUI errorHandlingUI, IAwaitUI awaitUI) : RequestBehaviourBase(errorHandlingUI, awaitUI)
{
    private const string TimeoutText = "Timeout. Please check your connection";
    private const string DatabaseText = "There was a problem with the database. Please check your connection";
    private const string RetryText = "Please retry...";
    private const string OfflineText = "Failed to get document because the client is offline.";

    private readonly bool _retry = retry;

    public static RequestBehaviourCloudStore GetDefault(bool retry, bool userAwaitUI)
    {
        var behaviour = new RequestBehaviourCloudStore(retry, DefaultErrorHandlingUI, userAwaitUI ? DefaultAwaitUI : new NoAwaitUI());
        var again = retry ? Retry : None;
        behaviour.AddExceptionConfigBase<TimeoutException>(new(ShowErrorToUser | again, TimeoutText, null));
        behaviour.AddExceptionConfigBase<DatabaseException>(new(LogError | ShowErrorToUser | again, DatabaseText, null));
        return behaviour;
    }

    /// <summary>
    /// With retry on, this calls itself after each such failure and sets no limit of its own, so
    /// the callback may run many times and must bear being repeated.
    /// </summary>
    public override async Task<T> ExecuteRequestAsync<T>(Func<Task<T>> callback)
    {
        try
        {
            return await base.ExecuteRequestAsync(callback);
        }
        catch (Exception failure) when (failure is AggregateException or DocumentException or FunctionException)
        {
            // Picks the exception to report and whether to log it. An AggregateException around a
            // DatabaseException with ConnectionFailed gives that inner one and false; an aggregate
            // without any DatabaseException falls to the last case and is logged whole.
            var (report, logError) = failure switch
            {
                AggregateException several when TryGetCloudStoreException(several, out var inner) => (inner, inner.ErrorCode != DatabaseException.ConnectionFailed),
                DocumentException document => (document, !IsOffline(document)),
                FunctionException function => (function, function.ErrorCode != DatabaseError.Unavailable),
                _ => (failure, true),
            };
            await HandleException(report, logError, showErrorToUser: true, RetryText, null);
            // The rethrow passes on the failure as caught, so callers see the AggregateException
            // and not the inner one that was reported.
            if (!_retry)
                throw;
            return await ExecuteRequestAsync(callback);
        }
    }

    internal static bool IsOffline(DocumentException failure) =>
        failure.ErrorCode == DatabaseError.Unavailable || failure.Message.Contains(OfflineText, StringComparison.Ordinal);

    private static bool TryGetCloudStoreException(AggregateException failure, out DatabaseException inner)
    {
        // Flatten also finds an exception inside nested aggregates. The result is null when there
        // is none, so inner may be used only after true.
        inner = failure.Flatten().InnerExceptions.OfType<DatabaseException>().FirstOrDefault()!;
        return inner != null;
    }
}
