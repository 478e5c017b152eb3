namespace Vorn.Project.Tests;

public sealed class GraffitiWordsTests : Core.Tests.GameTest
{
    /// <param name="early">Words of the day that need a wall each; <paramref name="late"/> ones can share one.</param>
    [Theory]
    [InlineData(5, 2, 4, "a b c d + e f")]
    [InlineData(5, 2, 2, "a b c d")]
    [InlineData(5, 4, 3, "a b c d + e f g")]
    // The early word without a wall is for another day.
    [InlineData(3, 5, 2, "a b + f g")]
    [InlineData(1, 0, 3, "a")]
    [InlineData(1, 3, 2, "a")]
    // Nine of ten would leave a mission of a single word, seven of eight as well; five of six stay five.
    [InlineData(4, 3, 7, "a b c + d e f g")]
    [InlineData(7, 8, 0, "a b c d e")]
    [InlineData(5, 6, 0, "a b c d e")]
    [InlineData(6, 0, 9, "a b c d e + f g h i")]
    [InlineData(6, 0, 0, "")]
    public void AMissionTakesWhatItsWallsCanHold(int walls, int early, int late, string expected)
    {
        var words = new WordsForActivity();
        words.EarlyRepetitions.AddRange(Words(0, early));
        words.LateRepetitions.AddRange(Words(early, late));
        words.AllWordsForActivity.AddRange(Words(0, early + late));
        var shared = new GraffitiWords(words, walls, mostLateWords: 6);
        Assert.Equal(expected, Text(shared));
    }

    [Fact]
    public void DevelopersGetWallsWithoutWords()
    {
        var words = new WordsForActivity();
        words.EarlyRepetitions.AddRange(Words(0, 5));
        words.LateRepetitions.AddRange(Words(5, 2));
        Assert.Equal("a b c", Text(new(words, 5, 6, new(2, AllowLateRepetitions: false))));
        Assert.Equal("a b + f g", Text(new(words, 5, 6, new(2, AllowLateRepetitions: true))));
        Assert.Equal("a", Text(new(words, 5, 6, new(9, AllowLateRepetitions: false))));
    }

    private static IEnumerable<WordActivityContext> Words(int from, int count) =>
        Enumerable.Range(from, count).Select(i => new WordActivityContext(WordActivityType.AssembleSyllables, new WordData { Id = $"{(char)('a' + i)}" }));

    private static string Text(GraffitiWords words) =>
        string.Join(" + ", new[] { words.EarlyRepetitions, words.LateRepetitions }.Where(list => list.Count > 0).Select(list => string.Join(" ", list.Select(word => word.Word.Id))));
}
