/*
 * Keeps plain counters that callers raise directly; only frame times are sorted here, by
 * AddFrameTimeToBucket. Nothing sets the counts back, so a new stay needs a new instance.
 */
namespace Vorn.Project;

/// <summary>What happened since the child came to an area, or came back to the game.</summary>
public sealed class AreaSummaryTracker
{
    private const float BadFrameMilliseconds = 34;
    private const float HorribleFrameMilliseconds = 45;

    public int NumSpraycansPickedUp;
    public int NumCoinsPickedUp;
    public int NumShopsVisited;
    public int NumGrinds;
    public int NumJumps;
    public int NumStreetCleanerFails;
    public int NumStreetCleanerDetected;
    public int NumStreetCleanerZapped;
    public int NumFoodPowerUpsConsumed;
    public int NumGoonsAttacked;
    public int NumAttacksFromGoons;
    public int FpsBucketGood;
    public int FpsBucketBad;
    public int FpsBucketHorrible;
    public int FpsBucketCount;
    public int NumPaddingWallsDone;

    public void AddFrameTimeToBucket(float frameSeconds)
    {
        FpsBucketCount++;
        // Seconds become milliseconds, and a time right on a limit belongs to the slower bucket:
        // 0.016 gives 16 and is good, 0.04 gives 40 and is bad, 0.05 gives 50 and is horrible.
        switch (frameSeconds * 1000)
        {
            case < BadFrameMilliseconds:
                FpsBucketGood++;
                break;
            case < HorribleFrameMilliseconds:
                FpsBucketBad++;
                break;
            default:
                FpsBucketHorrible++;
                break;
        }
    }
}
