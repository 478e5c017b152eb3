/*
 * Turns a contact into one clip: PlayImpact drops slow hits and those with the player, looks up
 * the mapping for the ground that was hit, and lets the mapping's curves give volume and pitch
 * from the normalised speed. The lookup is filled once in OnCreated from the authored list, so
 * later changes to the list don't reach it. Lasting contacts go the same way with a volume factor
 * of their own.
 */
namespace Vorn.Project;

/// <summary>How hitting one kind of ground sounds, over the normalised speed of the impact.</summary>
[AuthoredRecord]
public sealed class AudioEventMapping
{
    public AudioEvent? Audio;
    public Curve PitchCurve = Curve.Constant(1);
    public Curve VolumeCurve = Curve.Constant(1);
    public GroundModifierId? Surface;
}

/// <summary>Lets a loose thing sound when it hits something, by what it hits and how hard.</summary>
public class PhysicsObjectAudio : Component, IContactHandler
{
    /// <summary>The first one stands for every ground that is not listed.</summary>
    [Authored] private List<AudioEventMapping> _audioEventMappings = [];
    [Authored] private AudioGroupConfig[] _audioGroups = [];
    [Authored] protected AudioClipPlayer _player = null!;
    [Authored] private float _secondaryImpactVolume = 0.5f;
    [Authored] private float _minCollisionSpeed;
    [Authored] private float _maxCollisionSpeed;
    private readonly Dictionary<string, AudioEventMapping> _groundConfigToAudio = [];

    protected override void OnCreated()
    {
        // TryAdd keeps the first mapping of a name, where Add would throw on the second.
        foreach (var mapping in _audioEventMappings)
            _groundConfigToAudio.TryAdd(mapping.Surface?.Name ?? "", mapping);
    }

    public void OnContactEnter(Contact contact) => PlayImpact(contact, 1);

    public void OnContactStay(Contact contact)
    {
        // Silent ones would take the places of those that are to be heard.
        if (_secondaryImpactVolume > 0)
            PlayImpact(contact, _secondaryImpactVolume);
    }

    public void PlayImpact(Contact contact, float volumeFactor)
    {
        var speed = contact.RelativeVelocity.Length();
        var other = contact.Other.Entity;
        if (speed < _minCollisionSpeed || other.Tag == "Player")
            return;
        // A thing without a ground modifier, or with one that isn't listed, gets the first
        // mapping; an empty list leaves none.
        var ground = other.Get<GroundModifier>()?.ConfigOrDefault?.Name;
        if (ground == null || !_groundConfigToAudio.TryGetValue(ground, out var mapping))
            mapping = _audioEventMappings.FirstOrDefault();
        if (mapping == null)
        {
            Log.Warning("Attempted to get unrecognized ground config sound data - is the dictionary empty?", this);
            return;
        }
        var strength = Normalize(speed, _minCollisionSpeed, _maxCollisionSpeed);
        _player.PlayOneShot(GetClipEntryForEvent(mapping.Audio), null, mapping.VolumeCurve.Evaluate(strength) * volumeFactor, mapping.PitchCurve.Evaluate(strength));
    }

    /// <summary>
    /// Asks the groups in their order and takes the first entry found, so an event in two groups
    /// sounds from the earlier one. Null, after a log line, when no group has it.
    /// </summary>
    public AudioClipEntry? GetClipEntryForEvent(AudioEvent? audioEvent)
    {
        if (_audioGroups.Length == 0)
        {
            Log.Warning("Attempting to get length of audioEvent, but no AudioGroups were found", this);
            return null;
        }
        foreach (var group in _audioGroups)
            if (group.GetClipForEvent(audioEvent) is { } entry)
                return entry;
        Log.Error("Unable to find clip for event: " + audioEvent?.Name, this);
        return null;
    }

    /// <summary>
    /// Linear and without clamping: from 2 to 10, a speed of 6 gives 0.5 and one of 14 gives 1.5.
    /// </summary>
    public static float Normalize(float value, float min, float max) => (value - min) / (max - min);
}
