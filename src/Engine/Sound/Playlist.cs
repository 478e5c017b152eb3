namespace Vorn.Engine;

[AuthoredRecord]
public sealed class Song
{
    public string Name = "";
    public AudioClip? Clip;
}

/// <summary>Songs under one name. Each one repeats until another is asked for.</summary>
[AuthoredRecord]
public sealed class Playlist
{
    public string Name = "";
    public Song[] Songs = [];
}
