namespace Vorn.Project;

public enum RaceResult { NoRecord, FirstPlace, SecondPlace, ThirdPlace }

/// <summary>What a race is worth.</summary>
public sealed class RaceConfig : Asset
{
    [Authored] public ItemConfigValue FirstPlaceReward;
    [Authored] public ItemConfigValue SecondPlaceReward;
    [Authored] public ItemConfigValue ThirdPlaceReward;
    [Authored] public ItemConfigValue CompletionReward;

    public ItemConfigValue RewardFor(RaceResult result) => result switch
    {
        RaceResult.FirstPlace => FirstPlaceReward,
        RaceResult.SecondPlace => SecondPlaceReward,
        RaceResult.ThirdPlace => ThirdPlaceReward,
        _ => CompletionReward,
    };
}
