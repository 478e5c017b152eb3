/*
 * Plays the sentence activity in Gull Quay, once to its end and once broken off. Begin travels
 * there with the activity chosen, PickUp collects magazines by standing on them, and Talk uses the
 * reader's marker. The reader takes three magazines: with fewer it sends the child away, with all
 * of them PlayingChild answers the sentences. Stars and pending words in GameRun.Game show how far
 * the child has come.
 */
namespace Vorn.Journeys;

/// <summary>A child looks for magazines, and helps their reader with the sentences in them.</summary>
public sealed class MagazineTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("magazines-").FullName;

    /// <summary>
    /// Searched at each use, and throws when no sentence reader is registered, so it needs the quay
    /// to be loaded.
    /// </summary>
    private static ActivityInteraction Reader => ActivityInteraction.ActivityInteractions.First(interaction => interaction.ActivityType == ActivityType.SentenceGame);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void WhoBringsAllMagazinesFillsTheirSentences()
    {
        using var run = new GameRun(_folder);
        Begin(run);
        var activity = GameRun.Game.ActivitySystem.DebugCurrentActivity!;

        // Two of three: the reader must still ask for more, and progress must stay at 2 after
        // talking.
        PickUp(run, 2);
        Talk();
        run.Accept("pick up more magazines");
        run.Until(() => GameRun.IsPlaying, "play");
        Assert.Equal((2, ActivityInteractability.InProgress), (activity.ProgressState.CurrentValue, Reader.ActivityInteractability));

        PickUp(run, 1);
        Assert.Equal(ActivityInteractability.Interactable, Reader.ActivityInteractability);
        Talk();
        // The pending words are counted before the first answer, because the stars at the end must
        // equal them.
        var (words, child) = (GameRun.Game.WordActivityController.PendingWordsCount, new PlayingChild(run.Frames, Hands.Mouse));
        // The condition does the work: each check answers once, and play is asked about only when
        // nothing was left to answer.
        run.Until(() => !child.Answer() && GameRun.IsPlaying, "play after the last sentence");
        Assert.Equal(words, GameRun.Game.Profile.CollectedStarCount);
        run.Until(() => GameRun.IsPlaying && !GameRun.Game.ActivitySystem.IsAnyActivityActive, "the end");
        Talk();
        run.Accept("Thank you so much");
        Assert.DoesNotContain(run.Lines, line => line.Kind == LogKind.Exception);
    }

    [Fact]
    public void WhoIsCalledAwayFromTheSentencesSeesAtHomeWhatTheyBrought()
    {
        using var run = new GameRun(_folder);
        Begin(run);
        PickUp(run, 3);
        Talk();
        var child = new PlayingChild(run.Frames, Hands.Mouse);
        // Stops at two stars, so some words are still pending when the child is called away.
        run.Until(() => !child.Answer() && GameRun.Game.Profile.CollectedStarCount >= 2, "two stars");
        new GoToHubworldEvent(AreaEnteredAction.Debug).Raise();
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "home");
        // Taken from the controller after the journey, so the overlay is compared with what is
        // really left.
        var left = $"{GameRun.Game.WordActivityController.PendingWordsCount} more to go";
        run.Until(() => FindFirst<CompleteWordActivityOverlay>()?.GetAllInChildren<Label>().Exists(label => label.Text == left) == true, left);
    }

    private static void Begin(GameRun run)
    {
        run.Until(() => GameRun.IsPlaying, "play");
        new LoadAreaWithActivityEvent { Area = Content.Current.Get<AreaConfig>("GullQuay"), ActivityOrNone = ActivityType.SentenceGame, AreaEnteredAction = AreaEnteredAction.Debug }.Raise();
        run.Frames(2);
        run.Until(() => GameRun.IsPlayingIn == "GullQuay", "the quay");
    }

    /// <summary>
    /// Fails at once if the marker refuses, instead of leaving a later wait to run out.
    /// </summary>
    private static void Talk() => Assert.True(Reader.GetInChildren<WorldArMarker>()!.Interact());

    private static void PickUp(GameRun run, int count)
    {
        for (; count > 0; count--)
        {
            MagazinePickup? magazine = null;
            run.Until(() => (magazine = FindFirst<MagazinePickup>()) != null, "a magazine");
            GameRun.Game.Pawn.Teleport(magazine!.Transform.Position, default);
            // The entity is switched off when it is picked up; only then is the next one looked
            // for.
            run.Until(() => !magazine.Entity.Active, "the magazine in hand");
        }
    }
}
