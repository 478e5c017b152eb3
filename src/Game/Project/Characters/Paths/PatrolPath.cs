namespace Vorn.Project;

/// <summary>A round that a designer has laid: the object itself, then each of its children.</summary>
public sealed class PatrolPath : Component
{
    public void AddPathToList(List<Transform> path)
    {
        path.Add(Transform);
        path.AddRange(Transform.Children);
    }
}
