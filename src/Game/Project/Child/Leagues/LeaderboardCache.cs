/*
 * Collects the scores of a round and turns them into ranked rows. Players are added first, then
 * UpdatePlayer sets their scores and marks the cache dirty when one differs from the last taken
 * ranking. GetLeaderboard only reads; ConsumeRankingChanges also makes the current scores the new
 * basis, clears the mark and announces the local player's rank.
 */
namespace Vorn.Project;

public sealed class LeaderboardPlayer
{
    public string PlayerId = "";
    public string Name = "";
    public bool IsLocalPlayer;
}

/// <summary>A row of the leaderboard.</summary>
public sealed class RoundLeaderboardEntry
{
    /// <summary>
    /// Ranks start at 1, so -1 can't be mistaken for one.
    /// </summary>
    private const int NoRank = -1;

    public LeaderboardPlayer? Player;
    public int WordExposures;
    public int Rank = NoRank;
    public int PreviousRank;

    public bool HasRank => Rank != NoRank;
    public bool HasChangedRank => Rank != PreviousRank;
}

public sealed class RoundRankingChange
{
    public List<RoundLeaderboardEntry> Rankings = [];
}

/// <summary>Ranks the players of one round by the words that they have practised.</summary>
public sealed class LeaderboardCache
{
    private readonly Dictionary<string, LeaderboardEntry> _cache = [];
    private bool _isDirty;

    public event Action<int>? OnPlayerRankingChanged;

    /// <summary>A score has changed since the ranking was last taken.</summary>
    public bool IsDirty => _isDirty;
    public int PlayerRank { get; private set; }

    public void Clear()
    {
        _cache.Clear();
        _isDirty = false;
    }

    /// <summary>
    /// Replaces an entry with the same id and so sets its scores back to 0. Call it before
    /// UpdatePlayer.
    /// </summary>
    public void AddPlayer(LeaderboardPlayer player) => _cache[player.PlayerId] = new() { Player = player };

    public void UpdatePlayer(string playerId, int score)
    {
        // A score may arrive for an id that was never added; its row then has no Player.
        if (!_cache.TryGetValue(playerId, out var entry))
            _cache[playerId] = entry = new();
        entry.NewScore = score;
        // The mark stays once set: a score that goes from 0 to 5 and back to 0 leaves the cache
        // dirty until the ranking is consumed or cleared.
        _isDirty |= score != entry.PreviousScore;
    }

    /// <summary>Equal scores share a rank, and the next lower one takes the next number; who has nothing has no rank.</summary>
    public List<RoundLeaderboardEntry> GetLeaderboard()
    {
        var rows = _cache.Values.OrderByDescending(entry => entry.NewScore)
            .Select(entry => new RoundLeaderboardEntry { Player = entry.Player, WordExposures = entry.NewScore }).ToList();
        // The rows are sorted already, so a score's place among the distinct ones gives its rank.
        // Scores of 9, 5, 5, 2 and 0 get the ranks 1, 2, 2, 3 and none.
        var scores = rows.Select(row => row.WordExposures).Distinct().ToList();
        foreach (var row in rows)
            if (row.WordExposures != 0)
                row.Rank = scores.IndexOf(row.WordExposures) + 1;
        return rows;
    }

    public RoundRankingChange ConsumeRankingChanges()
    {
        var rows = GetLeaderboard();
        foreach (var entry in _cache.Values)
            entry.PreviousScore = entry.NewScore;
        // Basis and mark are reset before the event, so a score that a listener changes counts as
        // new.
        _isDirty = false;
        if (rows.Find(row => row.Player is { IsLocalPlayer: true }) is { } own)
        {
            PlayerRank = own.Rank;
            // Raised on every call in which the local player has a row, even with the same rank.
            // The value is -1 while the player has no words.
            OnPlayerRankingChanged?.Invoke(own.Rank);
        }
        return new() { Rankings = rows };
    }

    public sealed class LeaderboardEntry
    {
        public LeaderboardPlayer? Player;
        public int PreviousScore;
        public int NewScore;
    }
}
