namespace Vorn.Core.ErrorHandling;

[Flags]
public enum ExceptionConfigFlags
{
    /// <summary>Logged as a warning and passed on.</summary>
    None = 0,
    /// <summary>Logged as an error, with its stack.</summary>
    LogError = 1,
    ShowErrorToUser = 2,
    /// <summary>The whole call runs again afterwards, as often as it fails.</summary>
    Retry = 4,
}

/// <summary>What to do with a failure of one exact type.</summary>
/// <param name="ErrorMessage">Without one the failure's own message is shown.</param>
public readonly record struct ExceptionConfig(ExceptionConfigFlags ExceptionConfigFlags, string? ErrorMessage, string? OptionalErrorButtonText)
{
    public ExceptionConfig(ExceptionConfigFlags flags) : this(flags, "", null) { }

    public static ExceptionConfig NoErrorHandling => default;

    public static ExceptionConfig ShowErrorToUser => new(ExceptionConfigFlags.ShowErrorToUser);

    public static ExceptionConfig RetryWithTexts(string? errorMessage, string? optionalButtonText) =>
        new(ExceptionConfigFlags.ShowErrorToUser | ExceptionConfigFlags.Retry, errorMessage, optionalButtonText);

    public static ExceptionConfig FlagsWithTexts(ExceptionConfigFlags flags, string? errorMessage, string? optionalButtonText) =>
        new(flags, errorMessage, optionalButtonText);

    public bool HasFlag(ExceptionConfigFlags flag) => (ExceptionConfigFlags & flag) == flag;
}
