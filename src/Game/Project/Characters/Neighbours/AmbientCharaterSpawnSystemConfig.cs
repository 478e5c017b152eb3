namespace Vorn.Project;

/// <summary>What somebody who only lives here is made of.</summary>
public sealed class AmbientCharacterSpawnConfig : Asset
{
    /// <summary>None for the usual one.</summary>
    [Authored] public AmbientNpcController? NpcControllerTemplate;
    [Authored] public NpcGraphics? NpcGraphicTemplate;

    /// <summary>What the figure is dressed in; none for who needs no clothes.</summary>
    [Authored] public Townsperson? Clothes;
    [Authored] public AmbientNpcControllerConfig? NpcControllerConfig;
}

public sealed class AmbientCharaterSpawnSystemConfig : Asset
{
    [Authored] public AmbientCharacterSpawnConfig[] AmbientCharacterSpawnConfigs = [];
    [Authored] public AmbientNpcController DefaultAmbientNPCController = null!;
    [Authored] public AmbientPawnController AmbientCharacterControllerTemplate = null!;
}
