namespace Vorn.Core;

/// <summary>
/// Plays every sound that has no place in the world. The first group that knows an event decides what is heard;
/// a screen can put a group in front for as long as it is open.
/// </summary>
public sealed class UIAudioManager : SingletonComponent<UIAudioManager>
{
    /// <summary>Plays groups without a mixer group, and clip entries handed over directly.</summary>
    [Authored] private AudioClipPlayer _player = null!;
    [Authored] private List<AudioGroupConfig?>? _groups;

    /// <summary>One for each mixer group, in order of first use, after <see cref="_player"/>.</summary>
    private readonly List<AudioClipPlayer> _players = [];

    protected override void OnCreated()
    {
        _players.Add(_player);
        base.OnCreated();
    }

    /// <param name="interruptGroup">First stops everything that the same mixer group's player plays.</param>
    public void PlayOneShotEvent(AudioEvent? audioEvent, bool interruptGroup)
    {
        if (_groups == null)
        {
            Log.Warning("Attempting to play audioEvent, but no AudioGroups were found", this);
            return;
        }
        if (!TryFind(audioEvent, out var group, out var entry) || (FindPlayer(group) ?? AddPlayer(group, audioEvent)) is not { } player)
            return;
        if (interruptGroup)
            player.StopAllClips();
        player.PlayOneShot(entry);
    }

    public AudioClipEntry? GetClipEntryForEvent(AudioEvent? audioEvent)
    {
        if (_groups == null)
            Log.Warning("Attempting to get length of audioEvent, but no AudioGroups were found", this);
        else if (TryFind(audioEvent, out _, out var entry))
            return entry;
        return null;
    }

    public void StopGroup(MixerGroup? group) => _players.Find(player => player.MixerGroup == group)?.StopAllClips();

    public void StopGroupOfAudioEvent(AudioEvent? audioEvent)
    {
        if (audioEvent is null)
            Log.Warning("Attempting to stop group of null audioEvent, bailing. Missing an AudioEvent might need to be assigned in inspector.", this);
        else if (_groups == null)
            Log.Warning("Attempting to stop group audioEvent, but no AudioGroups were found", this);
        else if (TryFind(audioEvent, out var group, out _))
            FindPlayer(group)?.StopAllClips();
    }

    public void AddAudioGroupOverride(AudioGroupConfig group) => (_groups ??= []).Insert(0, group);

    public void RemoveAudioGroupOverride(AudioGroupConfig group) => _groups?.Remove(group);

    public void PlayOneShot(AudioClipEntry? entry) => _player.PlayOneShot(entry);

    private bool TryFind(AudioEvent? audioEvent, out AudioGroupConfig group, out AudioClipEntry entry)
    {
        foreach (var known in _groups!)
            if (known?.GetClipForEvent(audioEvent) is { } found)
            {
                (group, entry) = (known, found);
                return true;
            }
        Log.Error($"Unable to find clip for event: {audioEvent}", this);
        (group, entry) = (null!, null!);
        return false;
    }

    private AudioClipPlayer? FindPlayer(AudioGroupConfig group) =>
        group.MixerGroup == null ? _player : _players.FindLast(player => player.MixerGroup == group.MixerGroup);

    private AudioClipPlayer? AddPlayer(AudioGroupConfig group, AudioEvent? audioEvent)
    {
        if (!Alive(this))
        {
            Log.Error($"Failed to initialize audio player for event: {audioEvent}");
            return null;
        }
        var player = Entity.Add<AudioClipPlayer>();
        player.SetMixerGroup(group.MixerGroup);
        player.SetExcludeFromReverbs(true);
        _players.Add(player);
        return player;
    }
}
