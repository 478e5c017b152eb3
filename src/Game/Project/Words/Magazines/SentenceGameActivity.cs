/*
 * Runs the errand in which the child brings a set number of magazines to somebody in the area and
 * then plays a sentence game with them. StartActivity picks the words, finds the interaction and
 * listens to the magazine count; each change goes through ShowProgress, which reports it and makes
 * the interaction playable once enough are there. A touch lands in Answer, which starts the game
 * or explains what is missing. Finish marks the activity done, tells the listeners and ends in
 * Abort, which stops the listening and empties the collection.
 */
using Vorn.Project.Spawning;

namespace Vorn.Project;

/// <summary>Somebody in the area misses magazines; who brings them all may help with the sentences in them, one for each word of the day.</summary>
public sealed class SentenceGameActivity(GameScene scene, MagazineCollection magazines, SpawnSystem spawns) : IActivity
{
    private readonly SentenceGameConfig _config = scene.Config.WordGames.SentenceGame;

    private ActivityInteraction? _sentenceGameInteraction;
    private List<WordActivityContext> _words = [];
    private List<SentenceGameContext> _sentenceGameContext = [];
    private bool _minigameCompleted;

    public event Action<ActivityData>? OnActivityFinished;

    public ActivityConfig Config => _config.ActivityConfig!;
    public ActivityType ActivityType => ActivityType.SentenceGame;
    /// <summary>
    /// The count is capped at the target, so 7 magazines of 5 read as 5 of 5. OverrideComplete
    /// keeps the activity complete after Finish, when the collection is back at 0.
    /// </summary>
    public ActivityProgressState ProgressState => new()
    {
        CurrentValue = Math.Min(magazines.CollectedMagazines, _config.TargetMagazineAmount),
        TargetValue = _config.TargetMagazineAmount,
        OverrideComplete = _minigameCompleted,
    };

    private bool HasCollectedAllMagazines => magazines.CollectedMagazines >= _config.TargetMagazineAmount;

    public void StartActivity(Area area)
    {
        _minigameCompleted = false;
        _words = scene.Words.GetWordsForActivity(ActivityType).AllWordsForActivity;
        // OfType drops a word for which no sentence comes back, so there can be fewer sentences
        // than words.
        _sentenceGameContext = [.. _words.Select(static practice => WordGameState.NextSentence(practice.Word)).OfType<SentenceGameContext>()];
        magazines.OnCollectedMagazinesChanged += ShowProgress;
        _sentenceGameInteraction = ActivityInteraction.ActivityInteractions.FirstOrDefault(static interaction => interaction.ActivityType == ActivityType.SentenceGame);
        if (_sentenceGameInteraction == null)
        {
            Log.Error($"SentenceGameActivity: Nobody in area '{area.AreaId}' wants magazines.", area);
            return;
        }
        _sentenceGameInteraction.SetActive(true);
        // Taking the handler off first keeps a second start with the same interaction from
        // answering each touch twice.
        _sentenceGameInteraction.OnInteraction -= Answer;
        _sentenceGameInteraction.OnInteraction += Answer;
        // The collection may already hold enough magazines, and no change event would come to say
        // so.
        ShowWhetherReady();
    }

    public void Abort()
    {
        // Must come before the reset: otherwise the fall to 0 would run ShowProgress and turn the
        // interaction that Finish made Ambient back to InProgress.
        magazines.OnCollectedMagazinesChanged -= ShowProgress;
        magazines.ResetCollectedMagazines();
    }

    public void CustomAbortQuery(AreaEnteredAction areaEnteredAction) => throw new NotImplementedException("The magazines are left with the general question.");

    public void FrameUpdate() { }

    public void SpawnActivityRewards()
    {
        if (!Alive(_sentenceGameInteraction))
            return;
        foreach (var reward in _config.SpawnPatternRewardPairs)
            spawns.ThrowReward(
                _sentenceGameInteraction.Transform, reward.Settings, reward.SpawnableType!, reward.Settings.BaseSettings.Count, scene.Pawn, trackBySpawnSystem: true);
    }

    public void DebugFinishActivity(bool completeWords)
    {
        // Brings the count to exactly the target: 2 of 5 adds 3, while 7 of 5 adds -2.
        magazines.AddCollectedMagazine(_config.TargetMagazineAmount - magazines.CollectedMagazines);
        if (completeWords)
            scene.Profile.DebugAddWordsToCollection(_words);
        Finish();
    }

    private void ShowProgress()
    {
        if (HasCollectedAllMagazines)
            new UpdateSpawnRestrictions(new(_config.MagazineSpawnable!, 0), RespawnAffectedType: false).Raise();
        ShowWhetherReady();
        new ActivityChanged(this).Raise();
    }

    private void ShowWhetherReady()
    {
        if (Alive(_sentenceGameInteraction))
            _sentenceGameInteraction.SetInteractability(HasCollectedAllMagazines ? ActivityInteractability.Interactable : ActivityInteractability.InProgress);
    }

    private void Answer(PawnController? _)
    {
        // Asked first, because after Finish the collection is empty and the child would otherwise
        // be sent for magazines again. The handler stays attached after Abort, which is how this
        // message is still reached.
        if (_minigameCompleted)
            Say(
                _config.SentenceGameCompletedComebackMessage, _config.SentenceGameCompletedComebackTitle, _config.SentenceGameCompletedComebackAccept,
                _config.SentenceGameCompletedComebackMessageAudio);
        else if (HasCollectedAllMagazines)
            new SentenceMiniGameEvent(_ => Finish(), _sentenceGameContext, _sentenceGameInteraction!).Raise();
        else
        {
            _sentenceGameInteraction!.Graphics?.SetTrigger("NotCompleted");
            Say(_config.NeedMoreMagazinesMessage, _config.NeedMoreMagazinesTitle, _config.NeedMoreMagazinesAccept, _config.NeedMoreMagazinesMessageAudio);
        }
    }

    private void Say(string message, string title, string accept, AudioEvent? audio)
    {
        // The same speaker is held for the callback, so the one that is closed to touches here is
        // the one that opens again on accept.
        var speaker = _sentenceGameInteraction!;
        speaker.SetInteractability(false);
        scene.Hud.OpenAcceptPopup(Config.Popup, message, () => speaker.SetInteractability(true), title, accept, audio);
    }

    /// <summary>Told before the magazines are taken: whoever hears of it reads that all is done.</summary>
    private void Finish()
    {
        // Set before anything is raised, since ProgressState reads it when listeners ask.
        _minigameCompleted = true;
        if (Alive(_sentenceGameInteraction))
            _sentenceGameInteraction.SetInteractability(ActivityInteractability.Ambient);
        UIAudioManager.Instance?.PlayOneShotEvent(_config.CompletedActivityAudioEvent, interruptGroup: false);
        new ActivityChanged(this).Raise();
        OnActivityFinished?.Invoke(new(this));
        Abort();
    }
}
