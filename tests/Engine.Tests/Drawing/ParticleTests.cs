/*
 * Checks when particles are born and when they end, using a system that Make sets up without
 * letting it start. A test sets its values, calls Play and then lets frames pass, each 0.02
 * seconds long.
 */
namespace Vorn.Engine.Tests;

public sealed class ParticleTests : IDisposable
{
    private readonly TestLoop _test = new();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void ABurstLivesItsTimeAndTakesTheEntityWithIt()
    {
        var particles = Make();
        (particles.Burst, particles.Lifetime, particles.DestroyWhenStopped) = (5, new(0.5f, 0.5f), true);
        particles.Play();
        Assert.Equal(5, particles.Count);

        // After 20 frames 0.4 of the 0.5 seconds are over; the next 40 lead to 1.2 seconds, well
        // past the end.
        _test.Frames(20);
        Assert.Equal(5, particles.Count);

        _test.Frames(40);
        Assert.Equal(0, particles.Count);
        Assert.False(Life.Alive(particles));
    }

    [Fact]
    public void StoppingEndsBirthsOnlyAndAChangedLifetimeEndsAParticle()
    {
        var particles = Make();
        (particles.Rate, particles.Loops, particles.Lifetime) = (50, true, new(10, 10));
        // Rate 50 over 10 frames makes 50 * 0.2 = 10 births. With lifetimes of 10 seconds none
        // dies meanwhile, so a changed count after Stop could come only from births.
        particles.Play();
        _test.Frames(10);
        Assert.Equal(10, particles.Count, 1.0);

        particles.Stop();
        var left = particles.Count;
        _test.Frames(10);
        Assert.Equal(left, particles.Count);

        foreach (ref var particle in particles.Particles)
            particle.Remaining = -1;
        _test.Frames();
        Assert.Equal(0, particles.Count);
    }

    private static ParticleSystem Make()
    {
        var entity = new Entity("Dust");
        // The entity sleeps while the component is added, so that PlaysAtOnce can be cleared
        // before the system wakes up.
        entity.SetActive(false);
        var particles = entity.Add<ParticleSystem>();
        particles.PlaysAtOnce = false;
        entity.SetActive(true);
        return particles;
    }
}
