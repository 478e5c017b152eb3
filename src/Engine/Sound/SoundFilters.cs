namespace Vorn.Engine;

/// <summary>Muffles the source on the same entity, or everything placed when it stands with the listener.</summary>
public sealed class LowPassFilter : Component
{
    /// <summary>Hertz.</summary>
    [Authored] public float CutoffFrequency { get; set; } = 5000;
}

/// <summary>Lets the source on the same entity sound like several.</summary>
public sealed class ChorusFilter : Component
{
    [Authored] public float WetMix1 { get; set; } = 0.5f;
    [Authored] public float WetMix2 { get; set; } = 0.5f;
    [Authored] public float WetMix3 { get; set; } = 0.5f;
}
