/*
 * Does its work in the constructor, step by step on the same two lists, so each step relies on the
 * counts left by the one before. Late words first fill empty walls, then the late list is cut,
 * padding walls are freed, a wall is kept for late words, and finally some words may be given
 * back. Afterwards TotalWordInteractionsTodo is never more than the number of walls.
 */
namespace Vorn.Project;

/// <summary>
/// Shares the day's words out to the walls of one mission: a wall for each early word, and one more for all late ones together.
/// What is not taken waits for the next mission, which shall have enough of it to be one.
/// </summary>
public sealed class GraffitiWords
{
    private const string kLogPrefix = "GraffitiGameActivity: ";
    private const int LeastForNextMission = 3, LeastForThisOne = 4;

    private readonly int _walls;

    /// <param name="walls">At least one.</param>
    /// <param name="freeForPadding">Walls that developers want to be painted without a word; none for none.</param>
    public GraffitiWords(WordsForActivity words, int walls, int mostLateWords, PaddingWalls? freeForPadding = null)
    {
        _walls = walls;
        // Both lists are new ones, so cutting them leaves the lists in words as they were.
        EarlyRepetitions = [.. words.EarlyRepetitions.Take(walls)];
        LateRepetitions = [.. words.LateRepetitions];
        var hasMovedLateWords = FillEmptyWalls();
        Cut(LateRepetitions, mostLateWords);
        if (freeForPadding is { } padding)
            Free(padding);
        MakeRoomForLateWall(hasMovedLateWords, mostLateWords);
        Log.Info($"{kLogPrefix}After spreading out words early repetitions words have count {EarlyRepetitions.Count} and late reps have {LateRepetitions.Count}");
        LeaveEnoughForNextMission(words.AllWordsForActivity.Count);
        Log.Info($"{kLogPrefix}After balancing words early repetitions words have count {EarlyRepetitions.Count} and late reps have {LateRepetitions.Count}");
    }

    public readonly record struct PaddingWalls(int Count, bool AllowLateRepetitions);

    public List<WordActivityContext> EarlyRepetitions { get; }
    public List<WordActivityContext> LateRepetitions { get; }

    /// <summary>Walls with words on them.</summary>
    public int TotalWordInteractionsTodo => EarlyRepetitions.Count + (LateRepetitions.Count > 0 ? 1 : 0);

    /// <returns>Whether late words have become early ones.</returns>
    private bool FillEmptyWalls()
    {
        var missing = _walls - EarlyRepetitions.Count;
        // One empty wall is kept for the late words that remain. With 6 walls, 3 early and 5 late
        // words, 3 walls are missing and 2 words move, giving 5 early and 3 late. With only 2 late
        // words both move, and none are left to need a wall.
        var move = missing < 2 || LateRepetitions.Count == 0 ? 0 : missing > LateRepetitions.Count ? LateRepetitions.Count : missing - 1;
        EarlyRepetitions.AddRange(LateRepetitions.Take(move));
        LateRepetitions.RemoveRange(0, move);
        if (_walls == 1)
        {
            // A single wall has no room for both kinds: an early word wins, and without one the
            // first late word takes its place.
            if (EarlyRepetitions.Count == 0)
                EarlyRepetitions.AddRange(LateRepetitions.Take(1));
            LateRepetitions.Clear();
        }
        return move > 0;
    }

    private void Free(PaddingWalls padding)
    {
        Log.Info($"{kLogPrefix}trying to enforce {padding.Count} padding walls!");
        if (!padding.AllowLateRepetitions)
        {
            Log.Info($"{kLogPrefix}late reps not allowed with padding walls - will clear late reps!");
            LateRepetitions.Clear();
        }
        var wanted = padding.Count + (LateRepetitions.Count > 0 ? 1 : 0);
        // One early word stays if there was any. With 5 walls, 5 early words, some late ones and a
        // Count of 2, wanted is 3 and possible 4, so 2 early words remain; with the late wall that
        // makes 3, and 2 walls are free.
        var possible = EarlyRepetitions.Count - 1;
        if (wanted > possible)
            Log.Warning($"{kLogPrefix}Requested minimum paddingwalls to do that exceeds the possible amount! Lowering the padding walls to {possible}");
        Cut(EarlyRepetitions, EarlyRepetitions.Count - Math.Clamp(wanted, 0, Math.Max(0, possible)));
    }

    private void MakeRoomForLateWall(bool hasMovedLateWords, int mostLateWords)
    {
        // Acts only when early words fill every wall and late ones are left: 4 walls with 4 early
        // and 2 late words end with 3 early and 2 late.
        if (EarlyRepetitions.Count != _walls || LateRepetitions.Count == 0)
            return;
        var last = EarlyRepetitions[^1];
        EarlyRepetitions.RemoveAt(EarlyRepetitions.Count - 1);
        if (hasMovedLateWords && LateRepetitions.Count < mostLateWords)
            LateRepetitions.Add(last);
    }

    private void LeaveEnoughForNextMission(int wordsOfTheDay)
    {
        var taken = EarlyRepetitions.Count + LateRepetitions.Count;
        var rest = wordsOfTheDay - taken;
        var missing = LeastForNextMission - rest;
        // Nothing is given back if the rest is already 0 or at least 3, or if this mission would
        // fall below 4 words.
        if (rest is not (1 or 2) || taken < LeastForNextMission || taken - missing < LeastForThisOne)
            return;
        Log.Info($"{kLogPrefix}balancing words to ensure next activity has atleast {LeastForNextMission} words");
        // Late words go back first. Of 9 words, 7 early and 1 late are taken, so the rest is 1 and
        // 2 are missing: the late word and one early word go back, leaving 6 here and 3 for later.
        var late = Math.Min(missing, LateRepetitions.Count);
        Cut(LateRepetitions, LateRepetitions.Count - late);
        Cut(EarlyRepetitions, EarlyRepetitions.Count - (missing - late));
    }

    private static void Cut(List<WordActivityContext> words, int most)
    {
        if (words.Count > most)
            words.RemoveRange(most, words.Count - most);
    }
}
