/*
 * Hangs the posters once, in OnCreated, and afterwards only shows, fades or drops them. The number
 * of posters, their templates, offsets and tilt come from _random, which is seeded by the wall's
 * position, so an added, removed or reordered draw changes what follows it. Fall moves the posters
 * and fades them together, then hides the entity and restores both for the next showing.
 */
namespace Vorn.Project;

/// <summary>Covers a wall with posters that forbid what is fun. The same wall looks the same on every visit.</summary>
public sealed class PropagandaSpawner : Component
{
    private const float FallSeconds = 0.4f, FallHeight = 260;

    [Authored] private UiRect _propagandaParent = null!;
    [Authored] private PropagandaSpawnerConfig _config = null!;
    [Authored] private EaseConfig _fadeEaseConfig = new();

    private readonly List<PropagandaSpawnpoint> _spawnedPosters = [];
    private List<Graphic> _pictures = [];
    private Random _random = null!;
    private Sequence? _currentFadeTween;

    public void SetAlpha(float alpha)
    {
        // A fade left running would go on changing the colours set here.
        _currentFadeTween?.Kill();
        foreach (var picture in _pictures)
            picture.Color = picture.Color.WithAlpha(alpha);
    }

    public void StartFade(bool fadeOut, Action? onDone)
    {
        _currentFadeTween?.Kill();
        _currentFadeTween = new Sequence(this);
        // All pictures are inserted at time 0 and so fade together; the callback is appended and
        // runs after them.
        foreach (var picture in _pictures)
            _currentFadeTween.Insert(0, _fadeEaseConfig.ApplyTo(picture.TweenAlpha(fadeOut ? 0 : 1, _fadeEaseConfig.Duration)));
        _currentFadeTween.Append(() => onDone?.Invoke());
    }

    /// <summary>The child has torn them down; new ones will hang in their places.</summary>
    public void Fall()
    {
        if (!Entity.ActiveInScene)
            return;
        foreach (var poster in _spawnedPosters)
        {
            var (frame, place, turn) = (poster.PosterParent.Transform, poster.PosterParent.Transform.LocalPosition, poster.PosterParent.Transform.LocalAngles);
            frame.TweenLocalPosition(place - new Vector3(0, FallHeight, 0), FallSeconds).Eased(Ease.InQuad);
            frame.TweenLocalAngles(new(0, 0, turn.Z * 5), FallSeconds).Eased(Ease.InQuad);
            // The wait of 0.45 seconds outlasts the fall of 0.4, so the tweens have ended and
            // cannot overwrite the place and turn being restored.
            Tweens.After(FallSeconds + 0.05f, () => (frame.LocalPosition, frame.LocalAngles) = (place, turn), poster);
        }
        StartFade(fadeOut: true, () =>
        {
            Entity.SetActive(false);
            // Done once the entity is hidden, so the posters are opaque when it is switched on
            // again.
            SetAlpha(1);
        });
    }

    protected override void OnCreated()
    {
        // Coordinates are rounded to tenths, so 1.2 and 1.23 give the same seed, while moving a
        // wall further changes its posters.
        _random = new(HashCode(Transform.Position));
        SpawnPosters(_config.PropagandaSpawnSettings);
        // Collected after spawning, so that the new posters are included in fades.
        _pictures = _propagandaParent.Entity.GetAllInChildren<Graphic>(includeInactive: true);
    }

    /// <summary>Not the runtime's own, which changes from start to start.</summary>
    private static int HashCode(Vector3 at) => ((int)MathF.Round(at.X * 10) * 397 ^ (int)MathF.Round(at.Y * 10)) * 397 ^ (int)MathF.Round(at.Z * 10);

    private void SpawnPosters(PropagandaSpawnSettings settings)
    {
        var rate = RandomUtilities.RollTable(_random, [.. settings.PosterSpawnRates], static setting => setting.Weight);
        // The upper bound of Next is exclusive; the + 1 lets the maximum itself be drawn.
        var count = _random.Next(rate.MinAmountOfPosters, rate.MaxAmountOfPosters + 1);
        for (var i = 0; i < count; i++)
            _spawnedPosters.Add(Instantiate(_config.PropagandaPosterTemplates[_random.Next(_config.PropagandaPosterTemplates.Count)], _propagandaParent.Transform));
        RandomUtilities.ShuffleInPlace(_spawnedPosters, _random);
        var depths = Enumerable.Range(0, count).ToList();
        // Each poster gets an equal slot, centred on the parent: a size of 500 with a padding of
        // 50 leaves 400, so 4 posters hang at -150, -50, 50 and 150.
        var width = _propagandaParent.Size.X - 2 * settings.XPadding;
        for (var i = 0; i < count; i++)
        {
            var depth = RandomUtilities.RandomElement(depths);
            // Removed once used, so no two posters are given the same depth.
            depths.Remove(depth);
            Hang(_spawnedPosters[i], width / count * (i + 0.5f) - width / 2, depth, settings);
        }
    }

    private void Hang(PropagandaSpawnpoint poster, float x, int depth, PropagandaSpawnSettings settings)
    {
        poster.RectTransform.Transform.LocalPosition = new(x, 0, 0);
        if (poster.OptionalScaler is { } scaler && scaler.MaxScale > scaler.MinScale)
            scaler.MultiplyScale(scaler.MinScale + (scaler.MaxScale - scaler.MinScale) / 10 * (_random.Next(10) + 1));
        var frame = poster.PosterParent.Transform;
        // The offset is added to the template's own position, while the tilt replaces its angle.
        frame.LocalPosition += new Vector3(Draw(settings.MaxXOffset), Draw(settings.MaxYOffset), 0);
        frame.LocalAngles = new(0, 0, Draw(settings.MaxRotationDegrees));
        // What comes later among its siblings lies above.
        poster.Transform.SiblingIndex = depth;
        if (poster.SplatTransform is not { } splat)
            return;
        // Taken out of the poster, the splat stays on the wall when the poster falls, yet it still
        // fades, being under the parent whose pictures are collected.
        splat.SetParent(_propagandaParent.Transform, keepWorldPlacement: true);
        splat.SiblingIndex = 0;
    }

    /// <summary>
    /// Gives whole numbers with the upper end left out: 3 yields -3 to 2. A negative value would
    /// make Next throw.
    /// </summary>
    private int Draw(int most) => most == 0 ? 0 : _random.Next(-most, most);
}
