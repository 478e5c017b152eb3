namespace Vorn.Project;

/// <summary>Somebody the child could be, or somebody who only lives here.</summary>
public enum AmbientCharacterType { Playable, NonPlayable }

/// <summary>Who stands at a place, and from how many word stars on.</summary>
public sealed class AmbientCharacterSpawnPointConfig : Asset, ICheckedRecord
{
    [Authored] public AmbientCharacterType Type;

    /// <summary>A character of the game, or the name of an <see cref="AmbientCharacterSpawnConfig"/>.</summary>
    [Authored] public string CharacterId = "";

    /// <summary>Played on arrival; empty for none.</summary>
    [Authored] public string IdleTrigger = "";
    [Authored] public AmbientCharacterDialogueConfig? AmbientCharacterDialogueConfig;
    [Authored] public WordStarRequirementData WordstarRequirementData = new();

    public string? FindFault() => Type == AmbientCharacterType.Playable
        ? Content.Current.FindFault<CharacterConfig>(CharacterId) : Content.Current.FindFault<AmbientCharacterSpawnConfig>(CharacterId);

    [AuthoredRecord]
    public sealed class WordStarRequirementData
    {
        /// <summary>One of them is enough.</summary>
        public List<WordStarRequirement> WordstarRequirements = [];

        public bool IsMetBy(int stars) => WordstarRequirements.Count == 0 || WordstarRequirements.Exists(requirement => requirement.IsMetBy(stars));

        /// <summary>The highest minimum among those that are met.</summary>
        public int? BestMinimum(int stars) =>
            WordstarRequirements.Where(requirement => requirement.IsMetBy(stars)).Max(static requirement => (int?)requirement.MinimumWordstars);
    }

    [AuthoredRecord]
    public sealed class WordStarRequirement
    {
        public int MinimumWordstars = -1;
        public int MaximumWordstars = -1;

        public bool IsMetBy(int stars) => (MinimumWordstars < 0 && MaximumWordstars < 0) || (MinimumWordstars <= stars && stars <= MaximumWordstars);
    }
}
