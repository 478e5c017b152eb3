/*
 * Turns the signals of triggers into effects: particles, an authored hook, a turning platform, a
 * carryable sent back, a lever's handle. Each receiver acts in OnTriggerEvent, on a target that is
 * authored or looked up in OnCreated. Particles, platform and a trigger-controlled lever follow
 * the signal's value, while the hook, the respawn and a toggle lever react alike to on and off.
 * Without its particle system, platform or carryable, a receiver ignores the signal.
 */
using Vorn.Project.Platforms;

namespace Vorn.Project.TriggerSystem
{
    public sealed class ParticleSystemTriggerReceiver : TriggerReceiverBase
    {
        [Authored] private ParticleSystem? _particleSystem;

        protected override void OnTriggerEvent(TriggerEventSignal signal)
        {
            if (!Alive(_particleSystem))
                return;
            if (signal.Value)
                _particleSystem.Play();
            else
                _particleSystem.Stop();
        }
    }
}

namespace Vorn.Project.TriggerSystem.Receivers
{
    /// <summary>Whatever a designer wires, on and off alike.</summary>
    public sealed class PrototypingTriggerReceiver : TriggerReceiverBase
    {
        [Authored] private Hook _eventsToTrigger = new();

        protected override void OnTriggerEvent(TriggerEventSignal signal) => _eventsToTrigger.Raise();
    }

    /// <summary>Turns its own platform, or the first one below, unless another is named.</summary>
    public sealed class RotatingPlatformTriggerReceiver : TriggerReceiverBase
    {
        [Authored] private RotatingPlatform? _platform;

        protected override void OnCreated()
        {
            // An authored platform wins, then the search upwards, and only then the one below,
            // which may also be switched off.
            _platform ??= Entity.GetInParents<RotatingPlatform>() ?? GetInChildren<RotatingPlatform>(includeInactive: true);
            base.OnCreated();
        }

        protected override void OnTriggerEvent(TriggerEventSignal signal) => _platform?.SetRotatingState(signal.Value);
    }

    /// <summary>Sends its thing back to where it began.</summary>
    public sealed class CarriableRespawnTriggerReceiver : TriggerReceiverBase
    {
        [Authored] private float _respawnDelay = 0.25f;
        [Authored] private Vector3 _velocity = Vector3.UnitY;

        private CarryableObject? _carriable;

        protected override void OnCreated()
        {
            _carriable = Get<CarryableObject>();
            base.OnCreated();
        }

        protected override void OnTriggerEvent(TriggerEventSignal signal) => _carriable?.OnRespawn(_velocity, _respawnDelay);
    }

    /// <summary>The handle of a lever: it shows the signal, or flips with each one.</summary>
    public sealed class LeverRotationReceiver : TriggerReceiverBase
    {
        public enum LeverVisuals { TriggerControlledLever, ToggleLever }
        public enum LeverState { Up, Down }

        /// <summary>Degrees that the handle goes down.</summary>
        [Authored] public float RotationAngle = 75;
        [Authored] private Transform? _leverHandle;
        [Authored] public LeverVisuals LeverType;
        [Authored] public LeverState LeverPosition;

        private Quaternion _upRotation, _downRotation;

        protected override void OnStarted()
        {
            if (_leverHandle == null)
                return;
            // The pose at the start counts as up, whatever LeverPosition says, so the handle must
            // be authored raised. Down is that pose turned by RotationAngle about its local x
            // axis.
            _upRotation = _leverHandle.LocalRotation;
            _downRotation = _upRotation * Angles.ToRotation(RotationAngle, 0, 0);
            // Only a toggle lever starts from its authored position; a trigger-controlled one
            // stays raised until a signal comes.
            if (LeverType == LeverVisuals.ToggleLever && LeverPosition == LeverState.Down)
                _leverHandle.LocalRotation = _downRotation;
        }

        protected override void OnTriggerEvent(TriggerEventSignal signal)
        {
            // A toggle lever ignores the value: from Up, signals of true and true lead to Down and
            // then Up again.
            var isDown = LeverType == LeverVisuals.ToggleLever ? LeverPosition == LeverState.Up : signal.Value;
            LeverPosition = isDown ? LeverState.Down : LeverState.Up;
            if (Alive(_leverHandle))
                _leverHandle.LocalRotation = isDown ? _downRotation : _upRotation;
        }
    }
}
