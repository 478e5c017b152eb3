/*
 * Gives the attribution component its keys and environment, then starts tracking with the account,
 * if there is one. Nothing is awaited: both calls have returned before the finished task is handed
 * back with its success.
 */
using Vorn.Core.Bootstrapping;

namespace Vorn.Project;

/// <summary>Starts analytics and attribution, first of all start-up steps.</summary>
public sealed class AnalyticsBI(ProjectAnalytics analytics, MobileAttribution attribution, AttributionConfig config, EnvironmentData environment, string? accountGuidOrNull) : IBootstrapItem
{
    public string? Name => null;

    public Task<BootstrapItemResult> ExecuteAsync(IBoostrapProgressView view, CancellationToken ct)
    {
        attribution.Construct(config.AttributionDevKey, config.IosAppId, environment.BackendEnvironmentSetupData.AttributionUseDevEnvironment);
        analytics.StartTracking(accountGuidOrNull);
        return Task.FromResult(BootstrapItemResult.FromSuccess());
    }
}
