namespace Vorn.Project;

/// <summary>Starts word practices for the states of the game, with all that comes with one: streak, music and reminders.</summary>
public sealed class InGamePnsController
{
    /// <summary>Between the result and the closing of the layer.</summary>
    public const float WaitSecondsBeforeContinuingToOutro = 0.75f;

    private readonly PnsManager _pas;
    private bool _shouldPlayMusicOnComplete;

    public InGamePnsController(
        PnsManager pas, VoiceOverOverlayController voiceOverOverlay, WordStreakController wordStreak, DefinitionCardViewController definitionCard, ProjectAnalytics? analytics)
    {
        (_pas, WordStreakController) = (pas, wordStreak);
        pas.Construct(voiceOverOverlay, wordStreak, definitionCard, analytics);
    }

    public WordStreakController WordStreakController { get; }
    public PasAudio PasAudio => _pas.PasAudio;

    /// <summary>None until the practice has ended; stays until the next one.</summary>
    public PnsResult? ResultOrNull { get; private set; }

    public bool CanPlay(WordActivityType activity) => _pas.CanPlay(activity);

    public void Start(PnsWordPickerWordContext context, PnsSource source, bool shouldPlayMusicOnComplete)
    {
        var (activity, word) = context.Word;
        VoiceOverAudioController.SilenceEverybody();
        (_shouldPlayMusicOnComplete, ResultOrNull) = (shouldPlayMusicOnComplete, null);
        // A practice that was broken off has left its handler behind.
        _pas.OnPasCompleted -= HandleCompleted;
        _pas.OnPasCompleted += HandleCompleted;
        new WordActivityInteractionStartedEvent(word.Id, activity, source).Raise();
        _pas.WordStreaksWidget.RefreshDataAndSetActive();
        _pas.OnWordInteraction += isRight =>
        {
            if (!isRight)
                HandleMistake(word);
        };
        _pas.ShowSingleWord(context);
        MusicController.Instance?.PnS();
    }

    public void Cleanup() => _pas.Cleanup();

    public void EnableAndSetPageCountLabel(int current, int total) => _pas.EnableAndSetPageCountLabel(current, total);

    public void DisablePageCounterLabel() => _pas.DisablePageCountLabel();

    private void HandleMistake(WordData word)
    {
        WordStreakController.OnWrongWordChoice();
        new MobileNotificationEvent
        {
            Type = MobileNotificationEvent.EventTypes.PlayerHasMadeMoreThanOneMistakeOnTheseWordsDuringWordGames,
            PlayerHasMadeMoreThanOneMistakeOnTheseWordsDuringWordGames = [word.FullWord.Text],
        }.Raise();
    }

    private void HandleCompleted(PnsResult result)
    {
        _pas.OnPasCompleted -= HandleCompleted;
        // A kind that the layer can't play was no game.
        if (_pas.View != null)
            WordStreakController.OnWordGameCompleted(!_pas.HadMistakes);
        ResultOrNull = result;
        if (_shouldPlayMusicOnComplete)
            MusicController.Instance?.PnSWin();
    }
}
