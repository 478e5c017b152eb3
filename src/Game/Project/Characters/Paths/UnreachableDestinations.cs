namespace Vorn.Project;

/// <summary>Places that somebody has failed to reach, for a while. Those that lie close together count as one.</summary>
public sealed class UnreachableDestinations(TimeSpan expirationTime, float tolerance)
{
    private readonly Dictionary<(int X, int Y, int Z), DateTime> _unReachableDestinations = [];
    private DateTime _latestExpirationCleanUp = GameLoop.Current.UtcNow;

    public void Add(Vector3 destination) => _unReachableDestinations[GetVectorWithReducedPrecision(tolerance, destination)] = GameLoop.Current.UtcNow;

    public bool Contains(Vector3 destination) =>
        _unReachableDestinations.TryGetValue(GetVectorWithReducedPrecision(tolerance, destination), out var created) && !IsExpired(created);

    /// <summary>Throws away what has expired, at most once in the time that things last.</summary>
    public void Refresh()
    {
        if (!IsExpired(_latestExpirationCleanUp))
            return;
        foreach (var (cell, created) in _unReachableDestinations)
            if (IsExpired(created))
                _unReachableDestinations.Remove(cell);
        _latestExpirationCleanUp = GameLoop.Current.UtcNow;
    }

    public static (int X, int Y, int Z) GetVectorWithReducedPrecision(float tolerance, Vector3 vector) =>
        ((int)MathF.Round(vector.X / tolerance), (int)MathF.Round(vector.Y / tolerance), (int)MathF.Round(vector.Z / tolerance));

    private bool IsExpired(DateTime created) => GameLoop.Current.UtcNow - created > expirationTime;
}
