namespace Vorn.Project;

/// <summary>The magazines that the child carries. They are gone with the day, the child's turn, or a street cleaner.</summary>
public sealed class MagazineCollection : IProfileSwitchHandler
{
    public event Action? OnCollectedMagazinesChanged;

    public int CollectedMagazines { get; private set; }

    public void AddCollectedMagazine(int amount) => Set(CollectedMagazines + amount);

    public void ResetCollectedMagazines() => Set(0);

    public void ResetNonPersistedRuntimeState() => Set(0);

    private void Set(int count)
    {
        CollectedMagazines = count;
        OnCollectedMagazinesChanged?.Invoke();
    }
}
