namespace Vorn.Project;

/// <summary>What is behind the counters: the screens of the shops and the state that the child is in meanwhile.</summary>
internal static class ShopsPart
{
    public static void Build(GameScene scene, NotificationController notifications)
    {
        var food = new FoodVendorViewController(scene.Screens, scene.Profile);
        var gear = new GearVendorViewController(scene.Screens, scene.Profile, scene.Config, notifications);
        scene.Input.HookUp(food, gear);
        var shop = new VendorGameState(scene, food, gear);
        scene.States.RegisterStateWithEnterEvent<VendorGameState, OpenFoodVendorEvent>(shop);
        scene.States.RegisterStateWithEnterEvent<VendorGameState, OpenGearVendorEvent>(shop);
    }
}
