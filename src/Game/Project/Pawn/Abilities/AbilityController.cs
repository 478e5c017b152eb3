/*
 * Keeps the running abilities, ages them, combines their parameters into one number and shows
 * their effects on the pawn's body. Effects are shared by template name and know the abilities
 * that own them, so Remove withdraws only the ended ability from each. UpdateActiveAbilities
 * drives expiry, and SetEffectParent has to come before AddAbility for an ability's effects to
 * appear.
 */
namespace Vorn.Project;

/// <summary>What the pawn can do just now beyond the usual, and for how long.</summary>
public sealed class AbilityController
{
    private readonly List<AbilityInstance> _activeAbilities = [];

    /// <summary>One for each template, however many abilities show it.</summary>
    private readonly List<AbilityFX> _activeEffects = [];
    /// <summary>
    /// Null until the first SetEffectParent, and possibly a body that has since been destroyed,
    /// hence the Alive check in AddAbility.
    /// </summary>
    private Transform? _effectParent;

    public event Action<AbilityInstance>? OnAbilityActivated;
    public event Action<AbilityInstance>? OnAbilityRemoved;

    public IReadOnlyList<AbilityInstance> ActiveAbilites => _activeAbilities;

    public void AddAbility(AbilityConfig config, float duration) => AddAbility(new(config, duration));

    public void AddAbility(AbilityInstance ability)
    {
        // A pawn without a body has nothing to show them on.
        if (Alive(_effectParent))
            foreach (var template in ability.Config.Effects)
                EffectOf(template, _effectParent).Activate(ability);
        // Listed before the event, so listeners that evaluate parameters already find it included.
        _activeAbilities.Add(ability);
        OnAbilityActivated?.Invoke(ability);
    }

    public void AddAbilites(List<AbilityConfig> configs, float duration)
    {
        foreach (var config in configs)
            AddAbility(config, duration);
    }

    /// <summary>Once a frame while the child plays; elsewhere abilities wait.</summary>
    public void UpdateActiveAbilities()
    {
        // Ended abilities go before the rest advance, so one that reaches its duration in this
        // call still counts until the next: 0.99 of 1 second plus 0.02 gives 1.01 and is removed a
        // call later. The Exists check spares building a list when nothing has ended.
        if (_activeAbilities.Exists(static ability => ability.HasReachedDuration))
            Remove(_activeAbilities.FindAll(static ability => ability.HasReachedDuration));
        foreach (var ability in _activeAbilities)
            ability.Advance();
    }

    /// <summary>
    /// Passes a copy, because Remove empties _activeAbilities and then still walks the given list
    /// to raise the events.
    /// </summary>
    public void RemoveAllAbilities() => Remove([.. _activeAbilities]);

    public float EvaluateAbilityParameter(AbilityParameterType type, EvaluateAbilityParameterType evaluation)
    {
        var values = _activeAbilities.SelectMany(static ability => ability.Config.AbilityParameters).Where(parameter => parameter.Type == type)
            .Select(static parameter => parameter.Value);
        // Values 1.5 and 2 give 3.5 as Sum, 3 as Multiply and 2 as Max. Without a matching
        // parameter the results are 0, 1 and 0. Max starts from 0, so negative values alone also
        // give 0.
        return evaluation switch
        {
            EvaluateAbilityParameterType.Sum => values.Sum(),
            EvaluateAbilityParameterType.Multiply => values.Aggregate(1f, static (product, value) => product * value),
            _ => values.Aggregate(0f, Math.Max),
        };
    }

    public bool HasActiveAbilityOfType(AbilityParameterType type) => _activeAbilities.Exists(ability => ability.Config.Has(type));

    /// <summary>The pawn has another body; what surrounded the old one moves over.</summary>
    public void SetEffectParent(Transform parent)
    {
        _effectParent = parent;
        // Destroyed effects are dropped first, as they have no transform left to move.
        _activeEffects.RemoveAll(static effect => !Alive(effect));
        foreach (var effect in _activeEffects)
            effect.Transform.SetParent(parent, keepWorldPlacement: false);
    }

    /// <summary>For a moment in which the pawn is seen without them; the abilities go on.</summary>
    public void HideActiveAbilityFX() => SetActiveEffects(false);
    public void ShowActiveAbilityFX() => SetActiveEffects(true);

    private void SetActiveEffects(bool active)
    {
        // Effects without an owner are left alone, so showing doesn't bring back one whose
        // abilities have ended.
        foreach (var effect in _activeEffects)
            if (Alive(effect) && effect.Owners.Count > 0)
                effect.Entity.SetActive(active);
    }

    private AbilityFX EffectOf(AbilityFX template, Transform parent)
    {
        _activeEffects.RemoveAll(static known => !Alive(known));
        if (_activeEffects.Find(known => known.Name == template.Name) is { } shown)
            return shown;
        var effect = Instantiate(template, parent);
        // The lookup above compares names, so the copy must carry exactly the template's name to
        // be found and shared next time.
        effect.Entity.Name = template.Name;
        _activeEffects.Add(effect);
        return effect;
    }

    private void Remove(List<AbilityInstance> ended)
    {
        foreach (var ability in ended)
            foreach (var effect in _activeEffects)
                if (Alive(effect) && effect.Owners.Contains(ability))
                    effect.Deactivate(ability);
        // The list is updated before the events, so listeners see only what still runs.
        _activeAbilities.RemoveAll(ended.Contains);
        foreach (var ability in ended)
            OnAbilityRemoved?.Invoke(ability);
    }
}
