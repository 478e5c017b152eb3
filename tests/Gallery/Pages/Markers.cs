namespace Vorn.Gallery.Pages;

/// <summary>What hangs over things that can be used: from afar, near by, and while it can't be used.</summary>
internal sealed class Markers : Page
{
    public override void Open()
    {
        TownScenery.Place(Content.Current.Get<Town>("Corner"), new Entity("corner").Transform);
        Look(new(0, 1.2f, 2), distance: 6, height: 1);
        var place = new Entity("markers").Transform;
        WorldArMarker.Make("spray-can", new(-2, 2, 2), place).ShowMarker(null!);
        var near = WorldArMarker.Make("door", new(0, 2, 2), place);
        near.ShowMarker(null!);
        near.SetHighlight(true);
        var closed = WorldArMarker.Make("shop", new(2, 2, 2), place);
        closed.ShowMarker(null!);
        closed.Interactable = false;
    }
}
