/*
 * Checks how a camera turns world points into screen points and back, what its frustum lets
 * through, which camera counts as the main one, and how boxes are hidden or thinned out. xUnit
 * builds a new instance for each test and disposes it afterwards, so every test gets its own
 * TestLoop. MakeCamera and MakeBox put entities into the running scene, which the draw list or a
 * few frames then evaluate.
 */
using System.Numerics;

namespace Vorn.Engine.Tests;

public sealed class CameraTests : IDisposable
{
    private readonly TestLoop _test = new();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void RightIsRightUpIsUpAndTheRayFindsTheWayBack()
    {
        Screen.SetSize(1280, 720);
        var camera = MakeCamera(new(3, 4, -5));
        camera.Transform.LookAt(new(3, 4, 10));

        // The camera at z = -5 and the target at z = 10 are 15 apart, so Z of a screen point is a
        // depth in world units and turns negative behind the camera.
        var middle = camera.WorldToScreen(new(3, 4, 10));
        var offset = camera.WorldToScreen(new(4, 5, 10));

        Assert.Equal(640, middle.X, 2);
        Assert.Equal(360, middle.Y, 2);
        Assert.Equal(15, middle.Z, 3);
        Assert.True(offset.X > middle.X && offset.Y > middle.Y);
        Assert.True(camera.WorldToScreen(new(3, 4, -9)).Z < 0);
        var (origin, direction) = camera.ScreenToRay(new(offset.X, offset.Y));
        // Dividing by direction.Z stretches the ray until it has gone 15 along Z, back to the
        // plane z = 10, whatever length the direction has.
        var hit = origin + direction * (15 / direction.Z);
        Assert.True(Vector3.Distance(hit, new(4, 5, 10)) < 0.01f);
    }

    [Fact]
    public void PlanesPointInwardsAndBoxesBehindAreNotSeen()
    {
        var frustum = MakeCamera(default).Frustum;

        for (var side = 0; side < 6; side++)
            Assert.True(Plane.DotCoordinate(frustum[side], new(0, 0, 5)) > 0);
        // Pins the order of the planes by their inward normals: left, right, bottom, top, near,
        // far. The left plane, for one, points towards +X.
        Assert.True(frustum[0].Normal.X > 0 && frustum[1].Normal.X < 0 && frustum[2].Normal.Y > 0 && frustum[3].Normal.Y < 0);
        Assert.True(frustum[4].Normal.Z > 0 && frustum[5].Normal.Z < 0);
        Assert.True(frustum.Sees(Bounds.Around(new(0, 0, 5), Vector3.One)));
        Assert.False(frustum.Sees(Bounds.Around(new(0, 0, -5), Vector3.One)));
    }

    [Fact]
    public void TheMainCameraIsTheTaggedOne()
    {
        Assert.Null(Camera.Main);
        var first = MakeCamera(default);
        Assert.Same(first, Camera.Main);
        var tagged = MakeCamera(default);
        tagged.Entity.Tag = "MainCamera";
        Assert.Same(tagged, Camera.Main);
        // The tag alone is not enough: a disabled camera drops out and the untagged one takes over
        // again.
        tagged.Enabled = false;
        Assert.Same(first, Camera.Main);
    }

    /// <param name="share">That is left out.</param>
    [Theory]
    [InlineData(0, -2.5f, 0.6f, 0.8f)]
    [InlineData(0.7f, -2.5f, 0.6f, 0.4f)]
    [InlineData(1.5f, -2.5f, 0.6f, 0)]
    [InlineData(0, 2, 0.6f, 0)]
    [InlineData(0, -2.5f, 6, 0)]
    [InlineData(0, 0, 0.6f, 0)]
    public void FiguresGiveWayWhereTheyHideTheSubject(float x, float z, float width, float share)
    {
        // The line of sight falls from height 3 at z = -6 to height 1 at z = 0, so at z = -2.5 it
        // passes at 3 - 2 * 3.5 / 6 = 1.83. Boxes there hide the subject less the further they
        // stand aside.
        var camera = MakeCamera(new(0, 3, -6));
        camera.Subject = (new(0, 1, 0), 2.2f);
        MakeBox(new(x, 1, z), layer: 0).Transform.LocalScale = new(width, 1.7f, width);
        var list = new DrawList();
        list.Fill(GameLoop.Current.Get<Stage>(), camera);
        // The box is the one renderer in the scene, so the first sorted entry belongs to it.
        Assert.Equal(share, list.Solid.Sort()[0].Shine.W, 0.1f);
    }

    [Fact]
    public void RenderersKnowWhetherTheyWereSeenAndLayersAndDistancesHide()
    {
        var camera = MakeCamera(default);
        var ahead = MakeBox(new(0, 0, 10), layer: 0);
        var behind = MakeBox(new(0, 0, -10), layer: 0);
        var far = MakeBox(new(0, 0, 50), layer: 3);
        var other = MakeBox(new(0, 0, 10), layer: 4);
        // The far box is straight ahead but 50 away, beyond the 20 its layer allows. The other one
        // shares its place with the visible box, so its layer alone can hide it.
        camera.LayerDistances[3] = 20;
        camera.Layers = ~new LayerMask(1 << 4);

        _test.Frames(3);

        Assert.Equal([true, false, false, false], new[] { ahead, behind, far, other }.Select(renderer => renderer.IsSeen));
    }

    private static Camera MakeCamera(Vector3 at)
    {
        var entity = new Entity("Camera");
        entity.Transform.Position = at;
        return entity.Add<Camera>();
    }

    private static MeshRenderer MakeBox(Vector3 at, int layer)
    {
        var builder = new MeshBuilder();
        builder.Box(default, Vector3.One);
        var entity = new Entity("Box") { Layer = layer };
        entity.Transform.Position = at;
        var renderer = entity.Add<MeshRenderer>();
        renderer.Mesh = builder.Build("Box");
        return renderer;
    }
}
