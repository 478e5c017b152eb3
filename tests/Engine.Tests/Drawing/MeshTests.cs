/*
 * Checks the geometry that MeshBuilder produces and the data stored with its vertices. Each test
 * fills a builder with shapes and then looks at the built mesh, at the baked vertices, at packed
 * paints or at the cells the mesh is split into. Nothing here needs a running loop, and the tests
 * share no state but the table of shapes, which is built anew on each access.
 */
using System.Numerics;

namespace Vorn.Engine.Tests;

public sealed class MeshTests
{
    /// <summary>
    /// Each shape has to enclose the origin, because the test takes the direction from there to a
    /// triangle as outwards. A shape placed beside the origin would fail although it is wound
    /// correctly.
    /// </summary>
    public static TheoryData<string, Action<MeshBuilder>> Shapes => new()
    {
        { "box", mesh => mesh.Box(default, new(2, 3, 4), 0.2f) },
        { "soft box", mesh => mesh.Box(default, new(2, 3, 4), 0.4f, 3) },
        { "cut box", mesh => { mesh.LargestCell = 0.7f; mesh.Box(default, new(2, 3, 4)); } },
        { "cylinder", mesh => mesh.Cylinder(1, -1, 1, 0.1f, 12) },
        { "capsule", mesh => mesh.Capsule(0.5f, 0.6f, -1, 1, 12) },
        { "ball", mesh => mesh.Ball(default, 1, Color.Red) },
        { "cord", mesh => mesh.Cord([new(-2, 0.1f, 0), new(0, -0.1f, 0), new(2, 0.1f, 0)], 0.4f, 6) },
        { "slab", mesh => mesh.Extrude([new(-1, -1), new(1, -1), new(0, 1)], -0.2f, 0.2f, 0.05f) },
    };

    [Theory]
    [MemberData(nameof(Shapes))]
    public void EveryTriangleFacesOutwards(string name, Action<MeshBuilder> build)
    {
        var builder = new MeshBuilder();
        build(builder);
        var mesh = builder.Build(name);

        // Without this an empty mesh would pass, as the loop would have nothing to look at.
        Assert.True(mesh.TriangleCount > 4);
        for (var i = 0; i < mesh.Triangles.Length; i += 3)
        {
            var (a, b, c) = (At(i), At(i + 1), At(i + 2));
            // The corners run so that (c - a) x (b - a) points out: a = (0, 0, 1), b = (0, 1, 1),
            // c = (1, 0, 1) gives (0, 0, 1), away from the origin. Triangles without area give
            // zero and fail too.
            var facing = Vector3.Cross(c - a, b - a);
            Assert.True(Vector3.Dot(facing, (a + b + c) / 3) > 0, $"{name}: triangle {i / 3} is turned inwards");
        }

        Vector3 At(int corner) => mesh.Vertices[mesh.Triangles[corner]].Position;
    }

    [Fact]
    public void CornersOfARoomAreDarkerAndLampsLightOnlyWhatTheyReach()
    {
        // Light is kept per vertex, so the ground has to be cut finely enough to have vertices
        // close to the places that are asked for.
        var builder = new MeshBuilder { LargestCell = 1 };
        builder.Quad(new(-10, 0, -10), new(10, 0, -10), new(10, 0, 10), new(-10, 0, 10), Vector3.UnitY);
        builder.Box(new(0, 2, 0), new(1, 4, 20));

        LightBaker.Bake(builder, [new(4, 3, 0)]);

        var ground = builder.Vertices.Where(vertex => vertex.Position.Y == 0 && vertex.Normal.Y > 0.9f).ToArray();
        Assert.True(Near(1, 0).Openness < 0.85f * Near(9, 0).Openness);
        Assert.True(Near(4, 0).LampLight > 0.3f);
        // The line from the lamp at (4, 3) to (-4, 0) crosses x = 0 at height 1.5, where the wall
        // stands.
        Assert.Equal(0, Near(-4, 0).LampLight);

        MeshVertex Near(float x, float z) => ground.MinBy(vertex => Vector3.Distance(vertex.Position, new(x, 0, z)));
    }

    [Fact]
    public void GlowAndGrainAreNotMistakenForEachOther()
    {
        // The top byte of a packed paint has separate ranges: 250 to 255 for plain grains, counted
        // downwards, 128 to 249 for glow, and 0 to 127 for glow by day, even or odd.
        Assert.Equal([255, 254, 253, 252, 251, 250], Enum.GetValues<Grain>().Select(grain => Code(((MeshPaint)0x808080).Of(grain))));
        Assert.All([0.01f, 0.5f, 1], glow => Assert.InRange(Code(new(Color.White, glow, Grain: Grain.Brick)), 128, 249));
        Assert.All([0.01f, 0.3f, 0.5f, 1], glow => Assert.Contains(Code(new(Color.White, glow, ByDay: true)), Enumerable.Range(0, 64).Select(number => number * 2)));
        // What opens is odd.
        Assert.All([0, 0.3f, 0.5f, 1], glow => Assert.Contains(Code(new(Color.White, glow, ByDay: true, Opens: true)), Enumerable.Range(0, 64).Select(number => number * 2 + 1)));

        static int Code(MeshPaint paint) => (int)(paint.Packed >> 24);
    }

    [Fact]
    public void CellsHoldTheWholeMesh()
    {
        var builder = new MeshBuilder { LargestCell = 2 };
        builder.Quad(new(-30, 0, -30), new(30, 0, -30), new(30, 0, 30), new(-30, 0, 30), Vector3.UnitY);

        var cells = builder.BuildCells("ground", 20);

        // The borders lie at multiples of 20, so -30 to 30 touches four cells in each direction: 4
        // * 4 = 16.
        Assert.Equal(16, cells.Count);
        // A triangle dropped at a border, or put into both neighbours, would change the sum.
        Assert.Equal(builder.TriangleCount, cells.Sum(cell => cell.TriangleCount));
    }
}
