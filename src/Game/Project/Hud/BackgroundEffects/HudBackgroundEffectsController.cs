/*
 * Counts how often each effect has been asked for and keeps a single instance while the count is
 * above zero. Requests arrive as BackgroundEffectEvent: Create raises the count, Remove lowers it,
 * and the Remove that brings it to zero destroys the instance. The events for loading an area or
 * going to the hubworld clear everything, whatever the counts are.
 */
namespace Vorn.Project;

/// <summary>Keeps one of each effect for as long as somebody has asked for it and not taken that back. Going elsewhere ends them all.</summary>
public sealed class HudBackgroundEffectsController : Component
{
    private readonly Dictionary<HudBackgroundEffectConfig, BackgroundEffectState> _activeBackgroundEffects = [];
    private readonly Listening _listening = new();

    private sealed class BackgroundEffectState(Entity instance)
    {
        private int _count;

        public Entity Instance => instance;
        public bool CanRemove => _count <= 0;
        public void Increment() => _count++;
        public void Decrement() => _count--;
    }

    protected override void OnCreated()
    {
        _listening.To<BackgroundEffectEvent>(OnBackgroundEffect);
        _listening.To<LoadAreaEvent>(_ => Clear());
        _listening.To<LoadAreaWithActivityEvent>(_ => Clear());
        _listening.To<RequestGoToHubworldEvent>(_ => Clear());
        _listening.To<GoToHubworldEvent>(_ => Clear());
    }

    protected override void OnRemoved() => _listening.Dispose();

    private void OnBackgroundEffect(BackgroundEffectEvent request)
    {
        var config = request.HudBackgroundEffectConfig;
        var isActive = _activeBackgroundEffects.TryGetValue(config, out var effect);
        switch (request.BackgroundEffectCommand)
        {
            case BackgroundEffectCommand.Create:
                // The first request builds the instance with a count of 0, and the Increment below
                // applies to first and later requests alike. Create, Create, Remove, Remove gives
                // 1, 2, 1, 0, with one instance throughout.
                if (!isActive)
                    _activeBackgroundEffects[config] = effect = new(Instantiate(config.BackgroundEffect, Transform));
                effect!.Increment();
                break;
            // A Remove that comes after Clear has ended the effect lands here; it is logged and
            // changes no count.
            case BackgroundEffectCommand.Remove when !isActive:
                Log.Warning($"Active background effect does not exist. Type: {config.Name}");
                break;
            case BackgroundEffectCommand.Remove:
                effect!.Decrement();
                if (!effect.CanRemove)
                    break;
                Destroy(effect.Instance);
                // The entry has to go with the instance, or the next Create would count up on a
                // destroyed entity.
                _activeBackgroundEffects.Remove(config);
                break;
        }
    }

    private void Clear()
    {
        foreach (var effect in _activeBackgroundEffects.Values)
            Destroy(effect.Instance);
        _activeBackgroundEffects.Clear();
    }
}
