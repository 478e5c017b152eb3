namespace Vorn.Core.VornCloudStore;

/// <summary>What the saver sees of a document.</summary>
public interface ICloudDocumentController
{
    /// <summary>Holds changes that no write has taken yet. That may need a look at the whole document.</summary>
    bool IsDirty { get; }
    string Path { get; }
    Task Save();
}

/// <summary>
/// Saves changed documents when the player pauses for a moment, and at once when the game loses focus, is minimised or ends.
/// At the end it comes last, since others still change their documents then. Who never pauses is saved now and then all the same.
/// </summary>
[RunOrder(int.MaxValue)]
public sealed class DocumentsSaver : Component
{
    private const float LeastStick = 0.2f;

    /// <summary>So much play can be lost when the machine goes out.</summary>
    private const double MostSecondsUnsaved = 10;

    private readonly OrderedDictionary<string, DocumentSaver> _documents = [];
    private bool _hasIdleSaved;
    private TimeSpan _idleTimeBeforeSave;
    private DateTime _lastTouchTime = DateTime.MaxValue;
    private double _savedAt;

    public static bool UserInputDetected =>
        Input.AnyHeld || Input.Stick(PadStick.Left).Length() > LeastStick || Input.Stick(PadStick.Right).Length() > LeastStick;

    public void Init(TimeSpan idleTime) => _idleTimeBeforeSave = idleTime;

    public void AddDocumentController(Action<Exception>? onBackgroundSaveException, ICloudDocumentController controller) =>
        _documents.Add(controller.Path, new(controller, onBackgroundSaveException));

    public void RemoveDocumentController(ICloudDocumentController controller) => _documents.Remove(controller.Path);

    public void UpdateAll()
    {
        _savedAt = Time.RealNow;
        foreach (var document in _documents.Values.ToArray())
            document.UpdateIfDirty().Forget();
    }

    public void UpdateAllFireAndForget() => UpdateAll();

    protected override void OnFrame()
    {
        if (Time.RealNow - _savedAt >= MostSecondsUnsaved)
            UpdateAll();
        if (UserInputDetected)
        {
            _lastTouchTime = GameLoop.Current.UtcNow;
            _hasIdleSaved = false;
            return;
        }
        if (_hasIdleSaved || GameLoop.Current.UtcNow - _lastTouchTime <= _idleTimeBeforeSave)
            return;
        _hasIdleSaved = true;
        UpdateAll();
        if (IsAnythingDirty())
            Log.Error("Document dirty even though just updated.");
    }

    private bool IsAnythingDirty()
    {
        for (var i = 0; i < _documents.Count; i++)
            if (_documents.GetAt(i).Value.IsDirty)
                return true;
        return false;
    }

    protected override void OnFocus(bool focused)
    {
        if (!focused)
            UpdateAll();
    }

    protected override void OnPause(bool paused)
    {
        if (paused)
            UpdateAll();
    }

    protected override void OnQuit() => UpdateAll();

    private sealed class DocumentSaver(ICloudDocumentController controller, Action<Exception>? onBackgroundSaveException)
    {
        public bool IsDirty => controller.IsDirty;

        public Task UpdateIfDirty() => IsDirty ? UpdateDocument() : Task.CompletedTask;

        private async Task UpdateDocument()
        {
            try
            {
                await controller.Save();
            }
            catch (Exception failure)
            {
                Log.Exception(failure);
                onBackgroundSaveException?.Invoke(failure);
            }
        }
    }
}
