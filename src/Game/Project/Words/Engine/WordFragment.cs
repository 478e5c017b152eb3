/*
 * Plain values for JSON that join a text with the address and age of its recording; the two
 * fragment types differ only in whether the audio may be null.
 */
using System.Text.Json.Serialization;

namespace Vorn.Project;

/// <summary>A text with its recording.</summary>
public struct WordFragment
{
    [JsonPropertyName("text")] public string Text;
    [JsonPropertyName("audio")] public AudioData Audio;

    /// <summary>
    /// Derived from the address, so it stays out of the JSON.
    /// </summary>
    [JsonIgnore] public readonly bool HasAudioUri => Audio.HasAudioUri;

    public static WordFragment FromText(string text) => new() { Text = text };
    /// <summary>
    /// The same as a plain text: without an address, HasAudioUri is false.
    /// </summary>
    public static WordFragment FromError(string text) => FromText(text);
}

public struct WordFragmentWithNullableAudio
{
    [JsonPropertyName("text")] public string Text;
    [JsonPropertyName("audio")] public AudioData? Audio;

    /// <summary>
    /// False both for null audio and for audio whose address is null or empty.
    /// </summary>
    [JsonIgnore] public readonly bool HasAudioUri => Audio is { HasAudioUri: true };

    public static WordFragmentWithNullableAudio FromText(string text) => new() { Text = text };
    public static WordFragmentWithNullableAudio FromError(string text) => FromText(text);
}

/// <summary>Where a recording can be had. A newer one than the cached file is fetched again.</summary>
public struct AudioData
{
    [JsonPropertyName("uri")] public string AudioUri;
    [JsonPropertyName("lastModified")] public DateTime? LastModified;

    [JsonIgnore] public readonly bool HasAudioUri => !string.IsNullOrEmpty(AudioUri);
}
