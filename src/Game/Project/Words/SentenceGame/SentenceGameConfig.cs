/*
 * Holds the authored data of the sentence game: messages with their voices, sounds, waits and
 * slide times, and backgrounds by category. The view controller reads the fields directly while a
 * sentence is built and answered. Only GetNextCorrectMessage has logic of its own; it keeps its
 * place in the asset, so the lines go on from one sentence to the next.
 */
namespace Vorn.Project;

/// <summary>Texts, sounds, timings and pictures of the sentence game.</summary>
public sealed class SentenceGameConfig : Asset
{
    [Authored] public ActivityConfig? ActivityConfig;
    [Authored] public int TargetMagazineAmount = 3;
    [Authored] public SpawnableType? MagazineSpawnable;
    [Authored] public List<ConeSpawnPatternAndSpawnablePair> SpawnPatternRewardPairs = [];

    /// <summary>Moved from the text after the blank to the blank itself, so that they do not begin a line.</summary>
    [Authored] public List<string> PunctuationCorrections = [];
    /// <summary>
    /// Used when no mapping for the category has both of its pictures; if this is null too, the
    /// background stays as it is.
    /// </summary>
    [Authored] public SpritePair? DefaultGenreBackground;
    /// <summary>
    /// A mapping counts only if its text equals the category exactly and both of its sprites are
    /// set.
    /// </summary>
    [Authored] public List<StringSpritePairing> GenreBackgroundMappings = [];
    [Authored] public List<CorrectMessageData> CorrectAnswerMessages = [];
    [Authored] public SentenceAudioProcessorConfig SentenceAudioProcessorConfig = new();
    [Authored] public AudioEvent? StartAudioEvent;
    [Authored] public AudioEvent? MoveWordsInAudioEvent;
    [Authored] public AudioEvent? SelectWordAudioEvent;
    [Authored] public AudioEvent? RightAnswerAudioEvent;
    [Authored] public AudioEvent? WrongAnswerAudioEvent;
    [Authored] public AudioEvent? CompletedActivityAudioEvent;
    [Authored] public AudioEvent? DescriptionAudio;
    [Authored] public AudioEvent? DescriptionAudioFromGraffitiWall;
    /// <summary>
    /// Said just before the verdict is shown, in regular games; message B follows once the wrong
    /// word has vanished from the blank.
    /// </summary>
    [Authored] public string NpcWrongAnswerMessageA = "No that doesn't sound right.";
    [Authored] public AudioEvent? NpcWrongAnswerMessageAAudio;
    [Authored] public string NpcWrongAnswerMessageB = "Try again.";
    [Authored] public AudioEvent? NpcWrongAnswerMessageBAudio;
    [Authored] public string NpcIntroductionMessage = "Pick the right word to finish the sentence.";
    [Authored] public AudioEvent? NpcIntroductionMessageAudio;
    [Authored] public StringToAudioEventGroupConfig? GenreAudioMapping;
    [Authored] public string SentenceGameCompletedComebackMessage = "Thank you so much for the help! I think Nilo needs your help back at Plaza-1";
    [Authored] public string SentenceGameCompletedComebackTitle = "Great job!";
    [Authored] public string SentenceGameCompletedComebackAccept = "Ok!";
    [Authored] public AudioEvent? SentenceGameCompletedComebackMessageAudio;
    [Authored] public string NeedMoreMagazinesMessage = "I need you to pick up more magazines first!";
    [Authored] public string NeedMoreMagazinesTitle = "Not enough magazines";
    [Authored] public string NeedMoreMagazinesAccept = "On it!";
    [Authored] public AudioEvent? NeedMoreMagazinesMessageAudio;
    /// <summary>
    /// Shared by the row of answers and the NPC, which slide in separately.
    /// </summary>
    [Authored] public float BottomBarSlideInTime = 0.35f;
    [Authored] public float BottomBarSlideOutTime = 0.25f;
    [Authored] public float IntroductionWaitTime = 2;
    [Authored] public float AnswerToCenterSlideTime = 0.4f;
    /// <summary>
    /// With the defaults, this and the next two fields make a wrong answer wait 1 + 1.5 + 1.5 = 4
    /// seconds before the words come back, with the slides on top.
    /// </summary>
    [Authored] public float AnswerSuspenseTime = 1;
    [Authored] public float AnswerWaitInCenterBeforeDisappearTime = 1.5f;
    [Authored] public float TryAgainWaitTime = 1.5f;

    private int _correctMessageIndex;

    /// <summary>A shuffled round of all lines, so that the same one seldom comes twice.</summary>
    public CorrectMessageData GetNextCorrectMessage()
    {
        if (++_correctMessageIndex >= CorrectAnswerMessages.Count - 1)
        {
            // Reorders the asset's own list. With a single line the condition holds at each call
            // and index 0 is given again; an empty list would throw at the return, so the caller
            // checks the count first.
            RandomUtilities.ShuffleInPlaceNoRepeats(CorrectAnswerMessages);
            _correctMessageIndex = 0;
        }
        return CorrectAnswerMessages[_correctMessageIndex];
    }
}

[AuthoredRecord]
public sealed class CorrectMessageData
{
    public AudioEvent? Audio;
    public string Text = "";
}

[AuthoredRecord]
public sealed class SpritePair
{
    public Sprite? FirstSprite;
    public Sprite? SecondSprite;
}

/// <summary>Pictures by the name of a category.</summary>
[AuthoredRecord]
public sealed class StringSpritePairing
{
    public string String = "";
    public SpritePair Sprites = new();
}
