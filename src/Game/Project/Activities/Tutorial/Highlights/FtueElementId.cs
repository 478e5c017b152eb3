namespace Vorn.Project;

/// <summary>Names one thing that a lesson can point at: a button, a place in the world.</summary>
public sealed class FtueElementId : IdAsset<FtueElementId>;
