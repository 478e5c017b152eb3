namespace Vorn.Project;

/// <summary>How somebody in the street walks, stands and looks.</summary>
public sealed class AmbientNpcControllerConfig : Asset
{
    [Authored] public string PrettyName = "";
    [Authored] public AmbientCharacterSpeedConfig SpeedConfig = new();
    [Authored] public AmbientCharacterAnimationConfig AnimationConfig = new();
    [Authored] public AmbientCharacterLookAroundConfig LookAroundConfig = new();

    /// <summary>Seconds for which a child that stands still is watched at most.</summary>
    [Authored] public float AttentionSpan = 6;
    [Authored] public float WaypointDistanceThreshold = 1;
    [Authored] public bool WaypointDistanceThresholdIgnoreY = true;
    [Authored] public LayerMask GroundLayerMask = LayerMask.All;

    // So that the marker hangs over its head, large or small.
    [Authored] public float ARMarkerScale = 1;
    [Authored] public Vector3 ARMarkerOffset;
}

[AuthoredRecord]
public sealed class AmbientCharacterSpeedConfig
{
    /// <summary>Metres a second.</summary>
    public float Speed;

    /// <summary>Degrees a second.</summary>
    public float RotationSpeed = 240;
}

/// <summary>Numbers and names of the figure's own animations.</summary>
[AuthoredRecord]
public sealed class AmbientCharacterAnimationConfig
{
    public int[] PathIdles = [0, 1];
    public int[] NoPathIdles = [0, 1];
    public int[] LookAtIdles = [0, 1];
    public AudioEvent?[] LookAtAudioEvents = [];
    public string[] LookAroundTriggers = [];
    public string TalkingParam = "Talking";
}

[AuthoredRecord]
public sealed class AmbientCharacterLookAroundConfig
{
    /// <summary>0 to 1, that it looks round once more.</summary>
    public float RepeatChance = 0.3f;
    public float LookAroundTime = 4;
}
