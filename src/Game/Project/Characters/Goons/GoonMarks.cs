namespace Vorn.Project;

/// <summary>What floats over a goon's head goes with it when it falls.</summary>
public sealed class GoonMarks : Component
{
    private const float AboveDoll = 0.2f;

    private GoonRagdollHandler _ragdollHandler = null!;
    private Vector3 _place;

    protected override void OnCreated() => (_ragdollHandler, _place) = (GetInParents<GoonRagdollHandler>()!, Transform.LocalPosition);

    protected override void OnLateFrame()
    {
        if (_ragdollHandler.Enabled)
            Transform.Position = _ragdollHandler.Torso.Transform.Position with { Y = _ragdollHandler.MaxY + AboveDoll };
        else if (Transform.LocalPosition != _place)
            Transform.LocalPosition = _place;
    }
}
