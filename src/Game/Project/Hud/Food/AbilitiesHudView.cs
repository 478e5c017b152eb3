/*
 * Mirrors the running abilities as widgets. Construct subscribes to the controller, whose events
 * create and fill a widget on activation and destroy it on removal, while OnFrame watches the time
 * left and starts the flash.
 */
namespace Vorn.Project;

/// <summary>A badge for every ability that runs. It flashes when the ability is about to end.</summary>
public sealed class AbilitiesHudView : Component
{
    [Authored] private Transform _layout = null!;
    [Authored] private AbilityDisplayWidget _abilityDisplayWidgetTemplate = null!;
    [Authored] private float _doTimeoutFlashAtTimeLeft = 0.5f;

    private readonly Dictionary<AbilityInstance, AbilityDisplayWidget> _abilityDisplays = [];
    private readonly HashSet<AbilityInstance> _abilitiesTimingOut = [];

    /// <summary>
    /// To be called once: a second call would subscribe again and make two badges for one ability.
    /// </summary>
    public void Construct(AbilityController abilityController)
    {
        abilityController.OnAbilityActivated += ability =>
        {
            var display = Instantiate(_abilityDisplayWidgetTemplate, _layout);
            display.Populate(ability.Config.IconReference);
            _abilityDisplays[ability] = display;
        };
        abilityController.OnAbilityRemoved += ability =>
        {
            // Forgotten on removal, so that the same instance can flash again if it is activated
            // anew.
            _abilitiesTimingOut.Remove(ability);
            if (_abilityDisplays.Remove(ability, out var display))
                Destroy(display.Entity);
        };
    }

    protected override void OnFrame()
    {
        // Add returns false for an ability already in the set, so the flash starts once. If 0.48
        // seconds are left when the limit of 0.5 is passed, it lasts 0.48 seconds.
        foreach (var (ability, display) in _abilityDisplays)
            if (ability.TimeLeft < _doTimeoutFlashAtTimeLeft && _abilitiesTimingOut.Add(ability))
                display.DoTimeoutFlash(ability.TimeLeft);
    }
}

public sealed class AbilityDisplayWidget : Component
{
    [Authored] private SpriteLoaderAsync _spriteLoader = null!;
    [Authored] private ImageColorFlasher _timeoutFeedback = null!;

    public void Populate(AssetRef<Sprite> icon) => _spriteLoader.LoadSprite(icon);

    public void DoTimeoutFlash(float duration) => _timeoutFeedback.FlashForSeconds(duration);
}
