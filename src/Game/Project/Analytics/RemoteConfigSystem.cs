/*
 * Holds the test group and test id of this device and renews them from the remote settings.
 * Initialize copies the values applied last, so it can run without a fetch. ApplyRemoteConfigAsync
 * fetches through the given request behaviour, calls Initialize again and then reports the
 * assignment to analytics. GetRemoteConfigBehaviour builds a behaviour that callers can pass in
 * for this.
 */
using Vorn.Core.ErrorHandling;
using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>Fetches the settings that the makers can change from afar, and reports the test group that they put this device in.</summary>
public sealed class RemoteConfigSystem(ProjectAnalytics projectAnalytics)
{
    private const string kRemoteConfig_ABGroupName = "AB_TEST_GROUP";
    private const string kRemoteConfig_ABTestID = "AB_TEST_ID";
    /// <summary>
    /// Stands for no group or test: both properties hold it before Initialize, and it is the
    /// fallback given when the settings are read.
    /// </summary>
    private const string kRemoteConfig_AB_Default = "NONE";

    public string ABGroupName { get; private set; } = kRemoteConfig_AB_Default;
    public string ABTestId { get; private set; } = kRemoteConfig_AB_Default;

    public static WebRequestBehaviour GetRemoteConfigBehaviour()
    {
        // Shared by the failures that a new try may mend: the user sees the message and can retry.
        const ExceptionConfigFlags Again = ExceptionConfigFlags.ShowErrorToUser | ExceptionConfigFlags.Retry;
        var behaviour = WebRequestBehaviour.GetNoHandlingBehaviour();
        // The one failure here that isn't logged as an error; the two below add LogError to the
        // same flags.
        behaviour.AddExceptionConfigBase<NetworkException>(ExceptionConfig.FlagsWithTexts(Again, "Something went wrong!", "Retry"));
        behaviour.AddExceptionConfigBase<ServerErrorException>(ExceptionConfig.FlagsWithTexts(Again | ExceptionConfigFlags.LogError, "Something went wrong!", "Retry"));
        behaviour.AddExceptionConfigBase<DataProcessingErrorException>(ExceptionConfig.FlagsWithTexts(Again | ExceptionConfigFlags.LogError, "Something went wrong!", "Retry"));
        // Only logged, with neither message nor retry.
        behaviour.AddExceptionConfigBase<ClientErrorException>(new ExceptionConfig(ExceptionConfigFlags.LogError));
        return behaviour;
    }

    /// <summary>Takes over what was applied last; fetches nothing.</summary>
    public void Initialize()
    {
        ABGroupName = RemoteSettings.GetText(kRemoteConfig_ABGroupName, kRemoteConfig_AB_Default);
        ABTestId = RemoteSettings.GetText(kRemoteConfig_ABTestID, kRemoteConfig_AB_Default);
    }

    /// <param name="applicationSource">Why it is fetched; analytics tells it.</param>
    public async Task ApplyRemoteConfigAsync(string applicationSource, WebRequestBehaviour requestBehaviour, CancellationToken ct)
    {
        await requestBehaviour.ExecuteRequestAsync(async () =>
        {
            await RemoteSettings.Fetch();
            // The token isn't passed to the fetch, so cancelling doesn't cut it short; it is
            // noticed here, once the fetch has ended.
            ct.ThrowIfCancellationRequested();
            return true;
        });
        // Reached only if the request above ends without an exception. It must come before AbTest,
        // which would otherwise report the previous group and test.
        Initialize();
        projectAnalytics.AbTest(applicationSource, ABGroupName, ABTestId, RemoteSettings.AssignmentId);
    }
}

/// <summary>Settings from afar that others read by themselves.</summary>
public static class ABTestingKeysAndDefaultValues
{
    /// <summary>
    /// The key, followed by the value to fall back on; a reader needs both, so keep them together.
    /// </summary>
    public const string kRemoteConfig_AreaOrder = "areaOrder";
    public const string kRemoteConfig_AreaOrder_Default = "AreaOrderConfig_Default";
}
