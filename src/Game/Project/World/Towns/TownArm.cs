using Vorn.Project.Platforms;
using Vorn.Project.TriggerSystem;

namespace Vorn.Project;

/// <summary>
/// An arm of a giant that hangs on its shoulder, the first spot, and reaches to the second one with its open hand: a ramp to run up.
/// Until the giant wakes it is stretched out level. "lifts" goes on to raise whoever stands on the hand.
/// </summary>
internal static class TownArm
{
    private const float Thickness = 1.1f;
    private const float HandLength = 4.6f;

    /// <summary>His sleeve: it pushes aside who stands below, before the arm could press on a head.</summary>
    private const float SleeveLength = 8.2f;
    private const float SleeveDepth = 3.3f;

    /// <summary>Seconds that it takes between the ground and the shoulder's height.</summary>
    private const float Swing = 4.5f;
    private const float Rest = 4;

    public static void Build(TownPlace place, Transform parent, TriggerBase? starter)
    {
        var (shoulder, hand) = (place.Spots[0].At, place.Spots[1].At);
        var way = hand - shoulder;
        var (width, length) = (TownMachines.Numbers(place.Size)[0], way.Length());
        var (level, down) = (Marker(way.Flat()), Marker(way));
        var arm = TownMachines.Child(place.Name, shoulder, parent);
        arm.Transform.Rotation = level.Rotation;
        var body = arm.Add<Body>();
        body.IsKinematic = true;
        var solid = arm.Add<BoxCollider>();
        (solid.Center, solid.Size) = (new(0, -Thickness / 2, length / 2), new(width, Thickness, length));
        var sleeve = arm.Add<BoxCollider>();
        (sleeve.Center, sleeve.Size) = (new(0, -SleeveDepth / 2, length - SleeveLength / 2), new(width, SleeveDepth - 0.1f, SleeveLength - 0.1f));
        TownMachines.Show(arm, mesh => Draw(mesh, width, length));

        var ride = arm.Add<MovingPlatform>();
        List<SequencePhase> sequence = [Turn(level, down)];
        if (place.Size.Contains("lifts"))
            sequence.AddRange([Wait(), Turn(down, level), Wait()]);
        ride.SetUp(body, sequence, waits: starter != null, repeats: sequence.Count > 1);
        TownSounds.Ride(ride);
        arm.SetActive(true);
        TownMachines.Wire(starter, ride);

        Transform Marker(Vector3 direction)
        {
            var marker = new Entity(place.Name + " pose", parent).Transform;
            marker.Place(shoulder, Angles.Facing(direction, Vector3.UnitY));
            return marker;
        }
    }

    private static SequencePhase Turn(Transform from, Transform to) => new()
    {
        ThisType = MovingPlatform.PhaseType.RotateFromAToBWithDuration,
        Duration = Swing,
        StartPosition = from,
        EndPosition = to,
    };

    private static SequencePhase Wait() => new() { ThisType = MovingPlatform.PhaseType.Wait, Duration = Rest };

    /// <summary>From the shoulder along +z, walked on at height 0.</summary>
    private static void Draw(MeshBuilder mesh, float width, float length)
    {
        const float Plate = 2.4f;
        var forearm = length - HandLength;
        mesh.Box(0, -0.62f, forearm / 2, width - 0.5f, 0.94f, forearm, 0.2f, 0x5f7f92);
        using (mesh.At(0, -0.95f, 0, roll: 90))
        {
            mesh.Paint = 0xe8703a;
            mesh.Cylinder(0.9f, -width / 2 - 0.15f, width / 2 + 0.15f, 0.1f, 20);
        }
        var plates = (int)(forearm / Plate);
        for (var i = 0; i < plates; i++)
            mesh.Box(0, -0.15f, (i + 0.5f) * forearm / plates, width, 0.3f, forearm / plates - 0.1f, 0.07f, i == plates / 2 ? 0xe8703a : i % 2 == 0 ? 0x8fdcc4 : 0x7fcfb6);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.Beam(new(side * (width / 2 - 0.3f), -1, 0.8f), new(side * (width / 2 - 0.3f), -1, forearm), 0.34f, 0xe8f6f0);
            for (var i = 0; i < plates; i++)
                mesh.Ball(new(side * (width / 2 - 0.25f), 0, (i + 0.5f) * forearm / plates), 0.13f, 0xe8f6f0, 0);
        }
        var (sleeve, bottom) = (length - SleeveLength + 1.8f, -1 - (SleeveDepth - 1) / 2);
        mesh.Box(0, bottom, sleeve, width - 0.5f, SleeveDepth - 1, 3.6f, 0.4f, 0x5f7f92);
        foreach (var end in (ReadOnlySpan<float>)[-1.2f, 1.2f])
            mesh.Box(0, bottom, sleeve + end, width - 0.4f, SleeveDepth - 0.9f, 0.5f, 0.1f, 0xe8703a);
        // A glove like his boots. Who stands on it is lifted.
        mesh.Box(0, -Thickness / 2, forearm + 1.3f, width, Thickness, 2.5f, 0.16f, 0xf7b32b);
        for (var finger = 0; finger < 4; finger++)
            mesh.Box((finger - 1.5f) * width / 4, -0.4f, forearm + 3.5f, width / 4 - 0.14f, 0.8f, 2.2f, 0.2f, finger % 2 == 0 ? 0xffc44a : 0xf7b32b);
        using (mesh.At(0, 0, forearm + 1.3f, pitch: 90))
        {
            mesh.Paint = 0xfff6e6;
            mesh.FlatStar(0.9f, 0.03f);
        }
    }
}
