namespace Vorn.Core;

public static class GlobalCancellationSources
{
    /// <summary>Cancelled when the application quits. For asynchronous work without a shorter-lived owner.</summary>
    public static CancellationTokenSource ApplicationQuit => GameLoop.Current.Get<Sources>().ApplicationQuit;

    /// <summary>Called once, when the first scene stands and before any of its components starts.</summary>
    public static void Initialize()
    {
        var source = GameLoop.Current.Get<Sources>().ApplicationQuit = new();
        GameLoop.Current.Quitting += source.Cancel;
    }

    private sealed class Sources
    {
        public CancellationTokenSource ApplicationQuit { get; set; } = new();
    }
}
