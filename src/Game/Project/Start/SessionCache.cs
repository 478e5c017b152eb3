namespace Vorn.Project;

/// <summary>What is worked out once for each session.</summary>
public sealed class SessionCache
{
    public bool IsSchoolAccount { get; set; }
    public SessionActionType LatestSessionActionType { get; set; }
}
