namespace Vorn.Project;

/// <summary>What the flow does to a speed; the pawn's motor applies it to itself.</summary>
public sealed partial class WindTurbine
{
    public static void ApplyDownwardSlowdown(float height, float topLowerThreshold, WindTurbineConfig config, ref Vector3 velocity)
    {
        if (height < topLowerThreshold && velocity.Y < config.DownwardSlowdownThreshold)
            velocity.Y *= config.DownwardSlowdownMultiplier * (Time.Delta / Time.StepLength);
    }

    public static void ApplyAcceleration(float height, float topLowerThreshold, float topHigherThreshold, float bottom, WindTurbineConfig config, ref Vector3 velocity)
    {
        var cap = config.VelocityCap.Evaluate((height - bottom) / (topHigherThreshold - bottom));
        if (velocity.Y >= cap)
            return;
        var acceleration = height > topLowerThreshold
            ? config.TopAccelerationCurve.Evaluate((height - topLowerThreshold) / (topHigherThreshold - topLowerThreshold))
            : config.BottomAccelerationCurve.Evaluate((height - bottom) / (topLowerThreshold - bottom));
        velocity.Y = MathF.Min(velocity.Y + acceleration * Time.Delta, cap);
    }

    public static void ApplyTurbinesNonVerticalDrag(WindTurbineConfig config, ref Vector3 velocity)
    {
        var left = 1 - Time.Delta * config.LinearDrag;
        velocity = new(velocity.X * left, velocity.Y, velocity.Z * left);
    }
}
