/*
 * Looks up the config of each piece in a gear set through GearConfig and gathers the results in
 * one object, where a piece that is not found stays null.
 */
using Vorn.Project.Storage;

namespace Vorn.Project.Pawn;

/// <summary>The pieces a model is asked to wear; any of them may be missing.</summary>
public sealed class GearSetConfigs
{
    public HatConfig? Hat;
    public OutfitConfig? Outfit;
    public BackpackConfig? Backpack;
    public ShoeConfig? Shoes;
    public VehicleConfig? Vehicle;
    public VehicleConfig? FallbackVehicle;

    /// <summary>
    /// Without any vehicles the one named in the set is not even looked up: Vehicle and
    /// FallbackVehicle are then the same config.
    /// </summary>
    public static GearSetConfigs BuildsGearSetConfigs(GearSet gearSet, GearConfig gear, bool hasAnyVehicles) => new()
    {
        Hat = gear.GetHatConfigOrNull(gearSet.Hat),
        Outfit = gear.GetOutfitConfigOrNull(gearSet.Outfit),
        Backpack = gear.GetBackpackConfigOrNull(gearSet.Backpack),
        Shoes = gear.GetShoeConfigOrNull(gearSet.Shoes),
        Vehicle = hasAnyVehicles ? gear.GetVehicleConfigOrNull(gearSet.Vehicle) : gear.FallbackVehicle,
        FallbackVehicle = gear.FallbackVehicle,
    };
}
