namespace Vorn.Project;

/// <summary>The layers of this game, and which of them pass through each other.</summary>
public static class GameLayers
{
    public const int Pawn = 3;
    public const int Carried = 4;
    public const int IgnoredByVCamCollider = 5;
    public const int TapInput = 6;
    public const int DeathCollider = 7;
    public const int Pickup = 8;
    public const int EnemyNPC = 23;
    public const int Attackable = 28;

    /// <summary>Once, before any content is read.</summary>
    public static void Define()
    {
        Layers.Name(Pawn, nameof(Pawn));
        Layers.Name(Carried, nameof(Carried));
        Layers.Name(IgnoredByVCamCollider, nameof(IgnoredByVCamCollider));
        Layers.Name(TapInput, nameof(TapInput));
        Layers.Name(DeathCollider, nameof(DeathCollider));
        Layers.Name(Pickup, nameof(Pickup));
        Layers.Name(EnemyNPC, nameof(EnemyNPC));
        Layers.Name(Attackable, nameof(Attackable));
        // What the pawn carries must not push it about.
        Physics.SetTouching(Pawn, Carried, false);
        for (var layer = 0; layer < 32; layer++)
            Physics.SetTouching(TapInput, layer, false);
    }
}
