/*
 * Plays one-shot sounds for moments in the life of a carried object. The public methods hand their
 * event and its field name to one helper, which looks up a clip entry and plays it on the
 * inherited player.
 */
namespace Vorn.Project;

/// <summary>What a carried thing sounds like; its events are wired to these.</summary>
public sealed class CarryableObjectAudio : PhysicsObjectAudio
{
    private const string PrefixString = "CarryableObjectAudio: ";

    [Authored] private AudioEvent? _pickEvent;
    [Authored] private AudioEvent? _throwEvent;
    [Authored] private AudioEvent? _destroyEvent;
    [Authored] private AudioEvent? _spawnEvent;

    public void PlayPickAudio() => Play(_pickEvent, nameof(_pickEvent));
    public void PlayThrowAudio() => Play(_throwEvent, nameof(_throwEvent));
    public void PlayDestroyAudio() => Play(_destroyEvent, nameof(_destroyEvent));
    public void PlaySpawnAudio() => Play(_spawnEvent, nameof(_spawnEvent));

    private void Play(AudioEvent? audioEvent, string field)
    {
        // An unwired event logs its field name instead of playing. If the lookup gives no entry,
        // nothing plays and nothing is logged.
        if (audioEvent == null)
            Log.Error($"{PrefixString} {field} is null for {Name}", this);
        else if (GetClipEntryForEvent(audioEvent) is { } entry)
            _player.PlayOneShot(entry);
    }
}
