using System.Collections;

namespace Vorn.Project;

/// <summary>A row of stars, the earned ones bright; the newest arrives with a sound.</summary>
public sealed class WordStarsWidget : Component
{
    [Authored] private Sprite _activeStar = null!;
    [Authored] private Sprite _inactiveStar = null!;
    [Authored] private List<Image> _stars = [];

    /// <summary>Seconds until the new star is bright: its effect comes first.</summary>
    [Authored] private float _highlightActivationDelay = 0.3f;
    [Authored] private Hook _onHighlightStarted = new();
    [Authored] private Transform? _effectAnchor;
    [Authored] private AudioEvent? _newStarAudioEvent;

    public void SetStars(int count)
    {
        for (var i = 0; i < _stars.Count; i++)
            _stars[i].Sprite = i < count ? _activeStar : _inactiveStar;
    }

    public void HighlightLastStar(int total)
    {
        SetStars(total - 1);
        total = Math.Min(total, _stars.Count);
        if (total < 1)
            return;
        UIAudioManager.Instance?.PlayOneShotEvent(_newStarAudioEvent, interruptGroup: false);
        if (_effectAnchor != null)
            _effectAnchor.Position = _stars[total - 1].Transform.Position;
        _onHighlightStarted.Raise();
        Start(Light(_stars[total - 1]));
    }

    private IEnumerator Light(Image star)
    {
        yield return Wait.Seconds(_highlightActivationDelay);
        star.Sprite = _activeStar;
    }
}
