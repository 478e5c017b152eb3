namespace Vorn.Services;

/// <summary>Whoever guesses a password has to wait: after a few wrong ones longer each time. A right one ends it.</summary>
internal sealed class WrongPasswords(TimeProvider clock)
{
    private const int Free = 5;
    private static readonly TimeSpan ShortestWait = TimeSpan.FromSeconds(5), LongestWait = TimeSpan.FromMinutes(1), Memory = TimeSpan.FromHours(1);

    private readonly Dictionary<string, (int Count, DateTimeOffset Last)> _tries = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Counts before the password is looked at, so that many tries at once don't slip through.</summary>
    public void Count(string email)
    {
        lock (_tries)
        {
            var now = clock.GetUtcNow();
            foreach (var old in _tries.Where(tries => Since(tries.Value.Last) > Memory).Select(tries => tries.Key).ToArray())
                _tries.Remove(old);
            var (count, last) = _tries.GetValueOrDefault(email);
            if (count >= Free && WaitAfter(count) - Since(last) is { Ticks: > 0 } rest)
                throw new ServiceFailure(FailureType.Unauthorized, $"That was wrong too often. Please wait {Math.Ceiling(rest.TotalSeconds)} seconds and try again.");
            _tries[email] = (count + 1, now);

            // Nobody waits for years because the clock was set back.
            TimeSpan Since(DateTimeOffset last) => (now - last).Duration();
        }
    }

    public void Forget(string email)
    {
        lock (_tries)
            _tries.Remove(email);
    }

    private static TimeSpan WaitAfter(int count) =>
        TimeSpan.FromTicks(Math.Min(LongestWait.Ticks, ShortestWait.Ticks << Math.Min(count - Free, 8)));
}
