/*
 * Wires the word games into a game scene. Build makes one set of controllers and hands the same
 * instances to the three states, so that speakers, stars, definition card and word streak are
 * shared between the games. Each state is registered together with the event that starts it.
 * BuildSentenceActivity makes the magazine collection and ties it to profile switches, options,
 * pick-ups and the street cleaner, then passes it to the activity.
 */
using Vorn.Project.Spawning;

namespace Vorn.Project;

/// <summary>The word games in the game scene.</summary>
internal static class WordGamesPart
{
    /// <returns>The layer on which words are practised.</returns>
    public static PnsManager Build(GameScene scene, WordStreakController wordStreak, GraffitiObjectSystem walls)
    {
        var (config, context, words) = (scene.Config.WordGames, scene.Context, WordEngineAssetManager.Instance);
        var speakers = new VoiceOverOverlayController(config.SpeakerOverlay);
        var card = new DefinitionCardViewController(scene.Screens, config.DefinitionCard, words, scene.Input, config.WallLettering);
        var stars = new StarOverlayController(config.StarOverlay, wordStreak);
        var layer = MakeLayer(config.PracticeLayer);
        var practice = new InGamePnsController(layer, speakers, wordStreak, card, context.Analytics);
        var sentences = new SentenceGameViewController(
            scene.Profile, stars, speakers, scene.Screens, config.SentenceGameView, words, config.SentenceGame, context.Analytics, wordStreak, card);

        scene.States.RegisterStateWithEnterEvent<GraffitiWallMiniGameState, StartGraffitiWallMiniGameEvent>(new(scene, practice, sentences, walls, stars, card));
        // StartLateRepsMiniGameState is the event here, despite its name; LateRepsMiniGameState is
        // the state that it starts.
        scene.States.RegisterStateWithEnterEvent<LateRepsMiniGameState, StartLateRepsMiniGameState>(new(scene, practice, sentences, stars));
        scene.States.RegisterStateWithEnterEvent<SentenceMiniGameState, SentenceMiniGameEvent>(new(scene, sentences));
        return layer;
    }

    public static SentenceGameActivity BuildSentenceActivity(GameScene scene, SpawnSystem spawns)
    {
        var magazines = new MagazineCollection();
        scene.ProfileSwitchHandlers.Add(magazines);
        scene.Options.Add(new ProfileInventoryOptions(scene.Profile, magazines));
        // Assigned, not added: this replaces any earlier pick-up handler. Each pick-up counts as
        // one magazine, and none is refused.
        scene.Pawn.TryPickupMagazine = _ =>
        {
            magazines.AddCollectedMagazine(1);
            return true;
        };
        // Added as a subscriber, so a second call of this method for the same pawn would leave two
        // handlers, each with its own collection.
        scene.Pawn.OnCaughtByStreetCleanerStarted += (_, cleaner) =>
        {
            // Only cleaners configured to confiscate take magazines, and they take the whole
            // collection.
            if (cleaner.Config.ConfiscateMagazines)
                magazines.ResetCollectedMagazines();
        };
        return new(scene, magazines, spawns);
    }

    /// <summary>Lies ready for the next word.</summary>
    private static PnsManager MakeLayer(PnsManager template)
    {
        var layer = Instantiate(template);
        // The layer survives a scene change, so unloading the scene does not remove it.
        KeepAcrossScenes(layer.Entity);
        layer.Entity.SetActive(false);
        return layer;
    }
}
