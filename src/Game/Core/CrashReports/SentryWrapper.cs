/*
 * Keeps the crash-report proxy of the current game loop and passes tags and extra data on to it.
 * SetupSentry makes the proxy, hands it to the State held by GameLoop.Current and then sets the
 * build tags. Until that has happened with reports enabled, Proxy is null and the tag and
 * extra-data methods do nothing.
 */
namespace Vorn.Core;

/// <summary>Where the game says what a crash report tells beside the error. Without crash reports nobody listens.</summary>
public static class SentryWrapper
{
    /// <summary>The answers to the reports of this run; a support mail names the latest.</summary>
    public static IReadOnlyList<string> SentryIds => Current.Ids;

    private static State Current => GameLoop.Current.Get<State>();

    public static LogsToSentryProxy? SetupSentry(SentryConfig config, RuntimeBuildInformation build)
    {
        if (!config.EnableSentry)
            return null;
        var data = build.BuildEnvironmentData;
        var proxy = new LogsToSentryProxy(new($"{data.BuildNumber}", build.Version.AsShortVersion, UserIdentifier.InstallId, data.EnvironmentId), config);
        Current.Begin(proxy);
        foreach (var (key, value) in (ReadOnlySpan<(string, string)>)[
            ("Branch", data.Branch), ("RevisionId", data.RevisionId), ("BuildConfigId", data.BuildConfigId), ("BuildNumber", $"{data.BuildNumber}"), ("EnvironmentId", data.EnvironmentId)])
            proxy.SetTag(key, value);
        return proxy;
    }

    public static void SetTag(string key, string value) => Current.Proxy?.SetTag(key, value);
    public static void RemoveTag(string key) => Current.Proxy?.RemoveTag(key);
    public static void SetExtraData(string key, string value) => Current.Proxy?.SetExtra(key, value);
    public static void RemoveExtraData(string key) => Current.Proxy?.RemoveExtra(key);

    private sealed class State : IDisposable
    {
        public List<string> Ids { get; } = [];
        public LogsToSentryProxy? Proxy { get; private set; }

        /// <summary>
        /// A second setup disposes the former proxy before it takes the new one. The list of
        /// answers is not cleared, so it spans both.
        /// </summary>
        public void Begin(LogsToSentryProxy proxy)
        {
            Proxy?.Dispose();
            Proxy = proxy;
            proxy.OnEventSent += Ids.Add;
        }

        /// <summary>
        /// The state owns the proxy, even though SetupSentry also returns it to its caller.
        /// </summary>
        public void Dispose() => Proxy?.Dispose();
    }
}
