namespace Vorn.Project;

/// <summary>Something that food or a power-up lets the child do for a while.</summary>
public abstract class AbilityConfig : Asset;
