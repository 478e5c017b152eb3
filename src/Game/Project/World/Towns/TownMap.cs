namespace Vorn.Project;

/// <summary>Puts the places of a town on the child's map.</summary>
internal static class TownMap
{
    public static void Mark(TownPlace place, Transform parent)
    {
        // Doors, gates and the way home mark themselves; the rest shows when it is near.
        var icon = place.Kind switch
        {
            "board" => "icons/league",
            _ => null,
        };
        // A town can be shown without the game's content.
        if (icon == null || Scenes.Source is not Content)
            return;
        var entity = new Entity(place.Name + " on the map", parent);
        entity.SetActive(false);
        entity.Transform.Position = place.Spots[0].At;
        entity.Add<PointOfInterest>().SetUp(Content.Current.Get<Sprite>(icon), fadesOutOnEdge: true, sortOrder: 1);
        entity.SetActive(true);
    }
}
