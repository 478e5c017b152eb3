/*
 * Links texts and audio events in an authored list that is searched from the front in either
 * direction: the first match wins, and no match gives null.
 */
namespace Vorn.Project;

/// <summary>Spoken names, for example of categories.</summary>
public sealed class StringToAudioEventGroupConfig : Asset
{
    [Authored] public List<StringToAudioEventMapping> Mappings = [];

    public AudioEvent? GetAudioEventForString(string text) => Mappings.Find(mapping => mapping.text == text)?.audio;

    public string? GetStringForAudioEvent(AudioEvent audio) => Mappings.Find(mapping => mapping.audio == audio)?.text;

    [AuthoredRecord]
    public sealed class StringToAudioEventMapping
    {
        public string text = "";
        public AudioEvent? audio;
    }
}
