namespace Vorn.Engine;

/// <summary>A mood that a designer has written down.</summary>
public sealed class Sky : Asset
{
    [Authored] public Mood Mood { get; private set; } = Mood.Day;
}
