namespace Vorn.Project;

/// <summary>Puts the places of a town on the child's map.</summary>
internal static class TownMap
{
    public static void Mark(TownPlace place, Transform parent)
    {
        // Doors and the quiz are worth the way from anywhere; the rest shows when it is near.
        (string Icon, bool ShowsFromAfar)? look = place.Kind switch
        {
            "door" => ("icons/door", true),
            "quiz" => ("icons/quiz", true),
            "home" => ("icons/home", true),
            "gear" => ("icons/shop", false),
            "food" => ("icons/burger", false),
            "board" => ("icons/league", false),
            _ => null,
        };
        // A town can be shown without the game's content.
        if (look is not var (icon, showsFromAfar) || Scenes.Source is not Content)
            return;
        var entity = new Entity(place.Name + " on the map", parent);
        entity.SetActive(false);
        entity.Transform.Position = place.Spots[0].At;
        entity.Add<PointOfInterest>().SetUp(Content.Current.Get<Sprite>(icon), !showsFromAfar, showsFromAfar ? 2 : 1);
        entity.SetActive(true);
    }
}
