using Vorn.Project.StreetCleaners;

namespace Vorn.Project;

/// <summary>All street cleaners that are out, to be sent to rest and to work together.</summary>
public static class StreetCleanerManager
{
    private static List<StreetCleanerController> StreetCleaners => GameLoop.Current.Get<Registry>().StreetCleaners;

    public static IReadOnlyList<StreetCleanerController> All => StreetCleaners;

    public static void Register(StreetCleanerController streetCleaner) => StreetCleaners.Add(streetCleaner);

    public static void Unregister(StreetCleanerController streetCleaner) => StreetCleaners.Remove(streetCleaner);

    public static void ActivateAll(bool active)
    {
        // Some may have gone with their scene.
        StreetCleaners.RemoveAll(static one => !Alive(one));
        foreach (var streetCleaner in StreetCleaners.ToArray())
        {
            // First, since whoever begins its round sets off.
            if (!active && streetCleaner.CurrentState == typeof(PursuingPawn))
                streetCleaner.ChangeState<Roaming>();
            streetCleaner.SetActive(active);
        }
    }

    private sealed class Registry
    {
        public List<StreetCleanerController> StreetCleaners { get; } = [];
    }
}
