namespace Vorn.Project;

/// <summary>The quiz that ends the day, in the game scene.</summary>
internal static class PopQuizPart
{
    public static void Build(
        GameScene scene, WordActivityController words, WordStreakController wordStreak, TimePlayedTracker timePlayed, DailyStreakInGameController dailyStreak, LeagueController league,
        GamePlayTestController playTests)
    {
        var day = new PopQuizDay(scene, words);
        scene.ProfileSwitchHandlers.Add(day);
        var quiz = new PopQuizViewController(scene.Profile, scene.Screens, scene.Config.PopQuizConfig.PopQuizView, WordEngineAssetManager.Instance, wordStreak, timePlayed);
        scene.States.RegisterState<PopQuizMiniGameState, StartPopQuizMiniGameEvent>(new(scene, day, quiz, words, new(), dailyStreak, league, playTests));
    }
}
