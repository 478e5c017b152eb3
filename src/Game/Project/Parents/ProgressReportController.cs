using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>Opens the report in the browser: what each child learned this week, how long it played, what a parent can do.</summary>
public sealed class ProgressReportController(AppBackend appBackend, ProjectAnalytics analytics)
{
    private readonly PressedWork _work = new();

    public void OpenProgressReportUrl() => _work.Begin(async () =>
    {
        analytics.Onboarding("parent_report_clicked");
        var access = await appBackend.GetProgressReportUrl(RequestBehaviourVorn.GetDefault(), GlobalCancellationSources.ApplicationQuit.Token);
        Browser.Open(URLQueryHelper.GenerateDefaultUTMForUrl(access.Url ?? "", "progress-report"));
    });
}
