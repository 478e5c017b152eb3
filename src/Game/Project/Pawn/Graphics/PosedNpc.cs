/*
 * Instantiates the template below its own transform whenever it is enabled and, given a clip,
 * holds the copy at one moment of it. Disabling destroys the copy, so the next enabling starts
 * with a fresh figure.
 */
namespace Vorn.Project;

/// <summary>The same for somebody who lives in the town.</summary>
public sealed class PosedNpc : Component
{
    [Authored] private Animator? _npcGraphicsTemplate;
    [Authored] private float _animationTime;
    [Authored] private AnimationClip? _clip;

    private Animator? _npcGraphics;

    protected override void OnEnabled()
    {
        if (_npcGraphicsTemplate == null)
            return;
        _npcGraphics = Instantiate(_npcGraphicsTemplate, Transform);
        if (_clip != null)
            _npcGraphics.Hold(_clip, _animationTime);
    }

    protected override void OnDisabled()
    {
        if (Alive(_npcGraphics))
            Destroy(_npcGraphics.Entity);
        _npcGraphics = null;
    }
}
