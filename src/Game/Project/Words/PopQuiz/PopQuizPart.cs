/*
 * Puts the quiz together for the scene: the tracker of the day, which is also reset on profile
 * switches, and the view controller are made once and handed to the state registered for the start
 * event that the quiz character raises.
 */
namespace Vorn.Project;

/// <summary>The quiz that ends the day, in the game scene.</summary>
internal static class PopQuizPart
{
    public static void Build(
        GameScene scene, WordStreakController wordStreak, TimePlayedTracker timePlayed, DailyStreakInGameController dailyStreak, LeagueController league,
        GamePlayTestController playTests)
    {
        var day = new PopQuizDay(scene);
        scene.ProfileSwitchHandlers.Add(day);
        var quiz = new PopQuizViewController(scene.Profile, scene.Screens, scene.Config.PopQuizConfig.PopQuizView, WordEngineAssetManager.Instance, wordStreak, timePlayed);
        scene.States.RegisterState<PopQuizMiniGameState, StartPopQuizMiniGameEvent>(new(scene, day, quiz, new(), dailyStreak, league, playTests));
    }
}
