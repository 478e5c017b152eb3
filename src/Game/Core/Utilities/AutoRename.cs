namespace Vorn.Core;

/// <summary>Offers the name that its scene object should carry.</summary>
public interface IAutoRenamable
{
    string GetAutoRenamableName();
}

/// <summary>Offers names for the children of its scene object.</summary>
public interface IAutoChildRenamable
{
    string GetAutoChildRenamableName(int childIndex);
}
