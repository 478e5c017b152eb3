namespace Vorn.Project;

public enum AbilityParameterType { None, JumpHeightIncrease, Acceleration, MaxMoveSpeed, GroundFriction, TurnSpeed, HasDoubleJump, Zapped, MaxSpeedMultiplier, ZapImmunity }

/// <summary>How the parameters of all running abilities become one number.</summary>
public enum EvaluateAbilityParameterType { Sum, Multiply, Max }

[AuthoredRecord]
public struct AbilityParameter
{
    public AbilityParameterType Type;
    public float Value;
}

/// <summary>Something that food or a power-up lets the child do for a while.</summary>
public sealed class AbilityConfig : Asset
{
    [Authored] public List<AbilityParameter> AbilityParameters = [];

    /// <summary>Templates of what is seen and heard meanwhile.</summary>
    [Authored] public List<AbilityFX> Effects = [];
    [Authored] public AssetRef<Sprite> IconReference;
    [Authored] public string Description = "";

    public bool Has(AbilityParameterType type) => AbilityParameters.Exists(parameter => parameter.Type == type);
}

/// <summary>An ability that runs.</summary>
public sealed class AbilityInstance
{
    private readonly float _duration;
    private float _elapsedTime;

    public AbilityInstance(AbilityConfig config, float duration)
    {
        (Config, _duration) = (config, duration);
        if (duration <= 0)
            Log.Warning("An AbilityInstance with 0 or less duration has been created. Seems unintentional");
    }

    public AbilityConfig Config { get; }
    public float TimeLeft => Math.Max(0, _duration - _elapsedTime);
    public bool HasReachedDuration => _duration <= _elapsedTime;

    internal void Advance() => _elapsedTime += Time.Delta;
}
