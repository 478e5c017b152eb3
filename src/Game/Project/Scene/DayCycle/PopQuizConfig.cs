namespace Vorn.Project;

/// <summary>The quiz that ends a day of words.</summary>
public sealed class PopQuizConfig : Asset
{
    [Authored] public DayCycleRewardConfig DayCycleRewardConfig = new();

    /// <summary>For each right answer.</summary>
    [Authored] public CurrencyValueConfig CorrectAnswerReward = new();
}
