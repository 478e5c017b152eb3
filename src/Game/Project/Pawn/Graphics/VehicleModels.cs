namespace Vorn.Project
{
    /// <summary>Root of a vehicle that a character rides.</summary>
    public sealed class PawnVehicleModel : Component
    {
        private Transform? _scaleSource;

        public void SetRenderersLayer(int layer) => Pawn.VehicleLayers.Set(this, layer);

        /// <summary>Stretches with the character that rides it.</summary>
        public void FollowScaleOf(Transform? source) => _scaleSource = source;

        protected override void OnLateFrame()
        {
            if (Alive(_scaleSource))
                Transform.LocalScale = _scaleSource.LocalScale;
        }
    }
}

namespace Vorn.Project.Pawn
{
    /// <summary>Root of a vehicle that stands beside the character in menus.</summary>
    public sealed class MenuVehicleModel : Component
    {
        /// <summary>Where the vehicle stands.</summary>
        [Authored] public Transform MeshFilter = null!;
        [Authored] public FigureRenderer? MeshRenderer;

        public void Show(FigureMesh? mesh, List<Material> materials)
        {
            if (MeshRenderer == null)
                return;
            MeshRenderer.Materials = materials;
            MeshRenderer.Mesh = mesh;
        }

        public void SetRenderersLayer(int layer) => VehicleLayers.Set(this, layer);
    }

    internal static class VehicleLayers
    {
        public static void Set(Component root, int layer)
        {
            foreach (var renderer in root.GetAllInChildren<Renderer>())
                renderer.Entity.Layer = layer;
        }
    }
}
