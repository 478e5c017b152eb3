using System.Text.Json.Serialization;

namespace Vorn.Project;

/// <summary>An example sentence with one "_" where the word goes.</summary>
public sealed class SentenceData
{
    [JsonPropertyName("id")] public string Id = "";
    [JsonPropertyName("categories")] public CategoryData[]? Categories;
    [JsonPropertyName("text")] public string Sentence = "";
    [JsonPropertyName("wrongWords")] public WordContent[]? WrongWords;
    /// <summary>The form of the word that fits here, when it differs from the word itself.</summary>
    [JsonPropertyName("override")] public WordFragment WordOverride;
    [JsonPropertyName("audio")] public SentenceAudioData SentenceAudio;

    [JsonIgnore] public bool HasWordOverride => !string.IsNullOrEmpty(WordOverride.Text);
}

public struct CategoryData
{
    [JsonPropertyName("id")] public string CategoryId;
    [JsonPropertyName("name")] public string CategoryName;
}

/// <summary>The sentence read aloud, and when its word is spoken.</summary>
public struct SentenceAudioData
{
    [JsonPropertyName("uri")] public string AudioUri;
    [JsonPropertyName("lastModified")] public DateTime LastModified;
    [JsonPropertyName("targetWordTimestamp")] public Timing TargetWordTiming;

    [JsonIgnore] public readonly AudioData Audio => new() { AudioUri = AudioUri, LastModified = LastModified };

    /// <summary>Seconds from the beginning of the recording.</summary>
    public struct Timing
    {
        [JsonPropertyName("start")] public float Start;
        [JsonPropertyName("end")] public float End;
    }
}
