/*
 * Checks the book of collected words in the running game: how words are spread over pages, and how
 * one turns them by key, gamepad or typed number. The single test goes through the book in order,
 * each step starting from the page the last one left open.
 */
using Vorn.Project.Tests;

namespace Vorn.Journeys;

public sealed class BookTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("book-").FullName;

    private static WordCollectionView Book => FindFirst<WordCollectionView>()!;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void TheBookHasAllCollectedWordsPageByPage()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "play");
        // 30 words at 24 a page make 2 pages, with 6 words on the second.
        GameRun.Game.Profile.DebugAddWordsToCollection([.. BankWords.All.Take(30).Select(word => new WordActivityContext(WordActivityType.AssembleSyllables, word))]);
        var refresh = GameRun.Game.WordActivityController.RefreshAvailableWordActivitiesAsync(forceUpdate: true, default);
        // Frames are run until the task is done, so the game goes on while the words are fetched.
        run.Until(() => refresh.IsCompleted, "the words to arrive");
        new OpenMenuEvent(MenuView.CityBook).Raise();
        run.Until(() => FindAll<WordButtonWidget>().Count() == 24, "the first page");
        Assert.Equal(("30", "/ 2"), (Book.CollectedWordsLabel.Text, Book.TotalPagesLabel.Text));

        new PlayingChild(run.Frames, Hands.Keys).Press(Book.PageRightButton);
        run.Until(() => FindAll<WordButtonWidget>().Count() == 6, "the second page");
        run.Frames(2);
        // Focus must stay on the button although there is no further page.
        Assert.Equal(Book.PageRightButton, Focus.Current);
        // What is no number leaves page 2 open; 0 is raised to the first page and 9 lowered to the
        // last.
        foreach (var (typed, page, words) in new[] { ("x", "2", 6), ("0", "1", 24), ("9", "2", 6) })
        {
            Book.PageNumberInput.SetSilently(typed);
            // The text was set silently, so the end of typing has to be raised by hand.
            Book.PageNumberInput.Ended.Raise(typed);
            Assert.Equal((page, words), (Book.PageNumberInput.Text, FindAll<WordButtonWidget>().Count()));
        }
        // The way back leads over the field for the number.
        new PlayingChild(run.Frames, Hands.Gamepad).Press(Book.PageLeftButton);
        Assert.Equal(24, FindAll<WordButtonWidget>().Count());
        FindFirst<WordButtonWidget>()!.Button.Press();
        run.Until(() => FindFirst<DefinitionCardView>() is { } card && card.WordLabel.Text == FindFirst<WordButtonWidget>()!.Word.FullWord.Text, "the card");
    }
}
