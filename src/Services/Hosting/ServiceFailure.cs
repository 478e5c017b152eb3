namespace Vorn.Services;

/// <summary>What the game tells apart when a call is refused. The names travel as they stand.</summary>
internal enum FailureType { Validation = 400, Unauthorized = 401, Forbidden = 403, NotFound = 404, Duplicate = 409 }

/// <summary>Ends a call with an answer that says why. People may read the message.</summary>
internal sealed class ServiceFailure(FailureType type, string message, object? details = null) : Exception(message)
{
    public FailureType Type => type;
    public object Details => details ?? new { };

    public static ServiceFailure Invalid(string field, string message) =>
        new(FailureType.Validation, message, new Dictionary<string, string> { [field] = message });

    public static ServiceFailure LoggedOut() => new(FailureType.Unauthorized, "Please log in again.");

    public static ServiceFailure NotFound(string what) => new(FailureType.NotFound, $"{what} was not found.");
}
