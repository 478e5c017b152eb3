/*
 * Lays out a fixed number of places along one or more path segments and shows a count by switching
 * prepared things on at those places. Construct works out the places, InstantiateObjects then
 * makes the hidden things for them, and SetSpawnedCount starts the Fill routine that shows the old
 * count and lets the new things follow with pauses and notes. Place number i belongs to thing
 * number i in each list, so the calls must come in that order.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>A part of the way along which things stand.</summary>
[AuthoredRecord]
public sealed class PathSegmentCurve
{
    public SplinePath Segment = null!;

    /// <summary>Size over the way; none leaves it as it is.</summary>
    public Curve? ScaleCurve;

    /// <summary>From the far end.</summary>
    public bool Reverse;
}

/// <summary>Shows a number as a line of things: what was there stands at once, what is new appears one after the other, each with a higher note.</summary>
public sealed class ObjectPathSpawner : Component
{
    public enum SpawnStrategy { Swap = 0, Queue = 1 }
    public enum FillStrategy { Fill = 0, Spread = 1 }

    /// <summary>The last thing of a line takes the highest note.</summary>
    private const int Notes = 28;

    /// <summary>
    /// The frequency ratio of one semitone, the twelfth root of two: twelve of them double the
    /// pitch.
    /// </summary>
    private const float Semitone = 1.05946f;
    /// <summary>
    /// Semitones above the octave's first note for the seven steps of the scale.
    /// </summary>
    private static readonly int[] Scale = [0, 2, 4, 6, 7, 9, 11];

    [Authored] private Entity _fillTemplate = null!;
    [Authored] private Entity? _existingFillTemplate;
    /// <summary>Empty places stand from the beginning, or follow when all else has appeared.</summary>
    [Authored] private SpawnStrategy _spawnStrategy;
    /// <summary>One part of the way after the other, or all of them in turn.</summary>
    [Authored] private FillStrategy _fillStrategy;
    [Authored] private Entity? _emptySpaceTemplateOrNull;
    [Authored] private PathSegmentCurve[] _pathSegments = [];
    [Authored] private float _fixedFillTime = 1.5f;
    [Authored] private bool _totallyFilledTriggerDelay;
    [Authored] private float _minimumTimeBetweenFillSpawns = 0.01f;
    [Authored] private float _minimumTimeBetweenEmptySpawns;
    [Authored] private Hook _totallyFilled = new();
    [Authored] private Hook _initiallyFilled = new();
    [Authored] private bool _playAudio;
    /// <summary>One for three semitones, the lowest first.</summary>
    [Authored] private AudioClip[] _audioClips = [];
    [Authored] private AudioSource[] _audioSources = [];

    /// <summary>
    /// In the order of filling. Way runs from 0 to 0.99 along the segment.
    /// </summary>
    private readonly List<(PathSegmentCurve Segment, float Way)> _places = [];
    private readonly List<Entity> _fillObjects = [], _existingFillObjects = [], _emptyObjects = [];
    private Routine? _filling;
    /// <summary>
    /// The mute lasts until the next SetSpawnedCount; the other flag lets the hook for the first
    /// filling go off once.
    /// </summary>
    private bool _isMuted, _hasSetCount;

    /// <param name="amount">How many there can be.</param>
    public void Construct(int amount)
    {
        // An amount of 0 or less is logged and then laid out as a line without places.
        if (amount <= 0)
            Log.Error("Amount of spawnables is 0 or less!", this);
        if (_pathSegments.Length == 0)
            Log.Error("Please specify atleast one pathsegment!", this);
        else
            PlacePlaces(Math.Max(0, amount));
    }

    public void InstantiateObjects()
    {
        // Needs the places from Construct. Call it once for a line, as the lists are added to and
        // not cleared.
        foreach (var _ in _places)
        {
            _fillObjects.Add(Make(_fillTemplate));
            if (_existingFillTemplate != null)
                _existingFillObjects.Add(Make(_existingFillTemplate));
            if (_emptySpaceTemplateOrNull != null)
                _emptyObjects.Add(Make(_emptySpaceTemplateOrNull));
        }
    }

    public void SetSpawnedCount(int oldFill, int newAmount)
    {
        // Equal numbers mean a standing count with nothing to animate. The hook is raised even
        // when the entity is inactive, because the check for that follows.
        if (oldFill == newAmount && !_hasSetCount)
        {
            _hasSetCount = true;
            _initiallyFilled.Raise();
        }
        if (!Entity.ActiveInScene)
            return;
        _isMuted = false;
        // A filling still under way would go on switching the same things, so it ends before the
        // new one begins.
        _filling?.Stop();
        // The fill time is shared among the new things: with 1.5 seconds, going from 2 to 5 pauses
        // 0.5 each. 300 new ones would get 0.005, which the minimum raises to 0.01.
        var pause = newAmount > oldFill ? MathF.Max(_minimumTimeBetweenFillSpawns, _fixedFillTime / (newAmount - oldFill)) : _minimumTimeBetweenFillSpawns;
        _filling = Start(Fill(Math.Clamp(oldFill, 0, _places.Count), Math.Clamp(newAmount, 0, _places.Count), pause));
    }

    public void SkipAudio()
    {
        // Only the sound ends; the filling goes on, and PlayNote stays silent for the things still
        // to come.
        _isMuted = true;
        foreach (var source in _audioSources)
            source.Stop();
    }

    private IEnumerator Fill(int old, int target, float pause)
    {
        // Everything is hidden first, so nothing of an earlier count is left standing.
        foreach (var thing in (Entity[])[.. _fillObjects, .. _existingFillObjects, .. _emptyObjects])
            thing.SetActive(false);
        for (var i = 0; i < _places.Count; i++)
            if (i < old)
                Show(_existingFillObjects.Count > 0 ? _existingFillObjects : _fillObjects, i);
            else if (_spawnStrategy == SpawnStrategy.Swap)
                Show(_emptyObjects, i);

        for (var i = old; i < target; i++)
        {
            yield return Wait.Seconds(pause);
            Show(_fillObjects, i);
            // With Swap an empty thing has stood here since the start and gives way to the filled
            // one; with Queue it is still hidden.
            if (i < _emptyObjects.Count)
                _emptyObjects[i].SetActive(false);
            PlayNote(i);
        }
        for (var i = target; i < _emptyObjects.Count && _spawnStrategy == SpawnStrategy.Queue; i++)
        {
            yield return Wait.Seconds(_minimumTimeBetweenEmptySpawns);
            Show(_emptyObjects, i);
        }
        // Only a full line goes on to the hook, and it does so even when nothing new was added.
        if (target < _places.Count)
            yield break;
        if (_totallyFilledTriggerDelay)
            yield return Wait.Seconds(pause);
        _totallyFilled.Raise();
    }

    private void Show(List<Entity> things, int number)
    {
        // A list may be empty when its template was not given; then there is nothing to show here.
        if (number >= things.Count)
            return;
        var ((segment, way), thing) = (_places[number], things[number]);
        thing.Transform.Position = segment.Segment.PointAt(way);
        if (segment.ScaleCurve is { } scale)
            thing.Transform.LocalScale = new(scale.Evaluate(way));
        thing.SetActive(true);
    }

    private void PlayNote(int number)
    {
        if (!_playAudio || _isMuted || _audioSources.Length == 0)
            return;
        // Short lines start higher so that they end on the same note. With 10 places, thing 0
        // takes note 18 and thing 9 takes note 27.
        var note = number + Math.Max(0, Notes - _places.Count);
        // Note 18 is step 4 of the third octave: 7 + 12 * 2 = 31 semitones.
        var semitone = Scale[note % Scale.Length] + 12 * (note / Scale.Length);
        var source = _audioSources[note % _audioSources.Length];
        source.Stop();
        // Each clip covers three semitones and the pitch supplies the rest: 31 takes clip 10,
        // raised by one semitone. Past the last clip, that one is used again.
        source.Clip = _audioClips[Math.Min(semitone / 3, _audioClips.Length - 1)];
        source.Pitch = MathF.Pow(Semitone, semitone % 3);
        source.Play();
    }

    /// <summary>Spreads the places evenly over the parts of the way.</summary>
    private void PlacePlaces(int amount)
    {
        var counts = new int[_pathSegments.Length];
        // At least 1, or the loop below would hand out nothing and never end when there are more
        // segments than places.
        var share = Math.Max(1, amount / counts.Length);
        // What is left after a round goes round again from the first segment: 11 over 3 segments
        // has a share of 3 and ends as 5, 3, 3.
        for (int left = amount, i = 0; left > 0; i = (i + 1) % counts.Length)
        {
            var taken = Math.Min(share, left);
            counts[i] += taken;
            left -= taken;
        }
        _places.Clear();
        // The order here is the order of filling. For counts 4, 3, 3, Fill finishes the first
        // segment before the second; Spread takes the first place of each, then the second, and
        // skips segments that have run out.
        if (_fillStrategy == FillStrategy.Fill)
            for (var i = 0; i < counts.Length; i++)
                for (var k = 0; k < counts[i]; k++)
                    Add(i, k);
        else
            for (var k = 0; _places.Count < amount; k++)
                for (var i = 0; i < counts.Length; i++)
                    if (k < counts[i])
                        Add(i, k);

        void Add(int segment, int k)
        {
            // One alone stands at the beginning, and the very end of a closed way is its beginning.
            var way = counts[segment] < 2 ? 0 : (float)k / (counts[segment] - 1);
            // Four places lie at 0, 0.33, 0.67 and 0.99; reversed, the first of them is at 0.99. A
            // reversed single one stands at the far end.
            way = _pathSegments[segment].Reverse ? 1 - way : way;
            _places.Add((_pathSegments[segment], MathF.Min(way, 0.99f)));
        }
    }

    private Entity Make(Entity template)
    {
        var thing = Instantiate(template, Transform);
        thing.SetActive(false);
        return thing;
    }
}
