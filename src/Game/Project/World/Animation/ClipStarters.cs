namespace Vorn.Project;

public sealed class PlayAnimation : Component
{
    [Authored] private ClipPlayer? _animation;

    public void Play() => Play(null);

    public void Play(string? clip)
    {
        if (!Alive(_animation))
            return;
        _animation.Rewind();
        if (clip == null)
            _animation.Play();
        else
            _animation.Play(clip);
    }
}

/// <summary>So that many of a kind don't move in step.</summary>
public sealed class RandomAnimationTimeOffset : Component
{
    [Authored] private AnimationClip animationClip = null!;
    [Authored] private ClipPlayer animationComponent = null!;

    protected override void OnStarted() => animationComponent.Position = RandomUtilities.Range(0, animationClip.Duration);
}

/// <summary>Starts with any of its clips.</summary>
public sealed class ShuffleLegacyAnimations : Component
{
    protected override void OnEnabled()
    {
        if (Get<ClipPlayer>() is { Clips.Count: > 0 } player)
            player.Default = RandomUtilities.RandomElementWithFallback([.. player.Clips], player.Default);
    }
}

/// <summary>A bump sets it going: a bell, a loose sign.</summary>
public sealed class PlayAnimClipOnCollision : Component, IContactHandler
{
    [Authored] private float _collisionMagnitudeThreshold = 2.5f;
    [Authored] private ClipPlayer _animation = null!;

    void IContactHandler.OnContactEnter(Contact contact)
    {
        if (contact.RelativeVelocity.Length() <= _collisionMagnitudeThreshold)
            return;
        _animation.Stop();
        _animation.Play();
    }
}

/// <summary>The player comes by and it moves: a bush, a curtain.</summary>
public sealed class PlayAnimOnTrigger : Component, ITriggerHandler
{
    [Authored] private Entity _obj = null!;
    [Authored] private float _cooldown = 0.4f;

    private double _lastPlayed = double.NegativeInfinity;

    void ITriggerHandler.OnTriggerEnter(Collider other)
    {
        if (other.Entity.Tag != "Player" || Time.Now - _lastPlayed <= _cooldown)
            return;
        _obj.Get<ClipPlayer>()?.Play();
        _lastPlayed = Time.Now;
    }
}

/// <summary>For trying out an animator: a key sets its trigger.</summary>
public sealed class TriggerAnimatorController : Component
{
    [Authored] private string _trigger = "";
    [Authored] private Key _key;
    [Authored] private Entity gameObj = null!;

    protected override void OnFrame()
    {
        if (Input.WasPressed(_key))
            gameObj.Get<Animator>()?.SetTrigger(_trigger);
    }
}

/// <summary>For clips that call it by name.</summary>
[Needs(typeof(Animator))]
public sealed class OnAnimationEventSetRandomFloat : Component
{
    [Authored] private int _maxValue;
    [Authored] private string _parameter = "";

    public void Set() => Get<Animator>()!.SetFloat(_parameter, RandomUtilities.Range(0, _maxValue + 1));
}
