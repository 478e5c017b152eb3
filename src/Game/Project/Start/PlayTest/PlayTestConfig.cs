/*
 * Holds the switches and values with which testers and demos shorten or change the game, and
 * leaves acting on them to the classes that read them. A reader has to check Enabled along with
 * its own switch, as PlayTestExecutor and GamePlayTestController do; for demo mode
 * EnabledAndInDemoMode joins the two. The nested records group values that belong together, and
 * ToString turns part of the settings into text for a log.
 */
using System.Text;

namespace Vorn.Project;

/// <summary>Shortcuts for testers, demos and this program's own tests. Nothing here counts while <see cref="Enabled"/> is off.</summary>
public sealed class PlayTestConfig : Asset
{
    [Authored] public bool Enabled;
    /// <summary>
    /// PlayTestExecutor works through this list before NotCompletedFTUE, so a step that stands in
    /// both ends as Initiated.
    /// </summary>
    [Authored] public List<FtueId> CompletedFTUE = [];
    [Authored] public List<FtueId> NotCompletedFTUE = [];
    [Authored] public bool SkipDailyWelcomeMessages;
    [Authored] public bool SkipActivityIntro;
    [Authored("FinishAllFtue")] public bool SkipAllFtue;
    [Authored] public bool OverrideStartArea;

    /// <summary>Only the first session starts in the other area.</summary>
    [Authored] public bool LoadAreaOnlyOnce;
    [Authored] public SerializedAreaWithActivity StartAreaAndActivity = new();
    [Authored] public AreaOrderConfig? OverrideAreaOrder;
    [Authored] public bool AreaTeleportersEnabled;

    /// <summary>They appear once its first step is done.</summary>
    [Authored] public FtueStateCallback? AreaTeleportersTriggerWhenCompletedFtueId;
    /// <summary>
    /// Must be set as soon as AreaTeleporters has an entry, since each entry becomes a copy of it,
    /// moved to the entry's WorldSpawnPosition.
    /// </summary>
    [Authored] public WorldAreaTeleporter? AreaTeleporterTemplate;
    [Authored] public List<AreaTeleporter> AreaTeleporters = [];
    [Authored] public bool PopQuizExpiresDayOnCompletion;
    [Authored] public bool PopQuizSkipDaysAheadEnabled;
    /// <summary>
    /// Indexed by a stored session counter that starts at 0. GamePlayTestController adds one day
    /// unless DaysPlayed is 1: with [3, 5] a first session on day 1 finishes 3 days, the next 5 + 1
    /// = 6, and a third, past the end of the list, 0 + 1 = 1.
    /// </summary>
    [Authored] public List<int> PopQuizSkipAheadDaysList = [];
    [Authored] public bool EnablePlayTestMissions;
    [Authored] public int EnablePlayTestMissionsAfterDay;
    [Authored] public List<GraffitiGameSettingsObject> GraffitiGameMissionSettings = [];
    [Authored] public bool DemoMode;
    [Authored] public string DemoModeLocale = "us";
    /// <summary>
    /// Also the mark by which the last visitor's profile is found and deleted. After a change of
    /// name the old profile no longer matches, so it stays and a new anonymous account is created.
    /// </summary>
    [Authored] public string DemoModeProfileName = "CoolSkater_23";
    [Authored] public string RestartDemoModeQueryMessage = "Do you wish to restart the demo?";
    [Authored] public bool SkipOnboarding;
    /// <summary>
    /// Read only when the anonymous account is created; a tester who is already logged in keeps the
    /// profile that exists.
    /// </summary>
    [Authored] public double PlaytestCloudAnonAccountReadingAge = 13;
    [Authored] public bool SkipCharacterSelectionScreen;
    [Authored] public bool BenchmarkEnabled;
    [Authored] public bool SkipCameraFocusSequences;
    [Authored] public bool HubworldIdleCountdownDisabled;

    public bool EnabledAndInDemoMode => Enabled && DemoMode;

    [AuthoredRecord]
    public sealed class SerializedAreaWithActivity
    {
        /// <summary>The name of an area's asset.</summary>
        public string Area = "";
        public ActivityType Activity;
    }

    [AuthoredRecord]
    public sealed class AreaTeleporter
    {
        public AreaConfig? AreaToTeleportTo;
        public ActivityType ActivityToTeleportTo;
        public Vector3 WorldSpawnPosition;
    }

    [AuthoredRecord]
    public sealed class GraffitiGameSettingsObject
    {
        public bool UseEnforcedPaddingWallsCounts;
        public int EnforcedAmountOfPaddingWalls;
        public bool AllowLateRepetitionsWithForcedPaddingWalls;
    }

    /// <summary>
    /// Lists chosen settings by hand, so a new field appears only when a line is added here; the
    /// demo settings, for instance, are not printed.
    /// </summary>
    public override string ToString()
    {
        var text = new StringBuilder();
        Steps("CompletedFTUE", CompletedFTUE);
        Steps("NotCompletedFTUE", NotCompletedFTUE);
        Line($"PopQuizExpiresDayOnCompletion: {PopQuizExpiresDayOnCompletion}");
        Line($"SkipOnboarding: {SkipOnboarding}");
        Line($"OverrideStartArea: {OverrideStartArea}");
        Line($"LoadAreaOnlyOnce: {LoadAreaOnlyOnce}");
        Line($"StartArea: {StartAreaAndActivity.Area}");
        Line($"StartAreaInActivity: {StartAreaAndActivity.Activity}");
        Line($"OverrideAreaOrder: {OverrideAreaOrder}");
        Line($"AreaTeleportersEnabled: {AreaTeleportersEnabled}");
        Line($"AreaTeleporters: {AreaTeleporters.Count}");
        foreach (var (i, teleporter) in AreaTeleporters.Index())
        {
            Line($"\t- {i} AreaTeleporter:");
            // Without an area the text after the colon stays empty instead of failing.
            Line($"\t\t- AreaToTeleportTo:\n {teleporter.AreaToTeleportTo?.Id}");
            Line($"\t\t- ActivityToTeleportTo:\n {teleporter.ActivityToTeleportTo}");
            Line($"\t\t- WorldSpawnPosition:\n {teleporter.WorldSpawnPosition}\n");
        }
        return text.ToString();

        // An empty line follows each, so that the dump is easy to find in a log.
        void Line(string line) => text.Append(line).Append('\n').AppendLine();

        void Steps(string title, List<FtueId> steps)
        {
            // The count comes first, so an empty list still shows as "CompletedFTUE: 0".
            Line($"{title}: {steps.Count}");
            foreach (var (i, step) in steps.Index())
                Line($"\t- {i} {title}: {step.Id}");
        }
    }
}
