/*
 * Loads the model for one kind of gear and remembers what was last loaded. Load picks the gear and
 * its reference, gives up the previous load and starts a new one through Begin; if that fails it
 * tries the fallback's model once, and Finish records the result and calls back. PawnModel keeps
 * one instance per slot.
 */
namespace Vorn.Project.Pawn;

public sealed partial class PawnModel
{
    /// <summary>
    /// One slot of gear on its way: the latest request wins, whatever order the loads end in,
    /// and a piece that can't be loaded gives way to its fallback.
    /// </summary>
    private sealed class AssetHandle<TGear, TModel> where TGear : GearItemConfigBase<TModel> where TModel : class
    {
        private AssetHandle<TModel>? _operationHandle;
        private TGear? _requested;

        public AssetRef<TModel>? RuntimeKey { get; private set; }
        public TGear? Gear { get; private set; }
        public TModel? Model { get; private set; }
        public bool IsLoading => _operationHandle is { Done: false };
        public bool IsLoaded => Model != null && !IsLoading;

        /// <param name="done">Called for every end of the newest request, also a failed one, with the model if there is one.</param>
        public void Load(TGear? gear, TGear? fallback, AssetRef<TModel>? referenceOverride, Action<TGear, TModel?> done)
        {
            if (gear == null)
            {
                Log.Info("Setting fallback gear");
                gear = fallback;
            }
            // With neither gear nor fallback nothing changes and done isn't called.
            if (gear == null)
            {
                Log.Error("Unable to set null gear");
                return;
            }
            // A repeat of the gear already loading or loaded starts nothing and makes no callback.
            if (_requested == gear)
                return;
            var reference = referenceOverride ?? gear.ModelConfigReference;
            _requested = gear;
            SafeRelease();
            // Two items may share a model; then only Gear changes.
            if (RuntimeKey == reference)
            {
                Log.Info($"Requested {typeof(TGear).Name} with id {gear.ItemId} was already loaded, bailing!");
                Gear = gear;
                return;
            }
            Begin(reference, gear, loaded =>
            {
                // A fallback model is recorded under the gear asked for: Gear and done name the
                // requested item, RuntimeKey the reference really loaded.
                if (loaded != null)
                    Finish(reference, loaded);
                else if (fallback is { } other && other.ModelConfigReference != reference)
                    Begin(other.ModelConfigReference, gear, second => Finish(other.ModelConfigReference, second));
                else
                    Finish(reference, null);
            });

            void Finish(AssetRef<TModel> shown, TModel? model)
            {
                // After a failure _requested goes back to the gear last loaded, so asking for the
                // failed one again starts a new attempt.
                if (model != null)
                    (RuntimeKey, Gear, Model) = (shown, gear, model);
                else
                    _requested = Gear;
                done(gear, model);
            }
        }

        public void SafeRelease()
        {
            _operationHandle?.Release();
            _operationHandle = null;
        }

        private void Begin(AssetRef<TModel> reference, TGear gear, Action<TModel?> done)
        {
            _operationHandle = reference.Load();
            _operationHandle.OnCompleted(handle =>
            {
                if (!handle.Succeeded)
                    Log.Error($"Unable to load model asset in '{gear.ItemId}' for key '{reference.Key}'");
                done(handle.Result);
            });
        }
    }
}
