using Vorn.Project.Spawning;

namespace Vorn.Project;

/// <summary>The numbers stand in stored progress.</summary>
public enum ActivityType { None, WordRush, DailyWords, PopQuiz, SentenceGame, RaceActivity, SketchingGame }

/// <summary>What there is to do in areas, in the game scene. A new activity has its name above and its line below.</summary>
internal static class ActivitiesPart
{
    public static ActivitySystem Build(
        GameScene scene, WordStreakController wordStreak, CompleteWordActivityOverlayController starProgress, SeasonController seasons,
        GraffitiObjectSystem walls, SpawnSystem spawns)
    {
        var (config, profile) = (scene.Config, scene.Profile);
        var wayHome = new AutomaticQuickTravelPopupSystem(scene.Pawn, config.AutomaticQuickTravelPopupSystemConfig, spawns, scene.Hud);
        var raceResult = new RaceCompletedOverlayController(config.GameSceneConfig.RaceCompletedOverlay, config);
        var race = new RaceActivity(profile.Race, config.RaceConfig, raceResult, new(scene.Screens), config.StartingArea, seasons, scene.Hud, scene.Listening);
        var reports = new MissionReports(scene.Analytics, profile.LeagueModel, wordStreak, new());
        var paint = new GraffitiGameActivity(scene, walls, starProgress, spawns, seasons);
        var activities = new ActivitySystem(scene, [paint, race, WordGamesPart.BuildSentenceActivity(scene, spawns)], reports, seasons, spawns, wayHome, starProgress);
        scene.ProfileSwitchHandlers.Add(activities);
        return activities;
    }
}
