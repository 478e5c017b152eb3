/*
 * Gathers the components of one goon, and the pawn it deals with, so that its tree and helpers
 * need not search for them. CreateFromObject has to run before the rest is used: it finds the
 * goon's own parts on the first spawn, then readies the doll, makes a new path finder and looks up
 * the pawn on every spawn. The pawn's parts may be null.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project.AI.BehaviourTree;

/// <summary>The parts of one goon, for its tree. What its template leaves out is found on the goon itself.</summary>
public sealed class GoonContext
{
    [Authored("DebugGraphicsGO")] private Entity? _debugGraphicsGO;
    [Authored("GraphicsGO")] private Entity? _graphicsGO;

    private Spawnable? _spawnable;

    public Transform transform { get; private set; } = null!;
    /// <summary>
    /// Without a living pawn PawnPosition is so far off that its squared distance overflows to
    /// infinity, and tests for nearness fail by themselves.
    /// </summary>
    public PawnMotor? PawnMotor { get; private set; }
    public PawnController? PawnController { get; private set; }
    public PawnAttackable? PawnAttackable { get; private set; }
    public GoonMotor GoonMotor { get; private set; } = null!;
    public GoonAnimationHandler? AnimationHandler { get; private set; }
    public GoonSoundEffects? SoundEffects { get; private set; }
    public GoonVisualEffects? VisualEffects { get; private set; }
    public GoonRagdollHandler RagdollHandler { get; private set; } = null!;
    public Body Physics { get; private set; } = null!;
    public GoonCollisionHandler? CollisionHandler { get; private set; }
    public GoonAttackable Attackable { get; private set; } = null!;
    public CapsuleCollider Capsule { get; private set; } = null!;
    public PathFollower AI { get; private set; } = null!;
    public PathSeeker? Seeker { get; private set; }
    public GoonPathFinding PathFinder { get; private set; } = null!;

    /// <summary>Its round; none for who stays at home.</summary>
    public GoonPatrol? Patrol { get; set; }

    public Vector3 Position => transform.Position;

    /// <summary>Far from everything while there is no pawn.</summary>
    public Vector3 PawnPosition => Alive(PawnMotor) ? PawnMotor.Transform.Position : new(float.MaxValue / 4);

    /// <summary>At every spawn. What was found once stays; the way and the pawn are new.</summary>
    public void CreateFromObject(Entity goon)
    {
        // A transform that is set means the parts have been found, so a respawn skips the search.
        if (transform == null)
            FindParts(goon);
        RagdollHandler.Initialize();
        // The path finder is given this context before the pawn is looked up again, so at this
        // point the pawn is still that of the last spawn, or null on the first.
        PathFinder = new(this);
        PathFinder.UpdatePathGraphReference();
        // Looked up only here; a pawn that appears later stays unknown until the next spawn.
        PawnMotor = FindFirst<PawnMotor>();
        PawnController = FindFirst<PawnController>();
        PawnAttackable = PawnController?.Get<PawnAttackable>();
    }

    public void SetDebugGraphics(bool on)
    {
        // The two are switched against each other, and either may be missing.
        _debugGraphicsGO?.SetActive(on);
        _graphicsGO?.SetActive(!on);
    }

    /// <summary>
    /// A goon without a Spawnable stays where it is.
    /// </summary>
    public void Despawn() => _spawnable?.Despawn();

    private void FindParts(Entity goon)
    {
        // Effects are searched among inactive children too, so those switched off at the first
        // spawn are still found.
        transform = goon.Transform;
        (GoonMotor, AnimationHandler) = (goon.Get<GoonMotor>()!, goon.Get<GoonAnimationHandler>());
        (SoundEffects, VisualEffects) = (goon.GetInChildren<GoonSoundEffects>(includeInactive: true), goon.GetInChildren<GoonVisualEffects>(includeInactive: true));
        (Physics, Capsule, Attackable) = (goon.Get<Body>()!, goon.Get<CapsuleCollider>()!, goon.Get<GoonAttackable>()!);
        (AI, Seeker, CollisionHandler) = (goon.Get<PathFollower>()!, goon.Get<PathSeeker>(), goon.Get<GoonCollisionHandler>());
        _spawnable = goon.Get<Spawnable>();
        RagdollHandler = goon.Get<GoonRagdollHandler>()!;
    }
}
