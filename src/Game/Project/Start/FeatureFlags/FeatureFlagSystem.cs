namespace Vorn.Project;

/// <summary>The features that are on in this run.</summary>
public static class FeatureFlagSystem
{
    private static State Current => GameLoop.Current.Get<State>();

    public static bool IsLoaded => Current.IsLoaded;

    /// <summary>Whether flags from elsewhere are to be ignored; never in a release build.</summary>
    public static bool UseLocalFlagsOnlyInDebugBuildAndEditor
    {
#if DEBUG
        get => Current.UsesLocalFlagsOnly;
#else
        get => false;
#endif
        set => Current.UsesLocalFlagsOnly = value;
    }

    /// <summary>Every flag with its state, read when it is asked for.</summary>
    public static IEnumerable<(FeatureFlag Flag, bool IsOn)> AllFlagValues => Enum.GetValues<FeatureFlag>().Order().Select(flag => (flag, IsEnabled(flag)));

    public static void Load(IEnumerable<FeatureFlag> flags)
    {
        Current.ActiveFlags.Clear();
        foreach (var flag in flags)
            if (!Current.ActiveFlags.Add(flag))
                Log.Warning($"Duplicate entry detected! {flag}");
        Current.IsLoaded = true;
    }

    public static void CreateFeatureFlagDebugInfoEntries(DeveloperConsole console)
    {
        foreach (var (flag, _) in AllFlagValues)
            console.AddInfo("FeatureFlags", flag.ToString(), () => IsEnabled(flag) ? "Enabled" : "Disabled");
    }

    public static bool IsEnabled(FeatureFlag flag) => Current.ActiveFlags.Contains(flag);

    public static void SetFlagState(FeatureFlag flag, bool enabled)
    {
        Log.Info($"Setting flag {flag} to {(enabled ? "enabled" : "disabled")}");
        if (enabled)
            Current.ActiveFlags.Add(flag);
        else
            Current.ActiveFlags.Remove(flag);
    }

    private sealed class State
    {
        public HashSet<FeatureFlag> ActiveFlags { get; } = [];
        public bool UsesLocalFlagsOnly { get; set; }
        public bool IsLoaded { get; set; }
    }
}

public sealed class FeatureFlagSystemConfig : Asset
{
    [Authored] public EnvironmentId? LiveEnvironmentId;
    [Authored] public List<EnvironmentSpecificFeatureFlags> EnvironmentSpecificPlatformFeatureFlagSettings = [];

    /// <summary>When true, no remote flags will override the feature flags in this config. (Debug builds and editor only)</summary>
    [Authored] public bool DebugUseLocalFlagsOnly;

    public List<FeatureFlag>? GetFeatureFlagsForEnvironmentId(string environmentId)
    {
        var found = EnvironmentSpecificPlatformFeatureFlagSettings.Find(settings => settings.EnvironmentId?.Id == environmentId);
        if (found == null)
            Log.Info($"No environment config found for ID: {environmentId} returning null");
        return found?.FeatureFlags;
    }

    public List<FeatureFlag> GetLiveFlags() =>
        EnvironmentSpecificPlatformFeatureFlagSettings.Find(settings => settings.EnvironmentId == LiveEnvironmentId)?.FeatureFlags
        ?? throw new NullReferenceException("No live feature flag config found. Verify that Feature Flag System Config has feature flags for live environment ID set up.");
}

[AuthoredRecord]
public sealed class EnvironmentSpecificFeatureFlags
{
    public EnvironmentId? EnvironmentId;
    public List<FeatureFlag> FeatureFlags = [];
}

/// <summary>Shows or hides an object by a feature.</summary>
public sealed class FeatureFlagObjectActiveStateSetter : Component
{
    [Authored] private Entity _target = null!;
    [Authored] private FeatureFlag _featureFlag;
    [Authored] private bool _enabledStateToSetIfFlagIsActive;

    protected override void OnCreated()
    {
        if (FeatureFlagSystem.IsLoaded)
            _target.SetActive(FeatureFlagSystem.IsEnabled(_featureFlag) == _enabledStateToSetIfFlagIsActive);
    }
}
