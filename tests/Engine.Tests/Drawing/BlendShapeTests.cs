/*
 * Checks how a FigureRenderer mixes the forms of a face into its parts. Face describes two parts
 * on the bone Head, one for each blend shape, and the renderer builds a MeshRenderer for each
 * under the skeleton. Weights set on the figure are handed to the parts that know the shape, and
 * Mesh.Blended turns them into the mesh to draw. The tests read the bounds of that mesh, look for
 * it in a DrawList, and ask the description for its faults.
 */
using System.Numerics;

namespace Vorn.Engine.Tests;

public sealed class BlendShapeTests : IDisposable
{
    private readonly TestLoop _test = new();

    public void Dispose() => _test.Dispose();

    /// <summary>Lids that close and a lip that bends, each in a part of its own.</summary>
    private static FigureMesh Face() => new()
    {
        Name = "face",
        BlendShapes = ["Blink", "Smile"],
        Parts =
        [
            new() { Bone = "Head", Shapes = [new() { Box = new(0.2f), Mirror = true, At = Vector3.UnitX, Forms = new() { ["Blink"] = new() { Scale = new(1, 0.5f, 1) } } }] },
            new() { Bone = "Head", Shapes = [new() { Cord = [default, Vector3.UnitX], Forms = new() { ["Smile"] = new() { Cord = [Vector3.UnitY, new(1, 1, 0)] } } }] },
        ],
    };

    [Fact]
    public void APartTakesOnTheFormsThatItKnows()
    {
        var head = new Entity("Head");
        var figure = new Entity("figure").Add<FigureRenderer>();
        (figure.Skeleton, figure.Mesh) = (head.Transform, Face());
        // The parts are built in the order of Face, so the first renderer is the eyes and the last
        // the lip.
        var (eyes, lip) = (head.GetAllInChildren<MeshRenderer>().First(), head.GetAllInChildren<MeshRenderer>().Last());

        figure.SetBlendShapeWeight(0, 0.75f);
        // The lip has no form called Blink and gets no weight, so it needs no mixing.
        Assert.True(lip.BlendWeights.IsNone);
        var closing = eyes.Mesh!.Blended(eyes.BlendWeights);
        Assert.Equal(0.1f, eyes.Mesh.Bounds.Max.Y, 1e-3f);
        // The box reaches up to 0.1 and with Blink to 0.05; three quarters of the way is 0.1 -
        // 0.75 * 0.05 = 0.0625.
        Assert.Equal(0.0625f, closing.Bounds.Max.Y, 1e-3f);
        // The form scales only the height. The mirrored boxes stay centred at -1 and 1, with half
        // of 0.2 on either side.
        Assert.Equal((-1.1f, 1.1f), (closing.Bounds.Min.X, closing.Bounds.Max.X));

        figure.SetBlendShapeWeight(1, 2);
        // Smile lifts both points of the cord by 1. The weight of 2 is held to 1, or the lip would
        // rise by 2.
        Assert.Equal(lip.Mesh!.Bounds.Min.Y + 1, lip.Mesh.Blended(lip.BlendWeights).Bounds.Min.Y, 1e-3f);
        // The same look is the same mesh, and none is the mesh as it was built.
        Assert.Same(closing, eyes.Mesh.Blended(eyes.BlendWeights));
        // A weight this small counts as none, which spares a mesh of its own for a change nobody
        // sees.
        figure.SetBlendShapeWeight(0, 0.01f);
        Assert.Same(eyes.Mesh, eyes.Mesh.Blended(eyes.BlendWeights));
    }

    [Theory]
    [InlineData(3, true)]
    [InlineData(30, false)]
    public void OnlyWhoIsNearIsMixed(float distance, bool isMixed)
    {
        var head = new Entity("Head").Transform;
        var figure = new Entity("figure").Add<FigureRenderer>();
        (figure.Skeleton, figure.Mesh) = (head, Face());
        figure.SetBlendShapeWeight(1, 1);
        // The camera stays where it was made, so the head's position alone sets the distance.
        head.Position = new(0, 0, distance);
        var list = new DrawList();
        list.Fill(GameLoop.Current.Get<Stage>(), new Entity("camera").Add<Camera>());

        list.Solid.Sort();
        var plain = head.Entity.GetAllInChildren<MeshRenderer>().Last().Mesh!;
        // The lip has its full weight in both cases. Finding its unmixed mesh among those to be
        // drawn shows that the figure was too far away for mixing.
        Assert.Equal(!isMixed, Enumerable.Range(0, list.Solid.Count).Select(list.Solid.MeshAt).Contains(plain));
    }

    [Fact]
    public void AFormThatCannotBeMixedIsNamed()
    {
        Assert.Null(((ICheckedRecord)Face()).FindFault());
        var face = Face();
        // The cord itself has two points and the form now one, so there is no partner for the
        // second.
        face.Parts[1].Shapes[0].Forms!["Smile"].Cord = [default];
        Assert.Contains("Smile", ((ICheckedRecord)face).FindFault());
        face = Face();
        // The shape still has its Blink form, but the mesh no longer lists that name.
        face.BlendShapes.Remove("Blink");
        Assert.Contains("Blink", ((ICheckedRecord)face).FindFault());
    }
}
