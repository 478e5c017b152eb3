using System.Globalization;

namespace Vorn.Project;

public enum QuestDifficulty { Free, Easy, Hard }

/// <summary>One task of the catalogue; {0} in its texts is the target.</summary>
[AuthoredRecord]
public sealed class Quest
{
    public QuestType QuestType;
    public QuestDifficulty Difficulty;
    public string Title = "";
    public string Description = "";

    /// <summary>Without a range the target is 1.</summary>
    public bool ShouldRollARange;
    public int Min;
    public int Max;

    public string DescriptionFor(int target) => string.Format(CultureInfo.InvariantCulture, Description, target);
}

/// <summary>One of today's quests, for the screens.</summary>
public readonly record struct QuestState(QuestType QuestType, bool Completed, int CurrentProgress, int TotalProgressRequired, string Title, string Description)
{
    public override string ToString() => $"QuestType: {QuestType}, Title: {Title}, Completed: {Completed}.\nDescription: {Description}";
}
