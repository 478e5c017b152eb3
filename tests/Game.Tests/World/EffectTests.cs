/*
 * Tests four effects that have nothing in common but the loop that drives them: leaves born from
 * particles, a turning mill, a bursting padlock and a search light. Those with private settings
 * are put together asleep and filled through Author, so that the settings are there when the
 * entity wakes. Frames then runs the loop at fifty frames a second.
 */
using Vorn.Core.Tests;
using Vorn.Project.LookAtSpotLight;

namespace Vorn.Project.Tests;

/// <summary>Small things that move by rules of their own.</summary>
public sealed class EffectTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    private void Frames(float seconds)
    {
        for (var i = 0; i < seconds * 50; i++)
            _loop.Frame(0.02f);
    }

    [Fact]
    public void EachParticleBecomesOneObjectThatComesBackToTheStock()
    {
        var leaf = Entity.CreateAsleep("Leaf");
        var tree = new Entity("Tree");
        tree.SetActive(false);
        var particles = tree.Add<ParticleSystem>();
        (particles.PlaysAtOnce, particles.Lifetime) = (false, new(9, 9));
        tree.Add<SpawnTemplateOnParticleBirth>().Author(("templates", new[] { leaf }), ("duration", 1f));
        tree.SetActive(true);
        Frames(0.1f);
        particles.Emit(3);
        Frames(0.1f);
        Assert.Equal((3, 0), (Leaves(), particles.Count));
        Frames(1);
        Assert.Equal(0, Leaves());
        particles.Emit(2);
        Frames(0.1f);
        // Two are awake but only three exist, so the second burst took its leaves from the stock;
        // new ones would have made five.
        Assert.Equal((2, 3), (Leaves(), Leaves(asleepToo: true)));
        // None hangs in the air for ever when its tree sleeps or is gone.
        tree.SetActive(false);
        Frames(1);
        Assert.Equal(0, Leaves());
        tree.SetActive(true);
        particles.Emit(2);
        Frames(0.1f);
        Destroy(tree);
        Frames(1);
        Assert.Equal(0, Leaves(asleepToo: true));

        // The template is called Leaf as well and still exists, but it belongs to no scene and is
        // left out by that.
        static int Leaves(bool asleepToo = false) => FindAll<Transform>(asleepToo).Count(static found => found.Name.StartsWith("Leaf", StringComparison.Ordinal) && found.Entity.Scene != null);
    }

    [Fact]
    public void WhatTurnsAboutATiltedAxisKeepsItsSize()
    {
        var mill = new Entity("Mill");
        // This axis is about 1.41 long. A rotation made from it without bringing it to length 1
        // would stretch the mill, which shows in the length of its Right vector.
        mill.Add<OrbitInWorldSpace>().Author(("_axis", new Vector3(1, 1, 0)));
        Frames(1);
        Assert.Equal(1, mill.Transform.Right.Length(), 0.01f);
    }

    [Fact]
    public void APadlockBurstsIntoStars()
    {
        using var content = GameHost.OpenContent([Path.Combine(PawnStage.Root, "content")]);
        var padlock = Instantiate(content.Template("world/Lock"));
        var stars = padlock.Get<ParticleSystem>()!;
        Frames(0.2f);
        Assert.Equal(0, stars.Count);
        padlock.Get<PadlockGraphics>()!.Unlock();
        Frames(0.7f);
        Assert.InRange(stars.Count, 20, 40);
    }

    /// <summary>
    /// The range is split evenly to both sides, so 90 lets the light turn 45 either way. A target
    /// straight behind, with a range of 90, ends at -45 and not at 45, because the light was turned
    /// to the left first. A target straight below gives no direction to turn to, and 0 is expected.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 1, 90, 45)]
    [InlineData(-1, 0, 0, 360, -90)]
    [InlineData(0, 0, -1, 90, -45)]
    [InlineData(0, -1, 0, 360, 0)]
    public void ASearchLightTurnsToItsTargetAsFarAsItCan(float x, float y, float z, float range, float yaw)
    {
        var entity = new Entity("Spot");
        entity.SetActive(false);
        var light = entity.Add<Light>();
        var config = new LookAtSpotRotationConstraintsConfig { MaxYawDegrees = range, MaxPitchUpDegrees = -80, MaxPitchDownDegrees = 80, MaxYawRotationSpeedDegreesPerSecond = 180, MaxPitchRotationSpeedDegreesPerSecond = 180 };
        var spot = entity.Add<Spot>().Author(("_config", config), ("_spotLight", light), ("_beamOcclusion", entity.Add<BeamOcclusion>().Author(("_light", light))));
        entity.SetActive(true);
        spot.SetToLookAt(new Vector3(-5, 0, -5));
        // At 180 degrees a second this allows at most 54 degrees, enough to settle the side; the
        // four seconds after it are ample for any turn.
        Frames(0.3f);
        spot.SetToLookAt(new Vector3(x, y, z) * 10);
        Frames(4);
        // The angle is taken as a signed difference from 0, so that 315 compares as -45.
        Assert.Equal(yaw, Angles.Between(0, spot.Transform.LocalAngles.Y), 1f);
    }
}
