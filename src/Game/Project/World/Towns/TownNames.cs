namespace Vorn.Project;

internal static class TownNames
{
    /// <summary>What a row of a town's table names and nothing describes. The town would stand without it, or not open at all.</summary>
    public static string? FindFault(TownPlace place) => place.Kind switch
    {
        "gear" => Missing<GearVendorConfig>(TownShops.NameOf(place)),
        "food" => Missing<FoodVendorConfig>(TownShops.NameOf(place)),
        "npc" => Missing<AmbientCharacterSpawnPointConfig>(TownPeople.NameOf(place)),
        "door" => Missing<AreaConfig>(place.Name[5..].Replace(" ", "")),
        "trip" when !Enum.TryParse<ActivityType>(place.Size, out _) => $"there is no activity {place.Size}.",
        _ => null,
    };

    private static string? Missing<T>(string name) where T : Asset => Content.Current.GetOrNull<T>(name) == null ? $"there is no {typeof(T).Name} called {name}." : null;
}
