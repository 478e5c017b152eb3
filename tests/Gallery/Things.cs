namespace Vorn.Gallery;

/// <summary>Solid things for the pages about physics: what is seen is what is touched.</summary>
internal static class Things
{
    public static readonly int[] Colors = [0xf0746a, 0x63c79a, 0xf7c548, 0x5aa9e6, 0xa58bd0];

    public static Entity Box(Vector3 at, Vector3 size, int color, Vector3 turn = default)
    {
        var box = Make("box", at, turn, mesh => mesh.Box(default, size, MathF.Min(0.06f, size.Y / 5)), color);
        box.Add<BoxCollider>().Size = size;
        return box;
    }

    public static Entity Ball(Vector3 at, float radius, int color)
    {
        var ball = Make("ball", at, default, mesh => mesh.Ball(default, radius, Color.White), color);
        ball.Add<SphereCollider>().Radius = radius;
        return ball;
    }

    /// <param name="mass">0 for what only moves where it is told to.</param>
    /// <param name="setUp">Adds what must stand beside the body before it wakes, such as a joint.</param>
    public static Body Moving(this Entity thing, float mass, Action? setUp = null)
    {
        thing.SetActive(false);
        var body = thing.Add<Body>();
        (body.IsKinematic, body.Mass, body.Interpolates) = (mass == 0, mass == 0 ? 1 : mass, true);
        setUp?.Invoke();
        thing.SetActive(true);
        return body;
    }

    private static Entity Make(string name, Vector3 at, Vector3 turn, Action<MeshBuilder> build, int color)
    {
        var entity = new Entity(name);
        (entity.Transform.Position, entity.Transform.WorldAngles) = (at, turn);
        var mesh = new MeshBuilder();
        build(mesh);
        var renderer = entity.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (mesh.Build(name), new() { Tint = Color.Hex(color) });
        return entity;
    }
}

/// <summary>Runs a piece of a page in every step.</summary>
internal sealed class EachStep : Component
{
    public Action Do = static () => { };

    protected override void OnStep() => Do();
}
