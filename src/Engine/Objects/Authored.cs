namespace Vorn.Engine;

/// <summary>A field or property that content fills, private ones included, and that copies of a template take over.</summary>
/// <param name="formerName">An older name that content may still use.</param>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute(string? formerName = null) : Attribute
{
    public string? FormerName { get; } = formerName;

    /// <summary>Names what the rest of the record is about, which is no use of it.</summary>
    public bool Describes { get; init; }
}

/// <summary>A plain record or class whose public fields are all authored.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class AuthoredRecordAttribute : Attribute;

/// <summary>Hooks of one kind run in ascending order; components without it have 0.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RunOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}

/// <summary>Adding the component also adds this one when it is missing.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class NeedsAttribute(Type companion) : Attribute
{
    public Type Companion { get; } = companion;
}
