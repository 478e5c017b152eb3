/*
 * Builds a maze from text, scans it into a navigation grid and sends five figures through it. At
 * turns a column and a row of the text into a place on the floor, for walls, starts and the first
 * goal alike. Afterwards Guide, on the camera's entity, gives all followers a new goal on a click
 * and draws the way still before them.
 */
namespace Vorn.Gallery.Pages;

/// <summary>Figures find their way through a maze to where you click.</summary>
internal sealed class Paths : Page
{
    /// <summary>
    /// A # is a wall and a space is free. The first line lies at the largest z.
    /// </summary>
    private static readonly string[] Maze =
    [
        "##################",
        "#     #      #   #",
        "# ### # #### # # #",
        "# #   #    # # # #",
        "# # ###### #   # #",
        "# #        ##### #",
        "# ####  ##       #",
        "#       ##  ######",
        "##################",
    ];

    public override string Hint => "A click sends everybody there.";

    public override float Ripens => 3;

    public override void Open()
    {
        Things.Box(new(0, -0.1f, 0), new(20, 0.2f, 11), 0xdccfb8);
        for (var row = 0; row < Maze.Length; row++)
            for (var column = 0; column < Maze[row].Length; column++)
                if (Maze[row][column] == '#')
                    Things.Box(At(column, row) + new Vector3(0, 0.4f, 0), new(1, 0.8f, 1), (row + column) % 2 == 0 ? 0xfffaf0 : 0xf3e4c8);
        // As large as the floor, so the whole maze is covered. Scan comes after the walls, which
        // have to stand already to be found.
        var grid = new Entity("grid").Add<NavigationGrid>();
        (grid.Size, grid.CellSize, grid.WalkerRadius) = (new(20, 4, 11), 0.25f, 0.25f);
        grid.Scan();
        // The column comes from one place and the row from another: figure 3 starts in column 4,
        // row 3, and the even ones in row 1.
        for (var i = 0; i < 5; i++)
            Walker(At(1 + i, 1) with { Z = At(0, 1 + i % 2 * 2).Z }, i);
        var camera = Look(default, distance: 12, height: 9, heading: 0);
        camera.Entity.Add<Guide>();
    }

    /// <summary>
    /// Centres the 18 by 9 cells on the origin: column 0 is at x -8.5 and column 17 at 8.5, row 0
    /// at z 4 and row 8 at -4.
    /// </summary>
    private static Vector3 At(int column, int row) => new(column - 8.5f, 0, 4 - row);

    private static void Walker(Vector3 at, int person)
    {
        var figure = Puppet.Stand(at, person, "walk");
        // Different speeds and stopping distances, from 0.4 to 1.8, keep the figures from crowding
        // onto one spot.
        var follower = figure.Entity.Add<PathFollower>();
        (follower.MaxSpeed, follower.EndDistance) = (1.6f + person * 0.15f, 0.4f + person * 0.35f);
        follower.Destination = At(16, 1);
    }

    private sealed class Guide : Component
    {
        protected override void OnFrame()
        {
            if (Input.WasPressed(MouseButton.Left))
            {
                var (from, way) = Camera.Main!.ScreenToRay(Input.MousePosition);
                // A click that hits nothing leaves the goals as they are.
                if (Physics.Ray(from, way, out var hit))
                    foreach (var follower in FindAll<PathFollower>())
                        follower.Destination = hit.Point;
            }
            foreach (var follower in FindAll<PathFollower>())
            {
                // The line starts at the figure and goes from point to point, a little above the
                // floor so that it isn't hidden in it.
                var last = follower.Transform.Position;
                foreach (var point in follower.RemainingPoints)
                {
                    DrawOnce.Line(last + new Vector3(0, 0.1f, 0), point + new Vector3(0, 0.1f, 0), Color.Hex(0xe8483f));
                    last = point;
                }
            }
        }
    }
}
