namespace Vorn.Project;

/// <summary>Squirts suds at who is near enough, and then needs time to draw new water.</summary>
public sealed class Zapper(StreetCleanerGraphics graphics, StreetCleanerControllerConfig config, StreetCleanerController streetCleaner)
{
    private TimeSpan _timeSpan;

    /// <summary>Not ready before its first rest.</summary>
    private DateTime _resetTime = DateTime.MaxValue;

    public bool IsReady => GameLoop.Current.UtcNow - _resetTime > _timeSpan;
    public float Range => config.ZapRange;

    public void ResetCooldownTimer()
    {
        _timeSpan = TimeSpan.FromSeconds(config.ZapCooldown + Random.Shared.NextSingle() * config.ZapDurationCooldownJitter);
        _resetTime = GameLoop.Current.UtcNow;
    }

    public void AttemptZap(IStreetCleanerTarget target)
    {
        if (!IsReady || Vector3.Distance(target.ZapTransform.Position, streetCleaner.TracePosition) >= Range)
            return;
        ResetCooldownTimer();
        graphics.PlayZapEffect(target);
        target.Zap(streetCleaner);
    }
}
