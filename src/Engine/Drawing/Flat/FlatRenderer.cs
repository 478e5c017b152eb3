namespace Vorn.Engine;

/// <summary>Draws flat pieces: sprites, particles, trails, lines, lettering.</summary>
public abstract class FlatRenderer : Renderer
{
    /// <summary>Among pieces equally far away the higher one lies above.</summary>
    [Authored] public int Order { get; set; }

    internal abstract void Write(FlatBatch batch, in View view);
}
