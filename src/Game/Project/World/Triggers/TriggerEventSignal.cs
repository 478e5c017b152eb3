using System.Diagnostics.CodeAnalysis;

namespace Vorn.Project.TriggerSystem;

/// <summary>What travels through the trigger graph. Always a copy: what a receiver changes, nobody else sees.</summary>
public struct TriggerEventSignal(Collider? other, bool value, Trigger.TriggerFilter filterResult, Contact? collision, TriggerEventSignal.TriggerType type)
{
    public enum TriggerType { None, TriggerEnter, TriggerExit }

    public bool Value { get; set; } = value;

    /// <summary>Who caused it; none for signals made by code.</summary>
    public Collider? Other = other;

    /// <summary>Valid only while the signal is being told.</summary>
    public Contact? Collision = collision;
    public Trigger.TriggerFilter FilterResult = filterResult;
    public TriggerType Type = type;

    /// <summary>One that code sends: it answers yes to every question about its cause.</summary>
    public static TriggerEventSignal ByCode(bool value) => new(null, value, Trigger.TriggerFilter.Everything, null, TriggerType.None);

    public readonly bool HasHitPlayer => HasHit(Trigger.TriggerFilter.Player) || Other?.Entity.Tag == "Player";
    public readonly bool HasHitEnemyNpc => HasHit(Trigger.TriggerFilter.EnemyNPC) || Other?.Body?.Entity.Tag == "EnemyNPC";
    public readonly bool HasHitRigidbody => HasHit(Trigger.TriggerFilter.Rigidbody) || Other?.Body != null;
    public readonly bool HasHitCarryableObject() => HasHit(Trigger.TriggerFilter.CarryableObject) || HasHitCarryableObject(out _);
    public readonly bool HasHitCollider => Collision?.Other != null;
    public readonly bool HasHitTriggerCollider => Other is { IsTrigger: true };

    public void OverrideSignalValue(bool value) => Value = value;

    /// <summary>Only for what a body of its own carries along.</summary>
    public readonly bool HasHitCarryableObject([NotNullWhen(true)] out CarryableObject? carryable) => (carryable = Other?.Body?.Get<CarryableObject>()) != null;

    public readonly bool HasHit(Trigger.TriggerFilter filter) => (FilterResult & filter) == filter;
}
