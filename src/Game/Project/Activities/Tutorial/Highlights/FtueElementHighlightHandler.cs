/*
 * Starts or stops the particles and fades the glow between zero and its authored maximum alpha
 * over the authored duration; whichever part is left unassigned is skipped.
 */
namespace Vorn.Project;

/// <summary>A glow that comes and goes, and sparks.</summary>
public sealed class FtueElementHighlightHandler : Component
{
    [Authored] private ParticleSystem? _particles;
    [Authored] private Image? _glowSprite;
    [Authored] private float _glowFadeDuration = 0.4f;
    [Authored] private float _glowSpriteMaxAlpha = 1;

    public void SetHighlighted(bool highlighted)
    {
        if (highlighted)
            _particles?.Play();
        else
            _particles?.Stop();
        _glowSprite?.TweenAlpha(highlighted ? _glowSpriteMaxAlpha : 0, _glowFadeDuration);
    }
}
