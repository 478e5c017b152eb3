namespace Vorn.Core.VornCloudStore;

/// <summary>What the document database and its functions call their failures.</summary>
public static class DatabaseError
{
    public const int NotFound = 5;
    public const int PermissionDenied = 7;
    /// <summary>Another device has gone on with the document.</summary>
    public const int Aborted = 10;
    public const int Unavailable = 14;
    public const int Unauthenticated = 16;
}

/// <summary>The database in general, its sign-in above all.</summary>
public sealed class DatabaseException(string message, int errorCode) : Exception(message)
{
    public const int ConnectionFailed = 1;

    public int ErrorCode { get; } = errorCode;
}

/// <summary>Reading or writing documents.</summary>
public sealed class DocumentException(string message, int errorCode) : Exception(message)
{
    public int ErrorCode { get; } = errorCode;
}

/// <summary>Calling a cloud function.</summary>
public sealed class FunctionException(string message, int errorCode) : Exception(message)
{
    public int ErrorCode { get; } = errorCode;
}
