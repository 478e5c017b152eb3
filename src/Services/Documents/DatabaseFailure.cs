/*
 * Code that refuses a request throws a DatabaseFailure with one error number, from which the HTTP
 * status is derived, so the thrower never deals with HTTP.
 */
namespace Vorn.Services;

/// <summary>The numbers by which the document database and the functions tell their failures apart.</summary>
internal enum DatabaseError { InvalidArgument = 3, NotFound = 5, PermissionDenied = 7, Aborted = 10, Unavailable = 14, Unauthenticated = 16 }

/// <summary>Answered as <c>{"code":7,"message":"..."}</c>.</summary>
internal sealed class DatabaseFailure(DatabaseError error, string message) : Exception(message)
{
    public DatabaseError Error => error;

    /// <summary>
    /// InvalidArgument has no arm of its own and falls to 400, as would a new number until it gets
    /// one.
    /// </summary>
    public int Status => error switch
    {
        DatabaseError.NotFound => StatusCodes.Status404NotFound,
        DatabaseError.PermissionDenied => StatusCodes.Status403Forbidden,
        DatabaseError.Aborted => StatusCodes.Status409Conflict,
        DatabaseError.Unauthenticated => StatusCodes.Status401Unauthorized,
        DatabaseError.Unavailable => StatusCodes.Status503ServiceUnavailable,
        _ => StatusCodes.Status400BadRequest,
    };
}
