namespace Vorn.Core;

public static class GlobalCancellationSources
{
    /// <summary>Cancelled when the application quits. For asynchronous work without a shorter-lived owner.</summary>
    public static CancellationTokenSource ApplicationQuit { get; private set; } = new();

    /// <summary>The application is gone, and whoever comes next in this process isn't quitting.</summary>
    public static void Reset() => ApplicationQuit = new();

    /// <summary>Called once, when the first scene stands and before any of its components starts.</summary>
    public static void Initialize()
    {
        var source = ApplicationQuit = new();
        GameLoop.Current.Quitting += source.Cancel;
    }
}
