/*
 * Switches a wall between its looks: SetPropaganda, SetWordGraffiti, ApplyCharacterGraffiti and
 * SetFriendlyGraffiti turn some parts on and others off, and leave posters and pictures to the two
 * spawners. The word on show is remembered in _word, so that it is not built twice, and
 * ClearGraffiti forgets it. SetPhase works apart from these looks and chooses the hooks and price
 * signs that fit the mission's phase.
 */
namespace Vorn.Project;

/// <summary>What is seen of a wall: posters, fresh paint, a word, a picture, and the sign above it.</summary>
public sealed class GraffitiObjectGraphics : Component
{
    [Authored] private GraffitiView _graffiti = null!;
    [Authored] private GraffitiViewCollectionConfig _graffitiViewCollection = null!;

    /// <summary>Below a word; pictures need nothing.</summary>
    [Authored] private List<Entity> _hasGraffitiObjects = [];
    [Authored] private List<Entity> _noGraffitiObjects = [];
    [Authored] private PulseBehaviour _graffitiBackground = null!;
    [Authored] private WorldArMarker _worldArMarker = null!;
    [Authored] private IconValueView _priceView = null!;
    [Authored] private Entity _priceViewRoot = null!;
    [Authored] private VirtualCamera _cam = null!;
    [Authored] private PropagandaSpawner _propagandaSpawner = null!;
    [Authored] private FriendlyGraffitiSpawner _friendlyGraffitiSpawner = null!;
    [Authored] private List<GraffitiObjectPhaseToVisualsSettings> _graffitiObjectPhaseToVisualsSettings = [];

    /// <summary>One for afar, one for near by.</summary>
    [Authored] private List<WorldArMarkerIconView> _priceViewArMarkerIconView = [];
    [Authored] private Image? _priceViewImage;
    [Authored] private List<ParticleSystem> _inWorldGraffitiCloudParticles = [];
    [Authored] private GraffitiObjectPhaseData _defaultPhaseData = new();
    [Authored] private GraffitiObjectPhaseData _paddingPhaseData = new();
    [Authored] private GraffitiObjectPhaseData _finalPhaseData = new();

    /// <summary>
    /// Null while no word is shown. It has to be reset whenever the word is hidden, or
    /// SetWordGraffiti would take the same word for one already on show and not bring it back.
    /// </summary>
    private string? _word;

    public int TemplateCount => _graffitiViewCollection.TemplateCount;

    /// <summary>None before the first change of phases.</summary>
    public GraffitiObjectPhaseData? CurrentPhaseOrNull { get; private set; }
    public WorldArMarker WorldArMarker => _worldArMarker;
    public IconValueView PriceView => _priceView;

    public void SetPriceViewVisible(bool visible)
    {
        if (_priceViewRoot.Active != visible)
            _priceViewRoot.SetActive(visible);
    }

    public void EnablePropagandaSpawner(bool enabled)
    {
        _propagandaSpawner.Entity.SetActive(enabled);
        // This also stops a fade still under way, so posters that are shown again while they fall
        // become opaque.
        if (enabled)
            _propagandaSpawner.SetAlpha(1);
    }

    /// <summary>
    /// EnablePropagandaSpawner(false) hides the posters at once; this lets them fall and fade,
    /// after which the spawner switches its own entity off.
    /// </summary>
    public void TearPostersDown() => _propagandaSpawner.Fall();

    public void SetFriendlyGraffitiEnabledState(bool enabled) => _friendlyGraffitiSpawner.Entity.SetActive(enabled);

    /// <summary>
    /// The two lists are set to opposite states. A thing listed in both would follow the second, as
    /// that is set last.
    /// </summary>
    public void HideObjects(bool hasGraffiti)
    {
        _noGraffitiObjects.ForEach(thing => thing.SetActive(!hasGraffiti));
        _hasGraffitiObjects.ForEach(thing => thing.SetActive(hasGraffiti));
    }

    public void EnableGraffitiBackground(bool enabled)
    {
        _graffitiBackground.Entity.SetActive(enabled);
        if (enabled)
            _graffitiBackground.DoPulse();
    }

    /// <summary>
    /// Posters and finished pictures are left as they are, so each caller switches the two spawners
    /// itself.
    /// </summary>
    public void ClearGraffiti()
    {
        _word = null;
        HideObjects(hasGraffiti: false);
        _graffiti.Entity.SetActive(false);
        EnableGraffitiBackground(false);
    }

    public void SetPropaganda()
    {
        ClearGraffiti();
        EnablePropagandaSpawner(true);
        SetFriendlyGraffitiEnabledState(false);
    }

    public void SetWordGraffiti(string word, string? secondaryWord, WordActivityType activity, int styleIndex)
    {
        EnablePropagandaSpawner(false);
        HideObjects(hasGraffiti: true);
        // Only the word is compared: while it stays the same, the view keeps the letters, second
        // word and activity it was first given.
        if (word == _word)
            return;
        _word = word;
        _graffiti.Entity.SetActive(true);
        _graffiti.ApplyConfig(_graffitiViewCollection.GetGraffitiViewConfig(styleIndex), word, secondaryWord, activity);
    }

    public void ApplyCharacterGraffiti(Entity? template)
    {
        // This comes before anything is switched, so without a template the wall keeps its present
        // look.
        if (template == null)
        {
            Log.Warning("There is no character graffiti to paint.", this);
            return;
        }
        EnablePropagandaSpawner(false);
        ClearGraffiti();
        SetFriendlyGraffitiEnabledState(true);
        _friendlyGraffitiSpawner.SpawnSpecificGraffiti(template);
    }

    public void SetFriendlyGraffiti()
    {
        ClearGraffiti();
        EnablePropagandaSpawner(false);
        SetFriendlyGraffitiEnabledState(true);
        _friendlyGraffitiSpawner.SpawnRandomFriendlyGraffiti();
    }

    public void TriggerInWorldGraffitiCloud()
    {
        // A missing or destroyed effect is reported and passed over, and the others still play.
        foreach (var particles in _inWorldGraffitiCloudParticles)
            if (Alive(particles))
                particles.Play();
            else
                Log.Error("GraffitiObjectGraphics has a null in world graffiti particle effect!", this);
    }

    /// <summary>
    /// Hooks and signs are looked up separately. A phase without signs in the settings still
    /// changes CurrentPhaseOrNull, but logs an error and leaves the old sprites; a value outside
    /// the three named phases keeps the former hooks.
    /// </summary>
    public void SetPhase(GraffitiObjectSystemPhase phase)
    {
        CurrentPhaseOrNull = phase switch
        {
            GraffitiObjectSystemPhase.Default => _defaultPhaseData,
            GraffitiObjectSystemPhase.Padding => _paddingPhaseData,
            GraffitiObjectSystemPhase.Final => _finalPhaseData,
            _ => CurrentPhaseOrNull,
        };
        if (_graffitiObjectPhaseToVisualsSettings.Find(settings => settings.Phase == phase)?.GraffitiObjectPriceViewConfig is not { } signs)
        {
            Log.Error($"Didnt find any view settings for {phase}! Please double check config!", this);
            return;
        }
        foreach (var view in _priceViewArMarkerIconView)
        {
            view.SetDefaultSprite(signs.PriceViewDefaultSprite);
            view.SetHighlightedSprite(signs.PriceViewHighlightedSprite);
        }
        if (_priceViewImage != null)
            _priceViewImage.Sprite = signs.PriceViewSprite;
    }

    public void EnableCamera(bool enabled) => _cam.Enabled = enabled;

    protected override void OnCreated()
    {
        _graffitiBackground.Entity.SetActive(false);
        // A word may have been set before this runs, and its view must then stay visible.
        _graffiti.Entity.SetActive(_word != null);
    }
}
