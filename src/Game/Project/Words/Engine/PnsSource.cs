namespace Vorn.Project;

/// <summary>Where a word practice was started, for analytics. What a factory does not know stays null.</summary>
public sealed record PnsSource
{
    public string? PnsPhase { get; init; }
    public string? UILocation { get; init; }
    public string? AreaID { get; init; }
    public string? ZoneID { get; init; }
    public string? ObjectID { get; init; }

    public static PnsSource FromUI(string location, string? areaId) => new() { UILocation = location, AreaID = areaId };
}
