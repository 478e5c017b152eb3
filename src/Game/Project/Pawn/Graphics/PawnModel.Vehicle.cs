/*
 * Puts the loaded vehicle on the character in one of three ways.
 * SetupVehicleModelForCurrentContext picks menu, on foot or in game, and is called when a vehicle
 * arrives and when parkour mode is set. A vehicle is either a template, made into an object of its
 * own, or a mesh worn by an existing renderer. The menu and in-game paths go through
 * TryGetVehicleModel, which also removes an instance left from another vehicle, so a remaining
 * _vehicleInstance belongs to the current one.
 */
namespace Vorn.Project.Pawn;

public sealed partial class PawnModel
{
    public void SetupVehicleModelForCurrentContext()
    {
        // The menu wins even when parkour mode is set.
        if (_inMenu)
            SetupVehicleForMenu();
        else if (_inParkourMode)
            SetupParkour();
        else
            SetupVehicleForIngame();
    }

    private void SetupParkour()
    {
        // No vehicle model is needed here, so this path also works before one has loaded.
        if (_vehicleMeshRenderer != null)
            _vehicleMeshRenderer.Mesh = null;
        DestroyVehicleTemplateInstance();
        _shoesMeshRenderer?.Entity.SetActive(true);
        _animator.Controller = _characterConfig.ParkourAnimatorController;
        _vehicleAudio?.SetConfig(null);
    }

    private void SetupVehicleForIngame()
    {
        if (!TryGetVehicleModel(out var model))
            return;
        if (model.HasTemplate)
        {
            if (_vehicleInstance == null)
            {
                // The new instance is named Vehicle, so the legacy root gives up that name; the
                // mesh path hands it back.
                RenameLegacyRoot("Vehicle_Legacy", active: false);
                MakeVehicleTemplateInstance(model, _vehicleParent);
                Start(RebindNextFrame());
            }
        }
        else if (_vehicleMeshRenderer != null && IsMeshCompatible(model.Model, _vehicleMeshRenderer))
        {
            RenameLegacyRoot("Vehicle", active: true);
            Wear(_vehicleMeshRenderer, model.Model, model.Materials);
        }
        _shoesMeshRenderer?.Entity.SetActive(model.ShoesVisible);
        _animator.Controller = model.GetVehicleInGameAnimation(GetTemplateName());
        _vehicleAudio?.SetConfig(model.Audio);
    }

    private void SetupVehicleForMenu()
    {
        _shoesMeshRenderer?.Entity.SetActive(true);
        _vehicleMeshRenderer?.Entity.SetActive(false);
        if (!TryGetVehicleModel(out var model))
            return;
        var id = _vehicle.Gear!.ItemId;
        // A menu model is kept for as long as the vehicle stays the same; another item id forces a
        // new one.
        if (_menuVehicleModelInstance != null && _menuVehicleModelInstanceId != id)
        {
            Destroy(_menuVehicleModelInstance.Entity);
            _menuVehicleModelInstance = null;
        }
        if (_menuVehicleModelInstance == null && model.MenuVehicleModelTemplate is { } template)
        {
            (_menuVehicleModelInstance, _menuVehicleModelInstanceId) = (Instantiate(template, Transform), id);
            _menuVehicleModelInstance.Transform.LocalPosition = Vector3.Zero;
            // A template vehicle hangs below the menu model; a plain mesh is shown by the menu
            // model itself.
            if (model.HasTemplate && _vehicleInstance == null)
                MakeVehicleTemplateInstance(model, _menuVehicleModelInstance.MeshFilter);
            else if (!model.HasTemplate)
                _menuVehicleModelInstance.Show(model.Model, model.Materials);
            _menuVehicleModelInstance.SetRenderersLayer(Entity.Layer);
        }
        _animator.Controller = _characterConfig.MenuAnimatorController;
    }

    private bool TryGetVehicleModel([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out VehicleModelConfig? model)
    {
        model = _vehicle.IsLoaded ? _vehicle.Model : null;
        if (model == null)
        {
            Log.Error("Vehicle Model is not loaded");
            return false;
        }
        if (_vehicleInstance != null && _vehicleInstanceId != _vehicle.Gear!.ItemId)
            DestroyVehicleTemplateInstance();
        return true;
    }

    private void MakeVehicleTemplateInstance(VehicleModelConfig model, Transform parent)
    {
        (_vehicleInstance, _vehicleInstanceId) = (Instantiate(model.VehicleTemplate!, parent), _vehicle.Gear!.ItemId);
        _vehicleInstance.Entity.Name = "Vehicle";
        // Only in game is it given the squash transform to follow; the menu passes null.
        _vehicleInstance.FollowScaleOf(_inMenu ? null : _squashAndStretchTransform);
        _vehicleInstance.SetRenderersLayer(Entity.Layer);
    }

    private void DestroyVehicleTemplateInstance()
    {
        if (_vehicleInstance == null)
            return;
        _vehicleInstance.Entity.SetActive(false);
        Destroy(_vehicleInstance.Entity);
        // Emptying the field lets the next setup build a new instance, for example when parkour
        // mode ends.
        _vehicleInstance = null;
    }

    private void RenameLegacyRoot(string name, bool active)
    {
        if (_legacyVehicleRoot == null)
            return;
        _legacyVehicleRoot.Name = name;
        _legacyVehicleRoot.SetActive(active);
    }

    // The animator finds the new vehicle's parts once they stand below it.
    private System.Collections.IEnumerator RebindNextFrame()
    {
        yield return null;
        _animator.Rebind();
    }

    /// <summary>
    /// The override wins if it is set; otherwise this object's own name chooses the in-game
    /// animation.
    /// </summary>
    private string GetTemplateName() =>
        string.IsNullOrEmpty(_characterConfig.VehicleAnimationTemplateNameOverride) ? Name : _characterConfig.VehicleAnimationTemplateNameOverride;
}
