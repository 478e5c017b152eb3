using System.Security.Cryptography;
using System.Text;

namespace Vorn.Engine;

/// <summary>Names an asset, a template or a scene without loading it. Two references to the same thing are equal.</summary>
public readonly record struct AssetRef<T>(string? Key) where T : class
{
    /// <summary>The key names something that content has.</summary>
    public bool IsValid => !string.IsNullOrEmpty(Key) && Content.Current.Has(typeof(T), Key);

    /// <summary>32 hexadecimal digits that stand for the key in logs and stored data.</summary>
    public string Guid => string.IsNullOrEmpty(Key) ? "" : Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(Key)));

    public AssetHandle<T> Load() => new(Content.Current, Key ?? "");

    public override string ToString() => Key ?? "";
}

/// <summary>Something on its way, whatever it is.</summary>
public interface IAssetHandle
{
    /// <summary>Loaded, failed or released.</summary>
    bool Done { get; }
    /// <summary>0 to 1.</summary>
    float Percent { get; }
    void Release();
}

/// <summary>
/// An asset on its way. Files are read off the main thread. A handle that is released before it is done never reports completion.
/// What was loaded stays usable after the release, since others may still show it.
/// </summary>
public sealed class AssetHandle<T> : IAssetHandle where T : class
{
    private readonly Content _content;
    private readonly TaskCompletionSource<T> _task = new();
    private Action<AssetHandle<T>>? _completed;
    private bool _isOver;

    internal AssetHandle(Content content, string key)
    {
        (_content, Key) = (content, key);
        if (content.IsLoaded(typeof(T), key))
            WaitForCompletion();
        else
            Run().Forget();
    }

    public string Key { get; }
    public bool IsReleased { get; private set; }
    public bool Done => _isOver || IsReleased;
    public float Percent => Done ? 1 : 0;
    public bool Succeeded => Result != null;
    public T? Result { get; private set; }
    public Exception? Error { get; private set; }

    /// <summary>Fails with the reason; cancelled when the handle is released before its end.</summary>
    public Task<T> Task => _task.Task;

    /// <summary>Called within the call when the handle is done already, successful or not.</summary>
    public void OnCompleted(Action<AssetHandle<T>> callback)
    {
        if (IsReleased)
            return;
        if (_isOver)
            callback(this);
        else
            _completed += callback;
    }

    /// <summary>Loads at once on the calling thread. None when there is no such asset.</summary>
    public T? WaitForCompletion()
    {
        if (Done)
            return Result;
        try
        {
            Finish((T)_content.Find(typeof(T), Key), null);
        }
        catch (Exception exception)
        {
            Finish(null, exception);
        }
        return Result;
    }

    public void Release()
    {
        if (IsReleased)
            return;
        IsReleased = true;
        _completed = null;
        _task.TrySetCanceled();
    }

    private async Task Run()
    {
        try
        {
            await System.Threading.Tasks.Task.Run(() => _content.Prepare(typeof(T), Key));
        }
        catch (Exception)
        {
            // It fails again below, where whoever waits hears of it.
        }
        WaitForCompletion();
    }

    private void Finish(T? result, Exception? error)
    {
        (Result, Error, _isOver) = (result, error, true);
        if (error != null)
        {
            Log.Error($"Asset {Key} can't be loaded: {error.Message}");
            _task.TrySetException(error);
            _ = _task.Task.Exception;
        }
        else
            _task.TrySetResult(result!);
        if (_completed is { } callbacks)
            Guard.Call(() => callbacks(this));
        _completed = null;
    }
}
