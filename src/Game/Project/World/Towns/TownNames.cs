using System.Text.RegularExpressions;

namespace Vorn.Project;

internal static partial class TownNames
{
    /// <summary>What a row of a town's table names and nothing describes. The town would stand without it, or not open at all.</summary>
    /// <param name="places">All rows of the table.</param>
    public static string? FindFault(TownPlace place, IReadOnlyList<TownPlace> places) => FindMissingZone(place, places) ?? place.Kind switch
    {
        "gear" => Content.Current.FindFault<GearVendorConfig>(TownShops.NameOf(place)),
        "food" => Content.Current.FindFault<FoodVendorConfig>(TownShops.NameOf(place)),
        "npc" => Content.Current.FindFault<AmbientCharacterSpawnPointConfig>(TownPeople.NameOf(place)),
        "door" => Content.Current.FindFault<AreaConfig>(place.Name[5..].Replace(" ", "")) ?? FindMissingOwn<Sprite>(place, "walls"),
        "gate" => FindMissingOwn<Entity>(place, "world"),
        "look" => Content.Current.FindFault<Entity>("towns/" + place.Name[5..]),
        "trip" when !Enum.TryParse<ActivityType>(place.Size, out _) => $"there is no activity {place.Size}; there are {string.Join(", ", Enum.GetNames<ActivityType>())}.",
        _ => null,
    };

    /// <summary>"unlock Otto", "3 x 3, with Otto" and "4.8, by Otto" speak of the row "zone Otto".</summary>
    private static string? FindMissingZone(TownPlace place, IReadOnlyList<TownPlace> places)
    {
        var zones = places.Where(static row => row.Kind == "zone").Select(static row => row.Name[5..]).ToList();
        foreach (var part in place.Size.Split(", ").Prepend(place.Name))
            if (SpeaksOfZone().Match(part) is { Success: true } match && !zones.Contains(match.Groups[1].Value))
                return $"there is no zone {match.Groups[1]}; there are {string.Join(", ", zones)}.";
        return null;
    }

    /// <summary>"5 x 5, mural-whale": what only this one has.</summary>
    private static string? FindMissingOwn<T>(TownPlace place, string folder) where T : class =>
        place.Size.Split(", ") is [_, var own] ? Content.Current.FindFault<T>($"{folder}/{own}") : null;

    [GeneratedRegex("^(?:unlock|with|by) (?!lever$)(.+)$")] private static partial Regex SpeaksOfZone();
}
