namespace Vorn.Gallery.Pages;

/// <summary>Figures that walk by a tree of their own: near their place, along a line, on a stored round.</summary>
internal sealed class Toys : Page
{
    public override string Hint => "Played as the game is. Who jumps on a toy's head can carry it.";

    public override float Ripens => 3;

    public override void Open()
    {
        Floor(24, 20);
        var grid = new Entity("grid").Add<NavigationGrid>();
        (grid.Size, grid.CellSize, grid.WalkerRadius) = (new(24, 4, 20), 0.5f, 0.4f);
        grid.Scan();
        Instantiate(Content.Current.Template("Toys"));
        RealPlayer.Add(new(0, 0.1f, -3));
    }
}
