namespace Vorn.Project;

/// <summary>The hit points of a target, and what it looks like with so many left.</summary>
public sealed class AttackableHealth : Component
{
    [Authored] private int _health;
    [Authored] private List<AttackableHealthVisual> _healthVisuals = [];
    [Authored] public Hook OnAttacked = new();
    [Authored] public Hook OnKilled = new();

    public int Health => _health;

    /// <summary>Stays once set.</summary>
    public bool Killed { get; set; }

    public void Attack(AttackInfo info)
    {
        _health = info.InstantKill ? 0 : Math.Max(0, _health - info.DamageOfAttack);
        OnAttacked.Raise();
        if (Killed)
            return;
        UpdateIndexedVisuals();
        if (_health > 0)
            return;
        // First, or a blast wired to the end would hit this target again without end.
        Killed = true;
        OnKilled.Raise();
    }

    /// <summary>Shows the one with the highest threshold that the health still reaches.</summary>
    public void UpdateIndexedVisuals()
    {
        var shown = _healthVisuals.Where(visual => visual.Visual != null && visual.HealthThreshold <= _health).MaxBy(static visual => visual.HealthThreshold);
        foreach (var visual in _healthVisuals)
            visual.Visual?.SetActive(visual.Visual == shown?.Visual);
    }

    protected override void OnCreated() => UpdateIndexedVisuals();
}

[AuthoredRecord]
public sealed class AttackableHealthVisual
{
    public int HealthThreshold;
    public Entity? Visual;
}
