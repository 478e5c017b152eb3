using System.Collections;

namespace Vorn.Project;

/// <summary>Turns each particle into an object: leaves that fall, birds that rise.</summary>
[Needs(typeof(ParticleSystem))]
public sealed class SpawnTemplateOnParticleBirth : Component
{
    private const int MostKept = 100;

    [Authored] private Entity[] templates = [];
    [Authored] private float minRotation;
    [Authored] private float maxRotation = 360;
    [Authored] private float minScale = 1;
    [Authored] private float maxScale = 1;
    [Authored] private float minSpeed = 1;
    [Authored] private float maxSpeed = 1;

    /// <summary>Seconds that one lives when its animation has its own pace.</summary>
    [Authored] private float duration = 5;
    [Authored] private int numberOfAnimations = 3;
    [Authored] private AudioEvent? audioEvent;

    /// <summary>They stay below the emitter and go with it.</summary>
    [Authored] private bool worldSpace;
    [Authored] private bool inheritRotation;

    private Stack<Entity>[] _pools = [];
    private ParticleSystem? _particles;

    protected override void OnStarted()
    {
        _particles = Get<ParticleSystem>();
        _pools = [.. templates.Select(static _ => new Stack<Entity>())];
    }

    protected override void OnLateFrame()
    {
        if (_particles == null || _pools.Length == 0)
            return;
        foreach (ref var particle in _particles.Particles)
        {
            var pool = RandomUtilities.Range(0, _pools.Length);
            if (particle.Remaining < 0 || Take(pool) is not { } instance)
                continue;
            Place(instance, _particles.InWorld ? particle.Position : Transform.PointToWorld(particle.Position));
            particle.Remaining = -1;
            // Also when the emitter sleeps or goes meanwhile: a bird would hang in the air for ever.
            Routine.Run(Return(instance, pool, duration / Animate(instance)));
        }
    }

    /// <summary>What lies at the scene's root would stay when the emitter goes.</summary>
    protected override void OnRemoved()
    {
        foreach (var instance in _pools.SelectMany(static pool => pool))
            Destroy(instance);
    }

    private void Place(Entity instance, Vector3 at)
    {
        var turn = Angles.ToRotation(0, RandomUtilities.Range(minRotation, maxRotation), 0);
        instance.Transform.Place(at, inheritRotation ? turn * Transform.Rotation : turn);
        instance.Transform.LocalScale = new(RandomUtilities.Range(minScale, maxScale));
        if (audioEvent != null)
            UIAudioManager.Instance?.PlayOneShotEvent(audioEvent, interruptGroup: false);
    }

    private float Animate(Entity instance)
    {
        if (instance.GetInChildren<Animator>() is not { } animator)
            return 1;
        if (numberOfAnimations > 0)
            animator.SetInt("AnimationIndex", RandomUtilities.Range(1, numberOfAnimations + 1));
        return animator.Speed = MathF.Max(0.01f, RandomUtilities.Range(minSpeed, maxSpeed));
    }

    private Entity? Take(int pool)
    {
        if (!_pools[pool].TryPop(out var instance))
        {
            instance = Instantiate(templates[pool], Transform);
            if (!worldSpace)
                instance.Transform.SetParent(null);
        }
        if (!Alive(instance))
        {
            Log.Warning($"Can't spawn object as pooled instance has been destroyed by something else than {nameof(SpawnTemplateOnParticleBirth)} on {ObjectUtilities.GetTransformPath(Entity)}", this);
            return null;
        }
        instance.SetActive(true);
        return instance;
    }

    private IEnumerator Return(Entity instance, int pool, float delay)
    {
        yield return Wait.Seconds(delay);
        if (!Alive(this))
            Destroy(instance);
        else if (!Alive(instance))
            Log.Warning($"Pooled Object was destroyed by something else than {nameof(SpawnTemplateOnParticleBirth)} on {ObjectUtilities.GetTransformPath(Entity)}", this);
        else if (_pools[pool].Count >= MostKept)
            Destroy(instance);
        else
        {
            instance.SetActive(false);
            _pools[pool].Push(instance);
        }
    }
}
