/*
 * Subscribes once, on creation, to the pawn's pickup event, and each pickup plays the particle
 * systems found from the authored one.
 */
namespace Vorn.Project;

/// <summary>A twinkle for everything that is picked up.</summary>
public sealed class PawnVfxController : Component
{
    [Authored] private PawnController _pawn = null!;
    [Authored] private ParticleSystem _pickupVfx = null!;

    protected override void OnCreated() => _pawn.OnObjectPickedUp += () =>
    {
        foreach (var particles in _pickupVfx.GetAllInChildren<ParticleSystem>())
            particles.Play();
    };
}
