namespace Vorn.Engine;

/// <summary>Plays music from playlists on controllers that are called by name. There is one of it.</summary>
public sealed class PlaylistPlayer : Component
{
    /// <summary>Songs that begin in the same frame begin on the same sample, also when their files are still being read.</summary>
    private const double Lead = 0.02;

    /// <summary>So that a stop does not sound cut off.</summary>
    private const float StopFade = 0.1f;

    [Authored] private PlaylistController[] Controllers { get; set; } = [];
    [Authored] private Playlist[] Playlists { get; set; } = [];

    public static PlaylistPlayer? Instance => GameLoop.Current.Find<PlaylistPlayer>();

    /// <summary>Seconds in which a song gives way to the next one.</summary>
    [Authored] public float CrossFadeTime { get; set; } = 1;

    public void SetUp(PlaylistController[] controllers, Playlist[] playlists)
    {
        (Controllers, Playlists) = (controllers, playlists);
        foreach (var controller in controllers)
            controller.SetUp(Entity);
    }

    protected internal override void OnCreated()
    {
        if (Instance == null)
            GameLoop.Current.Keep(this);
        SetUp(Controllers, Playlists);
    }

    protected internal override void OnLateFrame()
    {
        foreach (var controller in Controllers)
            controller.Frame(Time.UnscaledDelta);
    }

    public PlaylistController? Find(string controller, bool warns = true)
    {
        foreach (var known in Controllers)
            if (known.Name == controller)
                return known;
        if (warns)
            Log.Warning($"There is no playlist controller {controller}.", this);
        return null;
    }

    /// <summary>Starts a playlist at its first song or at a named one.</summary>
    public void StartPlaylist(string controller, string playlist, string? song = null)
    {
        if (Find(controller) is not { } player)
            return;
        if (Array.Find(Playlists, known => known.Name == playlist) is { Songs.Length: > 0 } list)
            Play(player, list, song);
        else
            Log.Warning($"There is no playlist {playlist}.", this);
    }

    /// <summary>Changes to another song of the playlist that the controller plays, or has under its own name.</summary>
    public void TriggerClip(string controller, string song)
    {
        if (Find(controller) is { } player && (player.CurrentPlaylist ?? Array.Find(Playlists, known => known.Name == controller)) is { } list)
            Play(player, list, song);
    }

    public void Stop(string controller) => Find(controller)?.Stop(StopFade);

    public void StopAll()
    {
        foreach (var controller in Controllers)
            controller.Stop(StopFade);
    }

    public void FadeToVolume(string controller, float volume, float seconds) => Find(controller)?.FadeTo(volume, seconds);

    private void Play(PlaylistController player, Playlist list, string? name)
    {
        var song = name == null ? list.Songs[0] : Array.Find(list.Songs, known => known.Name == name);
        if (song == null)
            Log.Warning($"Playlist {list.Name} has no song {name}.", this);
        else
            player.Play(list, song, Sound.Now + Lead, CrossFadeTime);
    }
}
