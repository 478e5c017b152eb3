/*
 * Pushes a loose body when it is attacked and takes it out of play when it touches the death
 * layer. Attack and OnContactEnter each raise their own hook and sound, while OnEnabled puts the
 * object on the layer for attackable things.
 */
namespace Vorn.Project;

/// <summary>A ball, a barrel, a tin: it flies when it is hit, and is gone when it falls where nothing comes back from.</summary>
[Needs(typeof(Body))]
public sealed class LooseObjectAttackable : Component, IAttackable, IContactHandler
{
    /// <summary>What vanishes; without it the whole thing does.</summary>
    [Authored] private Entity? _visualsOrNull;
    [Authored] private Collider? _collider;
    [Authored] private Hook _onAttacked = new();
    [Authored] private AudioEvent? _onAttackedAudioEvent;
    [Authored] private Hook<ContactPoint> _onDestroyed = new();
    [Authored] private AudioEvent? _onDestroyedAudioEvent;

    private Body _rigidbody = null!;

    public bool CanBeJumpAttacked { get; set; } = true;
    public AttackInfo.CharacterType CharacterType => AttackInfo.CharacterType.Object;

    public void Attack(AttackInfo info)
    {
        _rigidbody.Push(info.ForceToApply, ForceKind.VelocityChange);
        _onAttacked.Raise();
        Play(_onAttackedAudioEvent);
    }

    void IContactHandler.OnContactEnter(Contact contact)
    {
        if (contact.Other.Entity.Layer != GameLayers.DeathCollider)
            return;
        var point = contact.Points[0];
        // With separate visuals the entity itself stays active, so its collider and its physics
        // have to be stopped one by one.
        if (_visualsOrNull != null)
        {
            _collider?.Enabled = false;
            _rigidbody.IsKinematic = true;
            _visualsOrNull.SetActive(false);
        }
        else
            Entity.SetActive(false);
        // Raised after the hiding, so listeners find the object already gone; they get the first
        // point of the contact.
        _onDestroyed.Raise(point);
        Play(_onDestroyedAudioEvent);
    }

    protected override void OnCreated() => _rigidbody = Get<Body>()!;

    protected override void OnEnabled()
    {
        // An authored collider wins, then one among the children, then one among the parents. What
        // was found is kept for later enables.
        _collider ??= GetInChildren<Collider>() ?? GetInParents<Collider>();
        if (_collider == null)
            Log.Error($"LooseObjectAttackable: {Name} doesn't have a collider attached!", this);
        else
            (Entity.Layer, _collider.Entity.Layer) = (GameLayers.Attackable, GameLayers.Attackable);
    }

    private static void Play(AudioEvent? sound)
    {
        if (sound != null)
            UIAudioManager.Instance?.PlayOneShotEvent(sound, interruptGroup: false);
    }
}
