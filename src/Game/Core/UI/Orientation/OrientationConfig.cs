namespace Vorn.Core;

public enum ScreenOrientation { Portrait = 1, PortraitUpsideDown, LandscapeLeft, LandscapeRight, AutoRotation }

/// <summary>The orientation to force, and those the device may turn to by itself.</summary>
public sealed class OrientationConfig
{
    public bool AutorotateToLandscapeLeft;
    public bool AutorotateToLandscapeRight;
    public bool AutorotateToPortrait;
    public bool AutorotateToPortraitUpsideDown;
    public ScreenOrientation Orientation;

    public static OrientationConfig GetPortraitConfig() => new() { AutorotateToPortrait = true, Orientation = ScreenOrientation.Portrait };

    public static OrientationConfig GetLandscapeConfig() =>
        new() { AutorotateToLandscapeLeft = true, AutorotateToLandscapeRight = true, Orientation = ScreenOrientation.LandscapeLeft };
}

/// <summary>The device's control over how its picture stands.</summary>
public interface IScreenRotation
{
    /// <summary>Left to the player: nothing is forced and nobody waits.</summary>
    bool IsFree { get; }
    ScreenOrientation Orientation { get; set; }
    void Apply(OrientationConfig config);
}

/// <summary>A window has the shape the player gives it.</summary>
public sealed class DesktopRotation : IScreenRotation
{
    public bool IsFree => true;
    public ScreenOrientation Orientation { get; set; } = ScreenOrientation.AutoRotation;
    public void Apply(OrientationConfig config) => Orientation = config.Orientation;
}
