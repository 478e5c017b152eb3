/*
 * Tests markers and popups in the world on a small stage with a pawn, a camera and one marker
 * manager. The constructor wires the manager and writes the name of each newly highlighted marker
 * into a shared list, so a test can compare the whole order of changes. Tests add markers, move or
 * block them, step the stage and then look. Steps must run between a change and its check, because
 * the manager answers in the course of them. Presses on a marker or a popup button are answered
 * within the call, without a step.
 */
namespace Vorn.Project.Tests;

/// <summary>What the child could use just now: one thing at a time, near, looked at, and never through a wall.</summary>
public sealed class MarkerTests : IDisposable
{
    private readonly PawnStage _stage = new();
    private readonly WorldArMarkerManager _manager;
    private readonly List<string> _changes = [];

    public MarkerTests()
    {
        var camera = new Entity("Camera").Add<Camera>();
        camera.Transform.Position = new(0, 2, -4);
        var entity = new Entity("Markers");
        // The entity sleeps until camera, pawn and listener are in place, so the manager doesn't
        // wake without them and no early change goes unheard.
        entity.SetActive(false);
        _manager = entity.Add<WorldArMarkerManager>();
        PawnStage.Set(_manager, "_mainCamera", camera);
        PawnStage.Set(_manager, "_pawn", _stage.Pawn);
        // Losing the highlight arrives as null and is written as "none", which makes it a change
        // like the others.
        _manager.OnHighlightedMarkerChanged += marker => _changes.Add(marker?.Name ?? "none");
        entity.SetActive(true);
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// The list grows through the test: "near" after the walk, "far" once near is switched off,
    /// "none" when the wall at 3.6 stands before far at 4, "far" again without the wall, and "none"
    /// when far is destroyed. The comparison is with the full list, so an extra change in between
    /// would fail too.
    /// </summary>
    [Fact]
    public void OneMarkerIsMeantAndNeverThroughAWall()
    {
        var near = Add("near", new(0, 1, 3));
        var far = Add("far", new(0.2f, 1, 4));
        var behind = Add("behind", new(0, 1, -2), WorldArMarker.EnabledByType.Pawn);
        _stage.Steps(5);
        Assert.False(near.IsShowing);
        // Nothing changes until the child walks.
        WalkOn();
        Assert.Equal(["near"], _changes);
        Assert.True(near.IsHighlighted && near.IsShowing && far.IsShowing && !far.IsHighlighted && !behind.IsHighlighted);

        near.SetActive(false);
        _stage.Steps(2);
        var wall = _stage.Block(new(0, 1, 3.6f), new(4, 2, 0.1f));
        _stage.Steps(2);
        Assert.Equal(["near", "far", "none"], _changes);
        wall.Enabled = false;
        _stage.Steps(2);
        Destroy(far.Entity);
        _stage.Steps(3);
        Assert.Equal(["near", "far", "none", "far", "none"], _changes);
    }

    [Fact]
    public void MarkersStayAWhileWhenTheChildLeavesAndRestWhileTheyAreSwitchedOff()
    {
        var marker = Add("door", new(0, 1, 3));
        WalkOn();
        // The same distance of 105 gives two answers, depending on the way there. A marker that
        // shows is kept at 105 and gone by 112; one that is hidden stays hidden at 105 and is back
        // at 98. The rows build on each other, so their order matters.
        foreach (var (distance, shows) in new[] { (99f, true), (105, true), (112, false), (105, false), (98, true) })
        {
            marker.Transform.Position = new(0, 1, distance);
            _stage.Steps(2);
            Assert.Equal(shows, marker.IsShowing);
        }
        marker.Transform.Position = new(0, 1, 3);
        _stage.Steps(2);
        new WorldARMarkersToggleHighlightingEvent(false).Raise();
        _stage.Steps(2);
        Assert.False(marker.IsHighlighted);
        new WorldARMarkersToggleHighlightingEvent(true).Raise();
        _stage.Steps(2);
        Assert.True(marker.IsHighlighted);
        // A word game lies over them, however near the child stands.
        WorldArMarkerManager.HideAllMarkers();
        _stage.Steps(2);
        Assert.False(marker.IsShowing);
        WorldArMarkerManager.ShowMarkersAgain();
        _stage.Steps(2);
        Assert.True(marker.IsShowing);
    }

    /// <summary>
    /// Without a handler a press fails, and with one the handler's answer decides. A marker that
    /// isn't interactable fails even while its handler would say yes. Each press tells exactly one
    /// of the two listeners, hence no, no, yes, no.
    /// </summary>
    [Fact]
    public void APressAsksTheOwner()
    {
        var marker = Add("door", new(0, 1, 3));
        var told = new List<string>();
        marker.OnInteractionSucceeded.Add(() => told.Add("yes"));
        marker.OnInteractionFailed.Add(() => told.Add("no"));
        Assert.False(marker.Interact());
        var opens = false;
        // The handler reads the variable at each press, so changing it later changes the answer.
        marker.InteractHandler = () => opens;
        Assert.False(marker.Interact());
        opens = true;
        Assert.True(marker.Interact());
        marker.Interactable = false;
        Assert.False(marker.Interact());
        Assert.Equal(["no", "no", "yes", "no"], told);
    }

    /// <summary>However often it was shown, and only while it is.</summary>
    [Fact]
    public void AnOfferOfTheWorldHearsEachPressOnce()
    {
        var entity = new Entity("Offer");
        entity.SetActive(false);
        var (popup, offer, button) = (entity.Add<WorldPopupView>(), entity.Add<WorldPopupInteraction>(), entity.Add<VornButton>());
        PawnStage.Set(popup, "_canvas", Canvas.Create("Panel", kind: CanvasKind.World, parent: entity.Transform));
        PawnStage.Set(offer, "_popup", popup);
        PawnStage.Set(offer, "_button", button);
        entity.SetActive(true);
        var sold = 0;
        offer.OnInteracted += () => sold++;
        // Each row makes its change and then presses once. Before the first showing a press sells
        // nothing, a second Show without hiding adds one sale and not two, and a press after
        // HidePopup leaves the count at 2.
        foreach (var (change, expected) in new (Action, int)[] { (() => { }, 0), (Show, 1), (Show, 2), (popup.HidePopup, 2), (Show, 3) })
        {
            change();
            button.onClick.Raise();
            Assert.Equal(expected, sold);
        }

        void Show() => popup.ShowPopup(_stage.Pawn);
    }

    /// <summary>
    /// Pushes the pawn forward for six steps, then lets go and gives it ten more to settle.
    /// </summary>
    private void WalkOn()
    {
        _stage.Push(Vector3.UnitZ);
        _stage.Steps(6);
        _stage.Push();
        _stage.Steps(10);
    }

    /// <summary>
    /// Fields are set while the entity sleeps, so the marker wakes with its canvas and its way of
    /// being enabled already known.
    /// </summary>
    private static WorldArMarker Add(string name, Vector3 at, WorldArMarker.EnabledByType by = WorldArMarker.EnabledByType.Camera)
    {
        var entity = new Entity(name);
        entity.SetActive(false);
        entity.Transform.Position = at;
        var marker = entity.Add<WorldArMarker>();
        PawnStage.Set(marker, "_canvas", Canvas.Create("Plate", kind: CanvasKind.World, parent: entity.Transform));
        PawnStage.Set(marker, "_enabledBy", by);
        entity.SetActive(true);
        return marker;
    }
}
