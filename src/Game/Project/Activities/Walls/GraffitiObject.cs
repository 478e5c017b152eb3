namespace Vorn.Project;

/// <summary>A wall that waits for a word.</summary>
public sealed class GraffitiObject : SceneObject<GraffitiObject>
{
    /// <summary>Looks at the wall while it is being painted.</summary>
    [Authored] private VirtualCamera? _cam;

    /// <summary>It has been painted on.</summary>
    [Authored] public Hook OnCompleted = new();

    public string ObjectId => Name;

    public void StartTaggingWalls() => SetTagging(true);

    public void ExitTaggingWall() => SetTagging(false);

    private void SetTagging(bool tagging)
    {
        if (_cam != null)
            _cam.Enabled = tagging;
    }
}
