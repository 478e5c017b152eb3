namespace Vorn.Project;

/// <summary>Comes to the pawn without having been touched.</summary>
public readonly record struct RegisterPickup(PickupBase Pickup) : IGameEvent;
