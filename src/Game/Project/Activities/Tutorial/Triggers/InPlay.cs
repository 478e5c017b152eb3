using System.Collections;
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>
/// The child is put into its place while the area is still being entered. What a volume starts then would break off the rest of
/// that, or happen behind the loading screen.
/// </summary>
internal static class InPlay
{
    /// <summary>Whoever is held by a lesson, or by words that wait for a tap, hears them out.</summary>
    private static bool IsFree => GameSceneController.Instance is { CurrentState: PlayingState } && GameInput.Instance?.IsInputEnabled(GameInput.DisabledInput.Movement) == true;

    /// <summary>As soon as the child plays and can walk, if it is still so.</summary>
    public static void Do(Component owner, Func<bool> isStillSo, Action action)
    {
        if (IsFree)
            action();
        else
            owner.Start(Wait(isStillSo, action));
    }

    private static IEnumerator Wait(Func<bool> isStillSo, Action action)
    {
        while (!IsFree)
            yield return null;
        if (isStillSo())
            action();
    }
}
