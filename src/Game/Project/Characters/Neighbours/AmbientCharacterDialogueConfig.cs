namespace Vorn.Project;

/// <summary>What somebody in the street has to say.</summary>
public sealed class AmbientCharacterDialogueConfig : Asset
{
    [Authored] public DialogueData[] DefaultDialogueOptions = [];

    /// <summary>New lines for whoever has learned more.</summary>
    [Authored] public WordStarDialogueGroup[] WordStarDialogueGroups = [];
    [Authored] public Sprite? DialogueSprite;
    [Authored] public Color DialogueSpriteBkgColorOverride = Color.White;

    /// <summary>The lines for so many word stars. A one-time message comes before all others of its group.</summary>
    public List<DialogueData> GetDialogueData(int stars)
    {
        if (WordStarDialogueGroups.Where(group => group.MinimumStarsRequired <= stars).MaxBy(static group => group.MinimumStarsRequired) is not { } group)
            return [.. DefaultDialogueOptions];
        return group.OptionalOneShotMessage is { OptionalDialogueFtue: not null, WasSaid: false } once ? [once]
            : [.. group.DialogueData.Where(static line => !line.WasSaid)];
    }

    [AuthoredRecord]
    public sealed class DialogueData
    {
        public string InteractMessage = "";

        /// <summary>Completed by the line, which is then never said again.</summary>
        public FtueId? OptionalDialogueFtue;
        public AudioEvent? audioEvent;

        internal bool WasSaid => OptionalDialogueFtue is { IsCompleted: true };
    }

    [AuthoredRecord]
    public sealed class WordStarDialogueGroup
    {
        public int MinimumStarsRequired;
        public DialogueData? OptionalOneShotMessage;
        public DialogueData[] DialogueData = [];
    }
}
