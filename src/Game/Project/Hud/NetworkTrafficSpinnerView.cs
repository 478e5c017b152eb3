/*
 * Switches the wheel on when the profile storage begins to save; after a save it stays on only
 * while writes are still pending.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>A small wheel that turns while the child's progress is on its way to the server.</summary>
public sealed class NetworkTrafficSpinnerView : Component
{
    [Authored] private Entity? _root;

    private ProfileStateDocumentStorage? _profileStorage;

    protected override void OnStarted()
    {
        _root!.SetActive(false);
        // Looked up only once: if the storage isn't loaded by now, the wheel stays off.
        if (CloudDocumentDataManager.Instance?.ProfileProgression is not { IsLoaded: true } storage)
            return;
        _profileStorage = storage;
        // Shows writes that were pending before the widget began to listen.
        ShowPending();
        storage.OnStorageSaving += Show;
        storage.OnStorageSaved += ShowPending;
    }

    protected override void OnRemoved()
    {
        if (_profileStorage == null)
            return;
        _profileStorage.OnStorageSaving -= Show;
        _profileStorage.OnStorageSaved -= ShowPending;
    }

    private void Show() => _root!.SetActive(true);

    private void ShowPending() => _root!.SetActive(_profileStorage!.HasPendingWrites);
}
