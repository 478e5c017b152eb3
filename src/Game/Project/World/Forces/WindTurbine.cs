/*
 * Keeps a record of each body that the trigger reports and decides in every step whether the
 * column carries it. OnTriggerEvent adds and removes records; OnStep measures the volume anew and
 * sends each record through Float, which moves it between the three states by way of Enter and
 * Release. A pawn is only told heights, config and state, while other bodies have their velocity,
 * drag and spin changed here. A body still in play must go through Release before its record is
 * dropped, or it keeps the column's drag or wind state.
 */
using Vorn.Project.Pawn;
using Vorn.Project.TriggerSystem;

namespace Vorn.Project;

/// <summary>An air column that lifts what enters its volume and lets it float near the top.</summary>
public sealed partial class WindTurbine : TriggerReceiverBase, IHideable, IForecast
{
    private enum FRState { OutsideFlow, InsideFlow, Floating }

    [Authored] private WindTurbineConfig _config = new();
    [Authored] private Collider _collider = null!;

    /// <summary>The machine itself never blocks its own flow.</summary>
    [Authored] private Collider? _base;
    [Authored] public Hook OnPawnInsideFlow = new();
    [Authored] public Hook OnPawnOutsideFlow = new();
    [Authored] public Hook OnAnythingInsideFlow = new();

    private readonly List<FloatingRigidbody> _floatingRigidbodies = [];
    private readonly RayHit[] _blockerHits = new RayHit[8];
    private IReadOnlyList<Renderer> _hideableRenderers = [];
    private float _topHigherThreshold, _topLowerThreshold, _bottom;

    /// <summary>Of a round volume; a box has none.</summary>
    private float _radius;

    /// <summary>Somebody in the volume, with the drags to give back.</summary>
    private sealed class FloatingRigidbody(Body body, GoonRagdollHandler? goon)
    {
        public readonly GoonRagdollHandler? Goon = goon;
        public readonly Body Rigidbody = body;
        public readonly PawnMotor? PawnMotor = body.Get<PawnMotor>();
        public readonly Collider? Collider = body.GetInChildren<Collider>();
        /// <summary>
        /// Read when the body is first recorded, before Enter overwrites it, so Release can put the
        /// same number back.
        /// </summary>
        public readonly float Drag = body.Drag;
        public readonly float AngularDrag = body.AngularDrag;
        public FRState State;
    }

    internal void SetUp(TriggerBase input, Collider volume, WindTurbineConfig config)
    {
        Listen(input);
        (_collider, _config) = (volume, config);
    }

    protected override void OnTriggerEvent(TriggerEventSignal signal)
    {
        if (signal.Other is not { IsTrigger: false, Body: { } body })
            return;
        // A goon is carried by its belly; its arms and legs follow.
        var goon = Trigger.IsCorrectLayer(signal.Other.Entity, Trigger.EnemyNpcLayer) ? signal.Other.Entity.GetInParents<GoonRagdollHandler>() : null;
        if (goon != null)
        {
            // The goon's own body and its torso both stand for the torso and share one record;
            // signals from other limbs are dropped, or each limb would be carried separately.
            if (body.Entity != goon.Entity && body != goon.Torso)
                return;
            body = goon.Torso;
        }
        var record = _floatingRigidbodies.Find(known => known.Rigidbody == body);
        if (signal.Type == TriggerEventSignal.TriggerType.TriggerExit)
        {
            if (record == null)
                return;
            Release(record);
            _floatingRigidbodies.Remove(record);
        }
        else if (record == null)
            _floatingRigidbodies.Add(new(body, goon));
    }

    public IReadOnlyList<Renderer> GetHideableRenderers() => _hideableRenderers;

    protected override void OnCreated()
    {
        base.OnCreated();
        _hideableRenderers = GetAllInChildren<Renderer>(includeInactive: true);
        // A mesh counts as round, with half the width of its bounds as radius: 4 across gives 2.
        // The 0 of other shapes sends IsInside to the box test.
        _radius = _collider is MeshCollider ? _collider.Bounds.Size.X / 2 : 0;
    }

    protected override void OnEnabled() => ((IHideable)this).AddListener();

    protected override void OnDisabled()
    {
        ((IHideable)this).RemoveListener();
        ReleaseAll();
    }

    protected override void OnStep()
    {
        if (_floatingRigidbodies.Count == 0)
            return;
        // Switched off by a wire, it tells nobody that he has left.
        if (!_collider.IsRunning)
        {
            ReleaseAll();
            return;
        }
        // Who was collected or broken inside never left.
        _floatingRigidbodies.RemoveAll(static record => !Alive(record.Rigidbody) || !record.Rigidbody.IsRunning && record.Goon is not { Entity.ActiveInScene: true });
        // Read in every step, so a moved column takes its heights along. Bounds from 0 to 10 with
        // a TopOffset of 2.5 give 10, 7.5 and 0.
        var box = _collider.Bounds;
        (_topHigherThreshold, _topLowerThreshold, _bottom) = (box.Max.Y, box.Max.Y - _config.TopOffset, box.Min.Y);
        foreach (var record in _floatingRigidbodies)
            Float(record);
    }

    private void Float(FloatingRigidbody record)
    {
        var body = record.Rigidbody;
        var position = body.Position;
        record.PawnMotor?.SetWindTurbineValues(_topHigherThreshold, _topLowerThreshold, _bottom);
        // The height test comes before the ray and keeps its length from going below zero. Nothing
        // here looks at the top, so a body above it is carried until the trigger reports its exit.
        var isInFlow = (!body.IsKinematic || record.Goon != null) && position.Y >= _bottom && IsInside(position) && !IsBlocked(position);
        if (!isInFlow)
        {
            // The record stays in the list, so the body is taken up again once the way is free.
            Release(record);
            return;
        }
        if (record.State == FRState.OutsideFlow)
            Enter(record);
        // A ball's place is its middle, and that never touches the floor.
        var feet = record.PawnMotor == null && record.Collider is { } shape ? shape.Bounds.Min.Y : position.Y;
        // A body thrown up through the column gets no lift until it falls faster than the
        // threshold, comes near the floor or, as a pawn, has just jumped. With a bottom of 0 and
        // the default 0.25, feet at 0.2 are near enough. Only Release ends Floating.
        if (record.State == FRState.InsideFlow && (body.Velocity.Y < _config.DownwardStartFloatingThreshold
                || feet < _bottom + _config.FloorHeightThreshold || record.PawnMotor is { NumFramesSinceLastJump: 0 }))
        {
            record.State = FRState.Floating;
            record.PawnMotor?.SetWindState(PawnMotor.WindState.Floating, exitedFromTop: false);
            if (record.Goon != null)
                record.Goon.Floating = true;
        }
        if (record.PawnMotor != null)
            return;
        var velocity = body.Velocity;
        // The fall is damped before lift is added: below the top section, -10 becomes -9 with the
        // default 0.9 and a Time.Delta of one StepLength, and only then does ApplyAcceleration add
        // to it, up to the cap.
        ApplyDownwardSlowdown(position.Y, _topLowerThreshold, _config, ref velocity);
        if (record.State == FRState.Floating)
            ApplyAcceleration(position.Y, _topLowerThreshold, _topHigherThreshold, _bottom, _config, ref velocity);
        ApplyTurbinesNonVerticalDrag(_config, ref velocity);
        body.Velocity = velocity;
    }

    private void Enter(FloatingRigidbody record)
    {
        record.State = FRState.InsideFlow;
        if (record.PawnMotor is { } pawn)
        {
            pawn.SetWindTurbineConfig(_config);
            pawn.SetWindState(PawnMotor.WindState.InsideWindFlow, exitedFromTop: false);
            OnPawnInsideFlow.Raise();
        }
        else
        {
            if (record.Goon is { Enabled: false } goon)
                goon.Stumble(goon.Get<Body>()!.Velocity);
            (record.Rigidbody.Drag, record.Rigidbody.AngularDrag) = (0, _config.AngularDrag);
            // It tumbles a little, so that it looks light.
            var outwards = (record.Rigidbody.Position - _collider.Bounds.Center).Flat();
            record.Rigidbody.AngularVelocity = Vector3.Cross(outwards, Vector3.UnitY).Unit();
        }
        OnAnythingInsideFlow.Raise();
    }

    private void ReleaseAll()
    {
        foreach (var record in _floatingRigidbodies)
            Release(record);
        _floatingRigidbodies.Clear();
    }

    private void Release(FloatingRigidbody record)
    {
        // A body already let go by Float can still leave the trigger; without this check
        // OnPawnOutsideFlow would be raised twice.
        if (record.State == FRState.OutsideFlow)
            return;
        record.State = FRState.OutsideFlow;
        if (record.PawnMotor is { } pawn)
        {
            pawn.SetWindState(PawnMotor.WindState.OutsideWindFlow, exitedFromTop: pawn.Rigidbody.Position.Y > _topHigherThreshold);
            OnPawnOutsideFlow.Raise();
        }
        else if (Alive(record.Rigidbody))
        {
            if (record.Goon != null)
                record.Goon.Floating = false;
            (record.Rigidbody.Drag, record.Rigidbody.AngularDrag) = (record.Drag, record.AngularDrag);
        }
    }

    private bool IsInside(Vector3 position)
    {
        var box = _collider.Bounds;
        // Height is left out in both cases, by flat distance for a round volume and by the
        // centre's own height for a box; Float tests the bottom itself.
        return _radius > 0 ? (position - box.Center).Flat().Length() <= _radius : box.Contains(position with { Y = box.Center.Y });
    }

    /// <summary>A platform or another moved thing between the body and the turbine takes the wind away.</summary>
    private bool IsBlocked(Vector3 position)
    {
        // The ray goes down to the bottom of the volume, 5 long for a body at 6 over a bottom of
        // 1. Only a kinematic body on a collider other than _base blocks; a floor without a body
        // and loose things do not.
        var count = Physics.RayAll(position, -Vector3.UnitY, _blockerHits, position.Y - _bottom, _config.BlockerLayerMask);
        for (var i = 0; i < count; i++)
            if (_blockerHits[i].Collider != _base && _blockerHits[i].Body is { IsKinematic: true })
                return true;
        return false;
    }
}
