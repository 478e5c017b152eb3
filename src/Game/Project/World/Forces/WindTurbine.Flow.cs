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

    /// <summary>An arrow for the speed at each height, as long as the way of a third of a second, and the floor of the part in which one hangs.</summary>
    void IForecast.DrawForecast()
    {
        const int arrows = 6;
        if (!_collider.IsRunning)
            return;
        var (color, box) = (new Color(0.7f, 1, 1), _collider.Bounds);
        var bottom = box.Center with { Y = box.Min.Y };
        for (var i = 0; i < arrows; i++)
        {
            var from = bottom + new Vector3(0, box.Size.Y * i / arrows, 0);
            DebugDraw.DrawWay([from, from + new Vector3(0, _config.VelocityCap.Evaluate((float)i / arrows) / 3, 0)], 0.06f, color, tip: 0.35f);
        }
        DebugDraw.DrawCircle(box.Center with { Y = box.Max.Y - _config.TopOffset }, box.Size.X / 2, color);
        if (_config.ShowVolumeVisualsInEditor)
            DebugDraw.DrawBox(box.Center, box.Size / 2, Quaternion.Identity, color);
    }
}
