/*
 * Plain values that say how the client treats an error code of a service.
 */
namespace Vorn.Core.ErrorHandling;

public enum ClientExceptionHandling
{
    /// <summary>
    /// Being zero, this is also what a default ServerCodeOverrideHandling holds;
    /// UserResolvableHandling differs from that default only in its first value.
    /// </summary>
    NoClientExceptionHandling = 0,
    ThrowExceptionAndShowErrorPopup = 1,
    ThrowExceptionWithoutShowingErrorPopup = 2,
}

/// <param name="OverrideMessage">Shown in place of the service's message.</param>
public readonly record struct ServerCodeOverrideHandling(
    bool UserResolvableError, string? OverrideMessage, ClientExceptionHandling ClientExceptionHandling)
{
    public static readonly ServerCodeOverrideHandling UserResolvableHandling = new(true, null, ClientExceptionHandling.NoClientExceptionHandling);

    public override string ToString() =>
        $"UserResolvableError: {UserResolvableError}, OverrideMessage: {OverrideMessage}, ClientExceptionHandling: {ClientExceptionHandling}";
}
