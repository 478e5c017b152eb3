/*
 * Works out the next pitch and yaw of a search light while older aims fade out and the newest
 * fades in. AddBlendTarget moves the current aim to the fading list, and GetBlendedRotation lets
 * each aim pull the angles in turn, by its weight. The weights are shares of one whole: the
 * current aim gets what the fading ones leave over.
 */
namespace Vorn.Project.LookAtSpotLight;

public sealed partial class Spot
{
    /// <summary>The aim in force, and those that it takes over from.</summary>
    internal sealed class BlendTargets(LookAtSpotRotationConstraintsConfig config)
    {
        private readonly List<BlendTarget> _blends = [];
        private ISpotBehaviour? _current;

        public bool IsReady => _current != null;

        public void AddBlendTarget(ISpotBehaviour behaviour)
        {
            // The outgoing aim starts with the weight it had, not with 1, so that the sum stays at
            // 1. If the others still hold 0.4, its timeout starts 40 percent in and its weight is
            // 0.6. Without a blend time the old aim is simply dropped.
            if (_current != null && config.BlendTimeInSeconds > 0)
                _blends.Add(new(_current, config.BlendTimeInSeconds * _blends.Sum(static blend => blend.Weight), config.BlendTimeInSeconds));
            _current = behaviour;
        }

        public void Clear()
        {
            _blends.Clear();
            _current = null;
        }

        /// <summary>One frame further from the angles of now, pitch and yaw.</summary>
        public Vector2 GetBlendedRotation(Vector2 angles, float deltaTime)
        {
            var sum = 0f;
            // Backwards, so that removing an entry doesn't shift those still to come.
            for (var i = _blends.Count - 1; i >= 0; i--)
            {
                var (blend, weight) = (_blends[i], _blends[i].Weight);
                angles = EulerXY(blend.SpotBehaviour, angles, weight, deltaTime);
                sum += weight;
                // This also moves the timeout on, so it must run once a frame and after the weight
                // was read.
                if (blend.IsExpired(deltaTime))
                    _blends.RemoveAt(i);
            }
            if (sum < 0)
                Log.Error("accBlend < 0.0f");
            // Rounding alone is no fault.
            if (sum > 1 + 1e-4f)
                Log.Error("accBlend > 1.0f");
            // Needs a current aim, so callers check IsReady first.
            return EulerXY(_current!, angles, 1 - sum, deltaTime);
        }

        private Vector2 EulerXY(ISpotBehaviour behaviour, Vector2 from, float weight, float deltaTime)
        {
            var wanted = behaviour.GetEulerXY();
            var share = Math.Clamp(weight, 0, 1);
            // Eases the weight in and out: 0.25 becomes about 0.16, while 0, 0.5 and 1 stay as
            // they are.
            share = share * share * (3 - 2 * share);
            var to = ClampToConstraints(new(
                UpdateWithFixedSpeed(from.X, wanted.X, share, config.MaxPitchRotationSpeedDegreesPerSecond * deltaTime),
                UpdateWithFixedSpeed(from.Y, wanted.Y, share, config.MaxYawRotationSpeedDegreesPerSecond * deltaTime)));
            return new(from.X + share * Angles.Between(from.X, to.X), from.Y + share * Angles.Between(from.Y, to.Y));
        }

        private static float UpdateWithFixedSpeed(float from, float to, float share, float most)
        {
            var way = share * share * Angles.Between(from, to);
            // At 60 degrees a second and a frame of 0.02 s, no more than 1.2 degrees either way.
            return from + Math.Clamp(way, -most, most);
        }

        /// <summary>
        /// Up is negative pitch, so the up limit is the lower bound; the MathF.Max keeps the upper
        /// bound from falling below it, which would make Clamp throw. A yaw of 90 allows -45 to 45.
        /// </summary>
        private Vector2 ClampToConstraints(Vector2 angles) => new(
            Math.Clamp(angles.X, config.MaxPitchUpDegrees, MathF.Max(config.MaxPitchUpDegrees, config.MaxPitchDownDegrees)),
            config.MaxYawDegrees < 360 ? Math.Clamp(angles.Y, -config.MaxYawDegrees / 2, config.MaxYawDegrees / 2) : angles.Y);

        /// <summary>Loses its weight over the timeout.</summary>
        private sealed class BlendTarget
        {
            private readonly DeltaTimeTimeout _deltaTimeTimeout;

            public BlendTarget(ISpotBehaviour behaviour, float timeOffset, float timeout)
            {
                (SpotBehaviour, _deltaTimeTimeout) = (behaviour, new(timeout));
                _deltaTimeTimeout.Evaluate(timeOffset);
            }

            public ISpotBehaviour SpotBehaviour { get; }
            public float Weight => 1 - _deltaTimeTimeout.CompletionPercentage;

            public bool IsExpired(float deltaTime) => _deltaTimeTimeout.Evaluate(deltaTime);
        }
    }
}
