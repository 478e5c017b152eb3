using System.Collections;

namespace Vorn.Project;

/// <summary>
/// The child is put into its place while the area is still being entered. What a volume starts then would break off the rest of
/// that, or happen behind the loading screen.
/// </summary>
internal static class InPlay
{
    /// <summary>As soon as the child plays, if it is still so.</summary>
    public static void Do(Component owner, Func<bool> isStillSo, Action action)
    {
        if (GameSceneController.Instance is { CurrentState: PlayingState })
            action();
        else
            owner.Start(Wait(isStillSo, action));
    }

    private static IEnumerator Wait(Func<bool> isStillSo, Action action)
    {
        while (GameSceneController.Instance is not { CurrentState: PlayingState })
            yield return null;
        if (isStillSo())
            action();
    }
}
