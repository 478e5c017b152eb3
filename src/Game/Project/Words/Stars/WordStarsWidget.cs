using System.Collections;

namespace Vorn.Project;

/// <summary>Word stars in a row: the won ones shine, the others wait. It counts for who can't read a number yet.</summary>
public sealed class WordStarsWidget : Component
{
    [Authored] private Sprite? _activeStar;
    [Authored] private Sprite? _inactiveStar;
    [Authored] private List<Image> _stars = [];
    [Authored] private float _highlightActivationDelay = 0.3f;
    [Authored] private Transform? _effectAnchor;
    [Authored] private AudioEvent? _newStarAudio;
    [Authored] public Hook OnHighlightStarted = new();

    /// <summary>A shorter row. False when it would have to be longer than it is.</summary>
    public bool TrySetLength(int length)
    {
        foreach (var (i, star) in _stars.Index())
            star.Entity.SetActive(i < length);
        return length <= _stars.Count;
    }

    public void SetStars(int won)
    {
        foreach (var (i, star) in _stars.Index())
            star.Sprite = i < won ? _activeStar : _inactiveStar;
    }

    /// <param name="total">At least 1; the last of them lights up a little later than the others.</param>
    public void HighlightLastStar(int total)
    {
        total = Math.Min(total, _stars.Count);
        SetStars(total - 1);
        Start(Highlight(total));
    }

    private IEnumerator Highlight(int total)
    {
        yield return null;
        _newStarAudio?.PlayOneShot();
        // The row may not have found its places yet.
        ObjectUtilities.RebuildUiLayout(Entity);
        if (_effectAnchor != null)
            _effectAnchor.Position = _stars[total - 1].Transform.Position;
        OnHighlightStarted.Raise();
        yield return Wait.Seconds(_highlightActivationDelay);
        SetStars(total);
    }
}
