namespace Vorn.Project;

/// <summary>A thing of the world that is not to be seen outside play. Whoever is one listens while it is enabled.</summary>
public interface IHideable
{
    IReadOnlyList<Renderer> GetHideableRenderers();

    void AddListener() => GameEventChannel<ChangeStateEvent>.Instance.AddListener(HandleGameStateChange);
    void RemoveListener() => GameEventChannel<ChangeStateEvent>.Instance.RemoveListener(HandleGameStateChange);

    void HandleGameStateChange(ChangeStateEvent change)
    {
        if (change.FromState is PlayingState && !change.ToState.ShowsWorld)
            DisableRendering();
        else if (change.ToState is PlayingState)
            EnableRendering();
    }

    void DisableRendering() => Force(off: true);
    void EnableRendering() => Force(off: false);

    private void Force(bool off)
    {
        foreach (var renderer in GetHideableRenderers())
            if (Alive(renderer))
                renderer.ForcedOff = off;
    }
}
