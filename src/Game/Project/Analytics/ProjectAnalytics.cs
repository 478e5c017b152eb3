using System.Globalization;

namespace Vorn.Project;

/// <summary>
/// The one gateway to product analytics: every event of the game is an operation here, so that names and parameters stand
/// in one place. The operations are grouped by what they tell about, a file for each group.
/// </summary>
public sealed partial class ProjectAnalytics(MobileAttribution? attribution, bool usesDevEnvironment)
{
    public const string VornTrackingUserIdKey = "VORN_ANALYTICS_USER_ID";

    /// <summary>Names the same device in the reports of errors.</summary>
    public const string DeviceTag = "device";

    private const string LegacyUserIdKey = "DDSDK_USER_ID";
    private const string LogPrefix = "Analytics: ";

    private readonly Reports _service = new("analytics.jsonl");
    private readonly EventPost _post = new();
    private bool _initialized;
    private string? _childId;
    private string? _profileId;
    private string? _accountId;

    /// <summary>Made at the first read and kept on this device.</summary>
    public string AnalyticsUserId
    {
        get
        {
            var id = Preferences.GetText(VornTrackingUserIdKey);
            if (id.Length > 0)
                return id;
            id = Preferences.GetText(LegacyUserIdKey);
            if (id.Length > 0)
                Log.Info(LogPrefix + "Migrated the ID of the legacy analytics service");
            else
            {
                id = Guid.NewGuid().ToString();
                Log.Info(LogPrefix + "Created new analytics ID");
            }
            Preferences.Set(VornTrackingUserIdKey, id);
            return id;
        }
        set
        {
            Preferences.Set(VornTrackingUserIdKey, value);
            Log.Info($"{LogPrefix}Setting analytics ID {value}");
        }
    }

    public void StartTracking(string? accountGuidOrNull)
    {
        (_childId, _profileId) = ("default", null);
        ChangeUserId(AnalyticsUserId, accountGuidOrNull);
    }

    public void ChangeUserId(string newUserId, string? accountGuidOrNull)
    {
        _accountId = accountGuidOrNull;
        if (_initialized && AnalyticsUserId == newUserId)
        {
            Log.Info(LogPrefix + "UserId is already active. Skipping switch");
            return;
        }
        AnalyticsUserId = newUserId;
        SentryWrapper.SetTag(DeviceTag, newUserId);
        if (!usesDevEnvironment)
            attribution?.SetCustomerUserId(newUserId);
        _service.Enabled = true;
        _initialized = true;
    }

    /// <summary>The same child has different ids on different devices.</summary>
    public void SetPseudoAnonymousChildId(string profileGuid)
    {
        _profileId = profileGuid;
        _childId = HashUtilities.Sha1(AnalyticsUserId + profileGuid);
    }

    public async Task ClearUserIdAndRestartTrackingAsync()
    {
        Preferences.Delete(VornTrackingUserIdKey);
        Preferences.Delete(LegacyUserIdKey);
        _initialized = false;
        (_accountId, _profileId, _childId) = (null, null, null);
        await Frames.Next();
        await Frames.Next();
        StartTracking(null);
    }

    public void DeliverTo(string address) => _post.DeliverTo(address);

    /// <summary>Everything that was ever reported lies on this computer and goes. What is reported next belongs to nobody.</summary>
    public void ForgetMe()
    {
        _service.Enabled = false;
        _service.Clear();
        MobileAttribution.Service.Clear();
        ParentSection.Collection.Clear();
        _post.Forget(AnalyticsUserId).Forget();
    }

    /// <param name="description">Why the settings from afar were fetched.</param>
    public void AbTest(string description, string groupName, string testId, string assignmentId) => RecordEvent(
        new GameEvent("abTest").AddParam("UIName", description).AddParam("abTestGroupName", groupName).AddParam("abTestId", testId).AddParam("abTestAssignmentId", assignmentId),
        addChildId: false);

    public void AttributionCustomEvent(string eventName) => attribution?.CustomEvent(eventName);

    public void RecordEvent(GameEvent gameEvent, bool addChildId)
    {
        if (!_initialized)
        {
            Log.Error(LogPrefix + "Unable to record event due to analytics not being initialised.");
            return;
        }
        if (addChildId)
            gameEvent.AddParam("childID", _childId).AddParam("profileID", _profileId);
        if (_accountId != null)
            gameEvent.AddParam("accountID", _accountId);
        if (usesDevEnvironment)
            gameEvent.LogEvent();
        Record(gameEvent.Name, gameEvent.Params);
    }

    private void Record(string name, object? data)
    {
        _service.Add(name, data);
        _post.Add(AnalyticsUserId, name, data);
    }

    /// <summary>One custom event; parameters are texts, numbers and flags.</summary>
    public sealed class GameEvent(string name)
    {
        private readonly Dictionary<string, object?> _params = [];

        public string Name { get; } = name;
        public IReadOnlyDictionary<string, object?> Params => _params;

        public GameEvent AddParam(string key, object? value)
        {
            _params[key] = value;
            return this;
        }

        public GameEvent AddParamIfSet(string key, object? value) => value == null ? this : AddParam(key, value);

        public void LogEvent() =>
            Log.Info($"{LogPrefix}{Name} {{ {string.Concat(_params.Select(p => string.Create(CultureInfo.InvariantCulture, $"{p.Key} = {p.Value} ")))}}}");
    }
}
