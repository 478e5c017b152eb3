namespace Vorn.Engine;

/// <summary>A record or asset that knows when it can't work as it is written. The content check names the place.</summary>
public interface ICheckedRecord
{
    /// <summary>A sentence for the designer, or nothing. What is wrong in another file is thrown as a <see cref="ContentException"/> with its place.</summary>
    string? FindFault();
}
