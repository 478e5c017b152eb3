/*
 * Keeps four linear volume levels in the device preferences and writes them in decibels to exposed
 * mixer parameters. One configuration is given at construction, the other is loaded by reference,
 * and each type's mixers are gathered from whichever of them is present. The constructor applies
 * the stored levels at once, and they are applied again when the second configuration has loaded.
 * Each type's parameter name also forms its preferences key.
 */
namespace Vorn.Core;

public enum MixerType { None = 0, Master = 1, SFX = 2, Music = 3, Voice = 4 }

/// <summary>The groups whose mixers carry the player's volume settings.</summary>
public sealed class AudioSettingsConfig : Asset, ICheckedRecord
{
    [Authored] public MixerGroup? MasterMixer;
    [Authored] public MixerGroup? SfxMixer;
    [Authored] public MixerGroup? MusicMixer;
    [Authored] public MixerGroup? VoiceMixer;

    /// <summary>Without its parameter a slider of the settings moves nothing.</summary>
    public string? FindFault() => AudioSettingsController.FindFault(this);
}

/// <summary>The four volume settings: kept on the device and applied to the mixers of both configurations.</summary>
public sealed class AudioSettingsController
{
    private const float kDefaultVolume = 1;
    private const string kAudioSettingsKey = "audioSetting";
    /// <summary>
    /// Each of these names is used both as the mixer parameter and as the end of the preferences
    /// key, so renaming one loses the stored level and needs the same change in the mixer.
    /// </summary>
    private const string kMasterVolume = "MasterVolume";
    private const string kSFXVolume = "SFXVolume";
    private const string kMusicVolume = "MusicVolume";
    private const string kVoiceVolume = "VoiceVolume";

    private static readonly MixerType[] All = [MixerType.Master, MixerType.SFX, MixerType.Music, MixerType.Voice];

    private readonly AudioSettingsConfig? _buildConfig;
    private readonly AssetRef<AudioSettingsConfig> _audioSettingsConfigReference;
    /// <summary>
    /// Null until the load succeeds; GroupOf takes null and yields no group.
    /// </summary>
    private AudioSettingsConfig? _addressableConfig;

    public AudioSettingsController(AudioSettingsConfig? audioSettingsBuildConfig, AssetRef<AudioSettingsConfig> audioSettingsAddressableConfig)
    {
        (_buildConfig, _audioSettingsConfigReference) = (audioSettingsBuildConfig, audioSettingsAddressableConfig);
        // Without a key there is nothing to load, and the build configuration alone is used.
        if (!string.IsNullOrEmpty(audioSettingsAddressableConfig.Key))
            LoadAddressableConfigAsync().Forget();
        SetMixersVolumesToStoredValues();
    }

    /// <summary>
    /// Gives the first fault in the order of All. A type whose group or mixer is not set is passed
    /// over and counts as no fault.
    /// </summary>
    internal static string? FindFault(AudioSettingsConfig config) =>
        All.Select(type => GroupOf(config, type)?.Mixer?.FindFault(GetParameterName(type))).FirstOrDefault(static fault => fault != null);

    /// <summary>A linear level, 1 when nothing is stored.</summary>
    public float GetMixerVolume(MixerType type) => Preferences.GetFloat(GetPreferencesKey(type), kDefaultVolume);

    public void SetVolume(MixerType type, float value)
    {
        var mixers = GetMixers(type);
        var parameter = GetParameterName(type);
        // With no mixer for the type, the level is neither applied nor stored.
        if (mixers.Count == 0)
        {
            Log.Warning($"Attempted setting volume on mixers of type {type}, but no such mixers were found, bailing.");
            return;
        }
        // Stored as given, while the limits below apply to what the mixer receives.
        Preferences.Set(GetPreferencesKey(type), value);
        foreach (var mixer in mixers)
            mixer.SetFloat(parameter, 20 * MathF.Log10(Math.Clamp(value, 0.0001f, 1)));
    }

    private async Task LoadAddressableConfigAsync()
    {
        try
        {
            _addressableConfig = await _audioSettingsConfigReference.Load().Task;
        }
        catch (Exception)
        {
            // The build configuration's mixers keep working after a failed load. Catching here
            // matters because the constructor does not await the task.
            Log.Error("Failed loading addressable config");
            return;
        }
        // The mixers that have just arrived still stand at their own levels, and those from the
        // build configuration simply get the same values again.
        SetMixersVolumesToStoredValues();
    }

    private void SetMixersVolumesToStoredValues()
    {
        foreach (var type in All)
            SetVolume(type, GetMixerVolume(type));
    }

    /// <summary>
    /// For Music this gives audioSettingMusicVolume. An unknown type falls back to the key of
    /// Master.
    /// </summary>
    private static string GetPreferencesKey(MixerType type) => kAudioSettingsKey + GetParameterName(type);

    private static string GetParameterName(MixerType type)
    {
        switch (type)
        {
            case MixerType.Master:
                return kMasterVolume;
            case MixerType.SFX:
                return kSFXVolume;
            case MixerType.Music:
                return kMusicVolume;
            case MixerType.Voice:
                return kVoiceVolume;
            default:
                Log.Warning($"AudioSettings unable to recognize MixerType: {type}, assuming Master as fallback.");
                return kMasterVolume;
        }
    }

    private List<AudioMixer> GetMixers(MixerType type)
    {
        // Needed because GroupOf would answer an unknown type, such as None, with the voice group.
        if (!All.Contains(type))
        {
            Log.Warning($"AudioSettings unable to recognize MixerType: {type}, cannot return matching mixers, returning empty list.");
            return [];
        }
        // OfType drops the nulls left by a missing configuration, group or mixer, so the list
        // holds from none to two mixers. One shared by both configurations appears twice and is
        // set twice to the same value.
        return [.. new[] { _buildConfig, _addressableConfig }.Select(config => GroupOf(config, type)?.Mixer).OfType<AudioMixer>()];
    }

    private static MixerGroup? GroupOf(AudioSettingsConfig? config, MixerType type) => type switch
    {
        MixerType.Master => config?.MasterMixer,
        MixerType.SFX => config?.SfxMixer,
        MixerType.Music => config?.MusicMixer,
        _ => config?.VoiceMixer,
    };
}
