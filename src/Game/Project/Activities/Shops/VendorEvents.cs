/*
 * Tell listeners which food or gear shop the child wants to open.
 */
namespace Vorn.Project;

public readonly record struct OpenFoodVendorEvent(FoodVendor Vendor) : IGameEvent;

public readonly record struct OpenGearVendorEvent(GearVendor Vendor) : IGameEvent;
