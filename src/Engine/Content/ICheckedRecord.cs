namespace Vorn.Engine;

/// <summary>A record or asset that knows when it can't work as it is written. The content check names the place.</summary>
public interface ICheckedRecord
{
    /// <summary>A sentence for the designer, or nothing.</summary>
    string? FindFault();
}
