/*
 * Tests how news of tutorial steps reaches its receivers and how a highlight reaches its element.
 * The first test takes FtueSystem through registration, Construct and changes of state, while
 * receivers write what they hear into _told. Told hands that list over and empties it, so each
 * check sees only what came since the one before.
 */
using Vorn.Core.Tests;
using Vorn.Project.Storage;

namespace Vorn.Project.Tests;

public sealed class TutorialStepTests : ProgressTest
{
    private static readonly FtueId First = new() { Name = "First" }, Second = new() { Name = "Second" };
    private readonly List<string> _told = [];

    [Fact]
    public void ReceiversHearEachChangeOnceInTheirOrderWhateverTheOthersDo()
    {
        var tutorial = FtueSystem.Instance;
        Assert.Equal(FtueStateType.None, tutorial.GetFtueState(First));
        tutorial.RegisterCompletedHandler(new Receiver(First, state => Tell("early", state)));
        tutorial.RegisterCompletedHandler(new Receiver(null!, _ => throw new InvalidOperationException()));
        // Stored before Construct, so the system starts with Second completed; that is what the
        // late receiver hears when it registers.
        Document.FtueStates[Second.Id] = FtueStateType.Completed;
        tutorial.Construct(new(Config, Storage, Analytics, Items));
        Assert.Empty(_told);

        var faulty = new Receiver(First, state =>
        {
            if (state == FtueStateType.Initiated)
                throw new InvalidOperationException("a door that is gone");
        });
        // Registered between early and chain, so its exception comes before chain's turn; chain
        // must hear the news all the same.
        tutorial.RegisterCompletedHandler(faulty);
        tutorial.RegisterCompletedHandler(new Receiver(First, state =>
        {
            Tell("chain", state);
            // Changes another step in the middle of the news about First. Late is expected to hear
            // of it, although Second was completed already.
            if (state == FtueStateType.Initiated)
                Second.Complete();
        }));
        tutorial.RegisterCompletedHandler(new Receiver(Second, state => Tell("late", state)));
        Assert.Equal(["chain None", "late Completed"], Told());

        tutorial.SetFtueState(First, FtueStateType.Initiated, null);
        Assert.Equal(["early Initiated", "chain Initiated", "late Completed"], Told());
        // A second start of the game scene must not double the news.
        tutorial.Construct(new(Config, Storage, Analytics, Items));
        // Throws away what the second Construct may have told, so that the next check covers
        // Complete alone.
        Told();
        First.Complete();
        Assert.Equal(["early Completed", "chain Completed"], Told());

        void Tell(string who, FtueStateType state) => _told.Add($"{who} {state}");

        List<string> Told()
        {
            List<string> told = [.. _told];
            _told.Clear();
            return told;
        }
    }

    [Fact]
    public void AHighlightWaitsForItsElement()
    {
        var id = new FtueElementId { Name = "EatButton" };
        // Asked for before any view with this id exists; the view has to find it out when it
        // wakes.
        FtueElementView.SetHighlighted(id, true);
        var (button, glow) = (new Entity("Button"), new Entity("Glow"));
        // Kept inactive until Author has filled the fields, so that the view does not wake without
        // its id and glow.
        button.SetActive(false);
        button.Add<FtueElementView>().Author(("_elementId", id), ("_highlightObject", glow));
        button.SetActive(true);
        Assert.True(glow.Active);
        button.SetActive(false);
        // The change comes while the button is off, and must show as soon as it is on again.
        FtueElementView.SetHighlighted(id, false);
        button.SetActive(true);
        Assert.False(glow.Active);
    }

    private sealed class Receiver(FtueId step, Action<FtueStateType> told) : IFtueEventHandler
    {
        public FtueId FtueId => step;

        public void SetFtueState(FtueStateType state) => told(state);
    }
}
