namespace Vorn.Project;

/// <summary>A round that a designer has laid: the object itself, then each of its children.</summary>
public sealed class PatrolPath : Component
{
    /// <summary>Where its children stand now.</summary>
    public List<Vector3> GetPathClone() => [.. Transform.Children.Select(static child => child.Position)];

    public void AddPathToList(List<Transform> path)
    {
        path.Add(Transform);
        path.AddRange(Transform.Children);
    }
}
