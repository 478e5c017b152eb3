namespace Vorn.Core;

/// <summary>Where a mixer parameter should go.</summary>
[AuthoredRecord]
public sealed class ParameterSetting : ICheckedRecord
{
    public string parameter = "";
    public float value;
    /// <summary>Moves evenly to the ear instead of evenly in decibels.</summary>
    public bool logScale;

    public ParameterSetting() { }

    public ParameterSetting(string parameter, float value, bool logScale) => (this.parameter, this.value, this.logScale) = (parameter, value, logScale);

    internal Routine? FadeRoutine { get; set; }

    public string? FindFault()
    {
        var faults = Content.Current.GetAll<AudioMixer>().Select(mixer => mixer.FindFault(parameter)).ToList();
        return faults.Contains(null) ? null : faults.FirstOrDefault();
    }
}

/// <summary>Something in the world near which the music steps back.</summary>
[AuthoredRecord]
public sealed class DuckingObject
{
    public float MusicDuckingDistance;
    /// <summary>Over the share of the distance, 0 to 1.</summary>
    public Curve MusicDuckingCurve = Curve.Linear((0, 1), (1, 0));
    public Transform? Transform;
}

/// <summary>Music of a told moment, by the key that the moment calls it with.</summary>
[AuthoredRecord]
public sealed class HorizontalRemixMapping
{
    public string key = "";
    public HorizontalRemixPlayer? player;
}
