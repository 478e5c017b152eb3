namespace Vorn.Project;

/// <summary>A marker's sign turns to whoever looks: seen along the wall before which it hangs, half of it would stick in there.</summary>
public sealed class ComesOutOfWall : Component
{
    /// <summary>Metres: half the width of the sign.</summary>
    [Authored] private float _reach = 1;

    protected override void OnLateFrame()
    {
        var marker = Transform.Parent!;
        Transform.LocalPosition = new(_reach * Vector3.Dot(marker.Right, -marker.Parent!.Forward), 0, 0);
    }
}
