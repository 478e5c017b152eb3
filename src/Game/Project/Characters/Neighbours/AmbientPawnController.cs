/*
 * Shows a playable character as a neighbour, in the gear the profile gives for it. Construct hooks
 * up the load callback; a spawn then asks for the model, and scale, parkour mode and idle trigger
 * follow only when OnFullyLoaded hears that the graphics are there. Despawning and removal both
 * clean the graphics up.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Somebody the child could be as well, in what the child owns for it.</summary>
public sealed class AmbientPawnController : AmbientCharacterControllerBase
{
    [Authored] private float _modelScale = 1;

    private ProfileController _profile = null!;
    private PawnGraphicsController _graphicsController = null!;
    private CharacterConfig _config = null!;

    public override string PrettyName => _config.PrettyName;
    public override string AmbientCharacterId => _config.ItemId;

    public void Construct(CharacterConfig character, PawnGraphicsController graphics, ProfileController profile)
    {
        (_config, _graphicsController, _profile) = (character, graphics, profile);
        Name = "AmbientCharacter_" + character.ItemId;
        graphics.OnPawnGraphicsFullyLoaded += OnFullyLoaded;
    }

    /// <summary>For what designers wire to it.</summary>
    public void SetGenericTrigger(string trigger)
    {
        // Before the graphics are ready a trigger is dropped, not kept for later.
        if (_graphicsController.IsReady)
            _graphicsController.PawnGraphics!.SetGenericTrigger(trigger);
    }

    protected override void OnSpawned(AmbientCharacterSpawnPoint point) =>
        _graphicsController.RefreshModel(_config, _profile.Character.GetGearSetForCharacter(_config));

    protected override void OnDespawned() => _graphicsController.Cleanup();

    /// <summary>
    /// The null check covers a removal before Construct has run.
    /// </summary>
    protected override void OnRemoved() => _graphicsController?.Cleanup();

    private void OnFullyLoaded(PawnGraphics graphics, GearSetConfigs gear)
    {
        // A load that ends while it is not spawned is ignored, since the steps below need a spawn
        // point.
        if (!IsSpawned)
            return;
        graphics.Transform.LocalScale = new(_modelScale);
        graphics.PawnModel.SetParkourMode(true);
        if (CurrentSpawnPoint!.Config!.IdleTrigger is { Length: > 0 } trigger)
            graphics.SetGenericTrigger(trigger);
    }
}
