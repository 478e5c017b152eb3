namespace Vorn.Project.Pawn;

public sealed class DeathHandlerConfig : Asset
{
    [Authored] public Dictionary<PawnDeathType, PawnDeathTypeSettings> DeathTypeSettingsDictionary = [];

    public enum PawnDeathType
    {
        DeathDefault, DeathByLava, DeathByWater, DeathByPoison, DeathFallOver, DeathByTarPit, DeathByPoisonNoSplash, DeathBySpikes, DeathBySnow,
    }

    [AuthoredRecord]
    public sealed class PawnDeathTypeSettings
    {
        /// <summary>Of the figure's animator; empty for none.</summary>
        public string GraphicsAnimationTrigger = "";

        /// <summary>The pawn stays where it died.</summary>
        public bool KillVelocity = true;

        /// <summary>Who sinks beside a quay or under a pier would see nothing but its planks.</summary>
        public bool IsSeenFromAbove;
    }
}
