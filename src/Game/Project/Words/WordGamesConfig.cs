namespace Vorn.Project;

/// <summary>The templates and settings of the word games.</summary>
public sealed class WordGamesConfig : Asset
{
    [Authored] public PnsManager PracticeLayer = null!;
    [Authored] public VoiceOverOverlay SpeakerOverlay = null!;
    [Authored] public StarOverlay StarOverlay = null!;
    [Authored] public CompleteWordActivityOverlay StarProgress = null!;
    [Authored] public SentenceGameView SentenceGameView = null!;
    [Authored] public SentenceGameConfig SentenceGame = new();

    /// <summary>In and after a game.</summary>
    [Authored] public DefinitionCardView DefinitionCard = null!;

    /// <summary>Of a word that is looked up.</summary>
    [Authored] public DefinitionCardView WordCard = null!;
    [Authored] public WordCollectionView Book = null!;

    /// <summary>In the styles of this list, by their number in it.</summary>
    [Authored] public GraffitiViewCollectionConfig WallLettering = new();
}
