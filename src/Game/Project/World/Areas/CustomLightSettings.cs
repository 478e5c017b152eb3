namespace Vorn.Project;

/// <summary>
/// The light of one scene. Whichever settings were applied last stay in force for all scenes;
/// a shop's preview applies its own and afterwards those that it found.
/// </summary>
public sealed class CustomLightSettings : Component
{
    [Authored] private Color _ambientLight = Color.White;
    /// <summary>0 to 2.</summary>
    [Authored] private float _ambientLightIntensity = 1;
    [Authored] private Sky? _skyboxMaterial;
    /// <summary>The sun shines along its +z axis; without one it stands where the sky has it.</summary>
    [Authored] private Transform? _sun;

    [Authored] private Color _fogColor;
    [Authored] private float _fogStartDistance;
    [Authored] private float _fogFallOff;
    /// <summary>-1 to 1.</summary>
    [Authored] private float _fogOffset;

    [Authored] private Color _ShadowColor;
    [Authored] private Color _ShadowColorCharacter;
    [Authored] private Color _ReflectionColor;

    protected override void OnEnabled() => SetLightSettings();

    public void SetLightSettings() => SetShaderSettings();

    /// <summary>In a shop: at night, too, the child sees what it buys.</summary>
    public static void LightUp(ScreenView shop, CustomLightSettings? lamps)
    {
        var townsLight = FindFirst<CustomLightSettings>();
        lamps?.SetLightSettings();
        shop.OnHidden += () =>
        {
            if (Alive(townsLight))
                townsLight.SetLightSettings();
        };
    }

    private void SetShaderSettings()
    {
        if (_skyboxMaterial != null)
            Surroundings.Mood = _sun == null ? _skyboxMaterial.Mood : _skyboxMaterial.Mood with { SunDirection = -_sun.Forward };
        var share = Math.Clamp(_ambientLightIntensity, 0, 2);
        Surroundings.Ambience = new(_ambientLight.R * share, _ambientLight.G * share, _ambientLight.B * share);
        Surroundings.Set("DepthColor", _fogColor);
        Surroundings.Set("FogStartDistance", _fogStartDistance);
        Surroundings.Set("ShadowColor", _ShadowColor);
        Surroundings.Set("FallOff", _fogFallOff);
        Surroundings.Set("ShadowColorCharacter", _ShadowColorCharacter);
        Surroundings.Set("ReflectionColor", _ReflectionColor);
        Surroundings.Set("FogOffset", _fogOffset);
        Surroundings.Set("AmbientLightIntensity", _ambientLightIntensity);
    }
}
