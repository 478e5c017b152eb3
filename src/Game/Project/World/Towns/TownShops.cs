namespace Vorn.Project;

/// <summary>Opens the counters that a town's list names: "gear High Hat" sells what the settings of HighHat say.</summary>
internal static class TownShops
{
    public static void Build(TownPlace place, Transform zone)
    {
        var shop = Instantiate(Content.Current.Template(place.Kind == "gear" ? "world/GearShop" : "world/FoodStall"), zone);
        shop.Name = NameOf(place);
        shop.Transform.Place(place.Spots[0].At, Angles.ToRotation(0, place.Spots[0].Yaw - 180, 0));
        shop.Get<GearVendor>()?.SetUp(new(shop.Name));
        shop.Get<FoodVendor>()?.SetUp(new(shop.Name));
        shop.SetActive(true);
    }

    public static string NameOf(TownPlace place) =>
        string.Concat(place.Name.Replace("&", "and", StringComparison.Ordinal).Split(' ')[1..].Select(word => char.ToUpperInvariant(word[0]) + word[1..]));
}
