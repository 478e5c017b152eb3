/*
 * Measures how far the beam gets before the occluding plane, and gives the light its layers only
 * when the main camera can see the lit spot from near enough. The camera reports itself through
 * OnCameraWillRenderBeam, and Update uses that report once and then forgets it.
 */
namespace Vorn.Project.LookAtSpotLight;

public sealed partial class Spot
{
    /// <summary>Ends the light where something is in its way, and spares the light that nobody sees.</summary>
    internal sealed class DynamicRangeManager
    {
        private readonly BeamOcclusion _beamOcclusion;
        private readonly Light _spotLight;
        private readonly LayerMask _spotLightCullingMaskDefault;
        private readonly float _enableSpotLightBeamHitToCameraDistance;
        private Camera? _cam;

        public DynamicRangeManager(BeamOcclusion beamOcclusion, Light spotLight, float enableSpotLightBeamHitToCameraDistance)
        {
            (_beamOcclusion, _spotLight, _enableSpotLightBeamHitToCameraDistance) = (beamOcclusion, spotLight, enableSpotLightBeamHitToCameraDistance);
            (_spotLightCullingMaskDefault, Range) = (spotLight.Layers, spotLight.Range);
            // The authored mask was stored just before, so the light stays dark until Update finds
            // it seen.
            spotLight.Layers = LayerMask.None;
        }

        public float Range { get; private set; }

        /// <summary>The camera of the game only: maps and portraits don't count.</summary>
        public void OnCameraWillRenderBeam(Camera camera)
        {
            if (camera == Camera.Main)
                _cam = camera;
        }

        public void Update()
        {
            var (plane, origin, direction) = (_beamOcclusion.PlaneWS, _spotLight.Position, _spotLight.Transform.Forward);
            var slope = Vector3.Dot(plane.Normal, direction);
            // Where the beam meets the plane. From the origin along +Z to a wall at z = 5 with
            // normal (0, 0, -1), D is 5 and the slope -1, so (0 - 5) / -1 = 5. A slope of 0, as
            // without a surface, gives 0 and so the full range.
            var distance = ComparisonUtilities.TolerantEquals(slope, 0) ? 0 : (-Vector3.Dot(plane.Normal, origin) - plane.D) / slope;
            Range = distance > 0 ? distance : _spotLight.Range;
            _spotLight.Layers = IsSeen(plane, origin + direction * Range) ? _spotLightCullingMaskDefault : LayerMask.None;
            // The camera must report again before the next Update, or the light goes dark.
            _cam = null;
        }

        private bool IsSeen(in Plane plane, Vector3 lit)
        {
            if (!Alive(_cam))
                return false;
            var eye = _cam.Transform.Position;
            // Without a surface nothing hides the light from behind.
            return (plane.Normal == default || Vector3.Dot(plane.Normal, eye) + plane.D > 0)
                && Vector3.Distance(eye, lit) <= _enableSpotLightBeamHitToCameraDistance;
        }
    }
}
