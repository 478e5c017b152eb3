namespace Vorn.Project;

/// <summary>The wall that the child has touched, and what analytics hear of the practice on it.</summary>
public sealed class WallInteractionData
{
    public required GraffitiObject Target { get; init; }
    public required PnsSource Source { get; init; }
}

/// <summary>A word to practise; without a picture it stands on plain pieces.</summary>
public sealed class PnsWordPickerWordContext
{
    public required WordActivityContext Word { get; init; }
    public Sprite? BackgroundSprite { get; init; }
}
