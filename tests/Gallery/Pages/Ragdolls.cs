/*
 * Builds a flight of stairs and lets five jointed figures fall on it. Drop makes a figure, gives
 * the bones in the Bones table their bodies and colliders through AddBone, then starts the hips
 * off down the stairs. The hips also listen for the space bar; the other bones are pulled along by
 * their joints.
 */
namespace Vorn.Gallery.Pages;

/// <summary>Dressed figures fall down a flight of stairs, one after the other. The space bar throws them up again.</summary>
internal sealed class Ragdolls : Page
{
    private const int Stairs = 9;

    /// <summary>
    /// A joint takes the body of the bone's direct parent at the moment it is added, so a parent
    /// must come before its children here. A swing of 0 makes no joint, which leaves the hips free.
    /// </summary>
    private static readonly (string Bone, float Radius, float Length, float Swing)[] Bones =
    [
        ("Hips", 0.14f, 0, 0), ("Chest", 0.17f, 0.2f, 25), ("Head", 0.2f, 0, 35),
        ("ArmL", 0.06f, 0, 80), ("HandL", 0.07f, 0, 50), ("ArmR", 0.06f, 0, 80), ("HandR", 0.07f, 0, 50),
        ("ThighL", 0.08f, 0, 60), ("ShinL", 0.08f, 0, 45), ("ThighR", 0.08f, 0, 60), ("ShinR", 0.08f, 0, 45),
    ];

    public override string Hint => "Space throws them up again.";

    public override float Ripens => 2.6f;

    public override void Open()
    {
        Things.Box(new(0, -0.1f, 0), new(24, 0.2f, 16), 0xdccfb8);
        for (var i = 0; i < Stairs; i++)
            Things.Box(new(0, (i + 1) * 0.15f, 1 + i * 0.45f), new(5, (i + 1) * 0.3f, 0.45f), i % 2 == 0 ? 0xfffaf0 : 0xe9e1d3);
        // The landing begins where the ninth step ends: 6.05 less half of 2.45 is 4.825, and so is
        // 4.6 plus 0.225.
        Things.Box(new(0, Stairs * 0.15f + 0.15f, 1 + Stairs * 0.45f + 1), new(5, Stairs * 0.3f + 0.3f, 2.45f), 0xfffaf0);
        for (var i = 0; i < 5; i++)
            Drop(new((i - 2) * 0.95f, 3.4f + i * 0.7f, 4.6f), i);
        Look(new(0, 1.2f, 1.5f), distance: 8, height: 3.2f, heading: 20);
    }

    private static void Drop(Vector3 at, int person)
    {
        var figure = Puppet.Make(at, person);
        foreach (var (name, radius, length, swing) in Bones)
            AddBone(Find(figure, name)!, radius, length, swing);
        var hips = Find(figure, "Hips")!.Get<Body>()!;
        hips.Velocity = new(0, 0, -2.5f - person * 0.3f);
        hips.Entity.Add<EachStep>().Do = () =>
        {
            if (Input.WasPressed(Key.Space))
                hips.Push(new(0, 9, 4), ForceKind.VelocityChange);
        };
    }

    private static void AddBone(Transform bone, float radius, float length, float swing)
    {
        var entity = bone.Entity;
        entity.SetActive(false);
        var body = entity.Add<Body>();
        (body.Mass, body.Interpolates, body.AngularDrag) = (radius * 30, true, 2);
        // A length of 0 gives a ball. A swing of 35 also marks the head, whose collider sits 0.14
        // higher; another swing there would lose that.
        var flesh = entity.Add<CapsuleCollider>();
        (flesh.Radius, flesh.Height, flesh.Center) = (radius, radius * 2 + length, new(0, length / 2 + (swing == 35 ? radius * 0.7f : 0), 0));
        if (swing > 0)
        {
            var joint = entity.Add<BallJoint>();
            (joint.ConnectedBody, joint.Swing) = (bone.Parent!.Get<Body>(), swing);
        }
        entity.SetActive(true);
    }

    private static Transform? Find(Transform under, string name)
    {
        if (under.Entity.Name == name)
            return under;
        foreach (var child in under.Children)
            if (Find(child, name) is { } found)
                return found;
        return null;
    }
}
