/*
 * Gives the game its calls for analytics, attribution, play time and progress while little lies
 * behind them. ProjectAnalytics and MobileAttribution each write to a Reports file of their own,
 * and the onboarding and login methods all end in the one event name "onboarding". The analytics
 * user id is kept in Preferences instead, so it outlasts the session. Some methods do nothing or
 * return a finished task, which lets callers keep their usual order of calls.
 */
using Vorn.Core.VornBackend;

namespace Vorn.Core
{
    // Analytics, attribution and play time are on their way; until they are here their calls end in a file of the data folder.
    // Whoever lands them deletes this file.
    public sealed class MobileAttribution : Component
    {
        /// <summary>
        /// Static, because SetConsent is static too and must work without a component.
        /// </summary>
        internal static readonly Reports Service = new("attribution.jsonl");

        public void Construct(string devKey, string iosAppId, bool debug) => KeepAcrossScenes(Entity);
        public static void SetConsent(bool acceptedPrivacyPolicy) => Service.Add("consent", acceptedPrivacyPolicy);
    }

    public sealed class ParentSection
    {
        public void Exit() { }
    }
}

namespace Vorn.Project
{
    public static class SignupMethod
    {
        public const string OneTimeToken = "token";
        public const string Email = "email";
        public const string Clever = "clever";
        public const string EdLink = "edlink";
        public const string Wonde = "wonde";
    }

    public sealed class ProjectAnalytics(MobileAttribution? attribution, bool usesDevEnvironment)
    {
        private const string UserIdKey = "VORN_ANALYTICS_USER_ID";
        /// <summary>
        /// Enabled with an attribution component or in the development environment; one of the two
        /// is enough.
        /// </summary>
        private readonly Reports _service = new("analytics.jsonl") { Enabled = attribution != null || usesDevEnvironment };

        public string AnalyticsUserId
        {
            get
            {
                // Reading has a side effect: the first read makes an id and stores it, and later
                // reads return that one until it is changed or deleted.
                if (!Preferences.Has(UserIdKey))
                    Preferences.Set(UserIdKey, Guid.NewGuid().ToString());
                return Preferences.GetText(UserIdKey);
            }
        }

        public void StartTracking(string? accountGuidOrNull) { }
        public void ChangeUserId(string newUserId, string? accountGuidOrNull) => Preferences.Set(UserIdKey, newUserId);
        public void SetPseudoAnonymousChildId(string profileGuid) { }

        public Task ClearUserIdAndRestartTrackingAsync()
        {
            // No new id is made here; the next read of AnalyticsUserId does that.
            Preferences.Delete(UserIdKey);
            return Task.CompletedTask;
        }

        public void ForgetMe() => _service.Add("forgetMe");
        public void IngameOnboarding(string stepName, string? stepValue) => _service.Add("onboarding", new { stepName, stepValue });
        /// <summary>
        /// Leaves stepValue out altogether, whereas IngameOnboarding passes it on even when it is
        /// null.
        /// </summary>
        public void Onboarding(string stepName) => _service.Add("onboarding", new { stepName });
        public void Onboarding(string stepName, string stepValue) => _service.Add("onboarding", new { stepName, stepValue });
        public void Onboarding_AccountLoggedIn(string method) => Onboarding("account_logged_in", method);
        /// <summary>
        /// Method and error share one value: "email" and "timeout" become "email: timeout".
        /// </summary>
        public void Onboarding_AccountLoginError(string method, string error) => Onboarding("account_login_error", $"{method}: {error}");
        public void RecordEvent(GameEvent gameEvent, bool addChildId) => _service.Add(gameEvent.Name, gameEvent.Params);

        public sealed class GameEvent(string name)
        {
            private readonly Dictionary<string, object?> _params = [];

            public string Name { get; } = name;
            public IReadOnlyDictionary<string, object?> Params => _params;

            public GameEvent AddParam(string key, object? value)
            {
                // A key given twice keeps the later value, where Add would throw.
                _params[key] = value;
                return this;
            }
        }
    }

    public readonly record struct GameProgressEvent(NuviraGameEventBase GameEvent) : IGameEvent;

    public sealed class TimePlayedTracker(IWallClock clock)
    {
        private DateTime? _start;

        public int? CurrentPlayTimeSecondsOrNull => _start is { } start ? (int)(clock.NowUtc - start).TotalMinutes : null;
        public void Reset() => _start = clock.NowUtc;
        /// <summary>
        /// Starts the count afresh only if one is running; before the first Reset it stays null,
        /// and so does the play time.
        /// </summary>
        public void Consume() => _start = _start == null ? null : clock.NowUtc;
    }

    public sealed class ProgressReportGameEventsProfileModel(AppBackend appBackend, IWallClock clock)
    {
        public void OnLoadingProfile(string profileGuid) => Log.Info($"Progress of {profileGuid} is not reported yet ({appBackend.IsLoggedIn}, {clock.NowUtc:u}).");
        public void LogEvent(GameProgressEvent progress) { }
        public Task OnUnloadingProfileAsync(CancellationToken token) => Task.CompletedTask;
        public void OnUnauthorized() { }
    }
}
