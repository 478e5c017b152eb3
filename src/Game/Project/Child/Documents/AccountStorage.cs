using Vorn.Core.VornCloudStore;

namespace Vorn.Project.Storage;

/// <summary>Keeps the parent's settings; every save writes all of them.</summary>
public sealed class AccountStorage(string documentPathPattern, CloudDocumentClient client)
{
    private string _userId = "";
    private string _documentPathPattern = documentPathPattern;

    public event Action? OnNewStorageCreated;
    public event Action? OnStorageLoaded;
    public event Action? OnStorageSaved;

    public AccountDocument? Account { get; set; }

    public string DocumentPath => string.Format(_documentPathPattern, _userId);

    private DocumentReference Document => client.Db.Document(DocumentPath);

    public void SetupTestMode(string testDocumentPathPattern) => _documentPathPattern = testDocumentPathPattern;

    public Task<AccountDocument> Load(string userId)
    {
        _userId = userId;
        return RequestBehaviourCloudStore.GetDefault(retry: true, userAwaitUI: true).ExecuteRequestAsync(async () =>
        {
            Account = await GetAccountData();
            if (Account == null)
            {
                Account = await CreateNewAccount() ?? throw new Exception("Failed to create account");
                OnNewStorageCreated?.Invoke();
            }
            OnStorageLoaded?.Invoke();
            return Account;
        });
    }

    public void Unload() => Account = null;

    public void Save() => SaveAsync().Forget();

    public async Task SaveAsync()
    {
        var account = Account ?? throw new InvalidOperationException("There is no account to save.");
        await Document.SetAsync(DocumentMapping.ToMap(account));
        OnStorageSaved?.Invoke();
    }

    public async Task<AccountDocument?> GetAccountData()
    {
        var snapshot = await GetAccountSnapshot();
        if (snapshot.Exists)
            return snapshot.ConvertTo<AccountDocument>();
        Log.Warning("Account does not exist");
        return null;
    }

    public Task<DocumentSnapshot> GetAccountSnapshot() => Document.GetSnapshotAsync();

    public async Task<AccountDocument?> CreateNewAccount()
    {
        await Document.SetAsync(DocumentMapping.ToMap(new AccountDocument()));
        var snapshot = await GetAccountSnapshot();
        return snapshot.Exists ? snapshot.ConvertTo<AccountDocument>() : null;
    }
}
