/*
 * Decides each frame which markers show and which single one is highlighted. OnFrame waits until
 * the pawn has moved in the area, then ShowAndFindBest shows or hides markers by distance and
 * returns the nearest usable one, which Highlight compares with the current one before it tells
 * listeners. Hiding all markers stops this whole pass, while the toggle event stops only the
 * highlighting. The list of markers and the flag that hides them are static members of
 * WorldArMarker, so they are shared beyond this component.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Lets markers be used, or hides what can be used while something else counts.</summary>
public readonly record struct WorldARMarkersToggleHighlightingEvent(bool NewState) : IGameEvent;

/// <summary>Shows the markers near the pawn, and highlights the one that it, or the camera, looks at: the nearest with nothing in between.</summary>
[RunOrder(40)]
public sealed class WorldArMarkerManager : Component
{
    /// <summary>A marker that shows goes on showing until the pawn is so much further away.</summary>
    private const float Hysteresis = 10;

    /// <summary>Squared metres a second; slower than a step.</summary>
    private const float Stillness = 0.5f;

    private static readonly Vector3 EyeHeight = new(0, 1, 0);

    [Authored] private Camera _mainCamera = null!;
    [Authored] private PawnController _pawn = null!;
    [Authored] private LayerMask _occlusionMask = LayerMask.Default;

    private WorldArMarker? _highlightedArMarker;
    /// <summary>
    /// Remembers that listeners were last told of a marker, which the reference alone can't tell
    /// once that marker is destroyed or the reference is cleared.
    /// </summary>
    private bool _hasHighlightedMarker;
    private bool _updateHighlighting = true;
    private bool _pawnHasMovedSinceAreaEntered;

    /// <summary>Also raised with the same marker, when an enemy steps in its way or leaves.</summary>
    public event Action<WorldArMarker?>? OnHighlightedMarkerChanged;

    public WorldArMarker? HighlightedMarkerOrNull => Alive(_highlightedArMarker) ? _highlightedArMarker : null;

    /// <summary>Nothing changes until the pawn walks.</summary>
    public void OnAreaEntered() => _pawnHasMovedSinceAreaEntered = false;

    /// <summary>For a game or a shop that lies over the world, until <see cref="ShowMarkersAgain"/>.</summary>
    public static void HideAllMarkers()
    {
        // Goes through a copy, so the list may change while markers hide.
        foreach (var marker in WorldArMarker.ActiveList.ToArray())
            marker.HideMarker();
        WorldArMarker.AreAllHidden = true;
    }

    /// <summary>
    /// Shows nothing by itself: the next OnFrame brings back those within their visible distance.
    /// One that had lingered in the margin beyond it stays hidden until the pawn comes nearer.
    /// </summary>
    public static void ShowMarkersAgain() => WorldArMarker.AreAllHidden = false;

    public void ToggleAllHighlighting(WorldARMarkersToggleHighlightingEvent toggle)
    {
        _updateHighlighting = toggle.NewState;
        if (toggle.NewState)
            return;
        foreach (var marker in WorldArMarker.ActiveList.ToArray())
            if (marker.IsHighlighted)
                marker.SetHighlight(false);
        // The flag beside it is left alone and no event is raised here. Once highlighting is on
        // again, Highlight sees the difference and reports either a new marker or null.
        _highlightedArMarker = null;
    }

    protected override void OnCreated() => GameEventChannel<WorldARMarkersToggleHighlightingEvent>.Instance.AddListener(ToggleAllHighlighting);

    protected override void OnRemoved() => GameEventChannel<WorldARMarkersToggleHighlightingEvent>.Instance.RemoveListener(ToggleAllHighlighting);

    protected override void OnFrame()
    {
        if (WorldArMarker.AreAllHidden)
            return;
        if (!_pawnHasMovedSinceAreaEntered)
        {
            // The speed is compared squared, so 0.5 means about 0.71 metres a second. The frame
            // that notices the movement still returns; markers follow in the next one.
            _pawnHasMovedSinceAreaEntered = _pawn.Motor.Velocity.Flat().LengthSquared() > Stillness;
            return;
        }
        var best = ShowAndFindBest();
        // While use is held back the highlight is taken away, but markers go on showing and hiding
        // by distance.
        if (_updateHighlighting)
            Highlight(Alive(GameInput.Instance) && GameInput.Instance.HoldsBackUse ? null : best);
    }

    private WorldArMarker? ShowAndFindBest()
    {
        var eye = _pawn.WorldPosition + EyeHeight;
        var (best, bestDistance) = ((WorldArMarker?)null, float.PositiveInfinity);
        var markers = WorldArMarker.ActiveList;
        for (var i = 0; i < markers.Count; i++)
        {
            var marker = markers[i];
            // Measured from the pawn's eye even for markers that the camera enables, so looking at
            // one from afar isn't enough.
            var distance = Vector3.Distance(eye, marker.Transform.Position);
            // With a visible distance of 20, a marker appears at 20 and goes at 30. In between it
            // keeps its state, so it doesn't flicker at the edge.
            if (distance <= marker.VisibleDistance && !marker.IsShowing)
                marker.ShowMarker(_pawn);
            else if (distance >= marker.VisibleDistance + Hysteresis && marker.IsShowing)
                marker.HideMarker();
            // The cheap distance checks come first, so a line is cast only for a marker that could
            // still win. At equal distance the earlier one in the list stays.
            if (distance < bestDistance && distance <= marker.InteractionDistance && IsLookedAt(marker, eye))
                (best, bestDistance) = (marker, distance);
        }
        return best;
    }

    private bool IsLookedAt(WorldArMarker marker, Vector3 eye) => marker.EnabledBy switch
    {
        WorldArMarker.EnabledByType.Camera => IsSeenByCamera(marker),
        WorldArMarker.EnabledByType.Pawn => IsSeenByPawn(marker, eye),
        WorldArMarker.EnabledByType.Either => IsSeenByCamera(marker) || IsSeenByPawn(marker, eye),
        _ => false,
    };

    private bool IsSeenByCamera(WorldArMarker marker) =>
        IsSeenFrom(marker, _mainCamera.Transform.Position, _mainCamera.Transform.Forward, marker.CameraInteractionAngle);

    /// <summary>
    /// Only the pawn's check passes the surface: facing the way it points counts as well as facing
    /// the marker.
    /// </summary>
    private bool IsSeenByPawn(WorldArMarker marker, Vector3 eye) =>
        IsSeenFrom(marker, eye, _pawn.Transform.Forward, marker.PawnInteractionAngle, marker.Surface);

    private bool IsSeenFrom(WorldArMarker marker, Vector3 eye, Vector3 forward, float mostAngle, Transform? surface = null)
    {
        var target = marker.Transform.Position;
        if (marker.IgnoreYAxisInteractionAngle)
            forward = forward.Flat();
        // Either angle will do, but in both cases anything on the occlusion mask between eye and
        // marker rules it out. The line is cast only after an angle has passed.
        return (forward.AngleTo((target - eye).Flat()) <= mostAngle || surface != null && forward.AngleTo(surface.Forward) <= mostAngle)
            && !Physics.Line(eye, target, out _, _occlusionMask);
    }

    private void Highlight(WorldArMarker? best)
    {
        var current = HighlightedMarkerOrNull;
        // The old marker is switched off before the new one is switched on, and listeners hear of
        // it after both, when the fields are up to date.
        if (best != current)
        {
            current?.SetHighlight(false);
            best?.SetHighlight(true);
            (_highlightedArMarker, _hasHighlightedMarker) = (best, best != null);
            OnHighlightedMarkerChanged?.Invoke(best);
        }
        else if (_hasHighlightedMarker && current == null)
        {
            // It was destroyed, or highlighting was off in between.
            (_highlightedArMarker, _hasHighlightedMarker) = (null, false);
            OnHighlightedMarkerChanged?.Invoke(null);
        }
        else if (current != null)
        {
            // Tick may change the combat state, so it is read before and compared after. Only the
            // marker that stays highlighted is ticked here, starting the frame after it was
            // chosen.
            var wasInCombat = current.InCombatState;
            current.Tick();
            if (wasInCombat != current.InCombatState)
                OnHighlightedMarkerChanged?.Invoke(current);
        }
    }
}
