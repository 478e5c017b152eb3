/*
 * Holds one account's document at a time through a controller from the client. Load must come
 * first; until then, and after Unload, Account is null and saving fails. Callers change Account in
 * place and then call Save or SaveAsync.
 */
using Vorn.Core.VornCloudStore;

namespace Vorn.Project.Storage;

/// <summary>Keeps the parent's settings. Several windows may have them open, so a save writes only what has changed in this one.</summary>
public sealed class AccountStorage(string documentPathPattern, CloudDocumentClient client)
{
    private CloudDocumentController<AccountDocument>? _documentController;
    private string _userId = "";
    private string _documentPathPattern = documentPathPattern;

    public event Action? OnNewStorageCreated;
    public event Action? OnStorageLoaded;
    public event Action? OnStorageSaved;

    /// <summary>The live document, changed in place.</summary>
    public AccountDocument? Account => _documentController?.Data;

    public string DocumentPath => string.Format(_documentPathPattern, _userId);

    /// <summary>
    /// Takes effect at the next Load, since a loaded controller already has its path.
    /// </summary>
    public void SetupTestMode(string testDocumentPathPattern) => _documentPathPattern = testDocumentPathPattern;

    public async Task<AccountDocument> Load(string userId)
    {
        // DocumentPath is built from this id, so it has to be set before the request.
        _userId = userId;
        (_documentController, var created) = await client.GetCloudDocumentController<AccountDocument>(
            DocumentPath, new(validationEnabled: false), RequestBehaviourCloudStore.GetDefault(retry: true, userAwaitUI: true), CancellationToken.None);
        // Listeners that fill a new document run before those that wait for a loaded one.
        if (created)
            OnNewStorageCreated?.Invoke();
        OnStorageLoaded?.Invoke();
        return _documentController.Data;
    }

    /// <summary>
    /// Drops the controller without saving.
    /// </summary>
    public void Unload() => _documentController = null;

    public void Save() => SaveAsync().Forget();

    public async Task SaveAsync()
    {
        // Thrown into the task, so whoever calls Save doesn't catch it.
        var controller = _documentController ?? throw new InvalidOperationException("There is no account to save.");
        await controller.Save();
        OnStorageSaved?.Invoke();
    }
}
