namespace Vorn.Project;

/// <summary>What floats over a goon. Stars circle round its head as long as it lies, and on until it stands without swaying.</summary>
public sealed class GoonMarks : Component
{
    private const float AboveHead = 0.62f;

    /// <summary>Switches itself off after a while.</summary>
    [Authored] private Entity _stars = null!;

    private GoonRagdollHandler _ragdollHandler = null!;
    private Vector3 _place;
    private bool _wasDown;

    protected override void OnCreated() => (_ragdollHandler, _place) = (GetInParents<GoonRagdollHandler>()!, Transform.LocalPosition);

    protected override void OnLateFrame()
    {
        var isDown = _ragdollHandler.Enabled;
        // Switched on anew they last their whole time from here.
        if (_wasDown && !isDown)
            _stars.SetActive(false);
        if (_wasDown || isDown)
            _stars.SetActive(true);
        _wasDown = isDown;
        if (_stars.Active)
            Transform.Position = _ragdollHandler.Head.Position + new Vector3(0, AboveHead, 0);
        else if (Transform.LocalPosition != _place)
            Transform.LocalPosition = _place;
    }

    // Put away in the middle of a fall it comes back without them.
    protected override void OnDisabled()
    {
        _wasDown = false;
        _stars.SetActive(false);
    }
}
