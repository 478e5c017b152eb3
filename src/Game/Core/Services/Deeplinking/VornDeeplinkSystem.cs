namespace Vorn.Core.Deeplinking;

/// <param name="DeeplinkValue">What the link asks for; never empty.</param>
/// <param name="DeeplinkDict">Every query pair of the link.</param>
public sealed record VornDeeplinkData(string DeeplinkValue, Dictionary<string, string> DeeplinkDict);

/// <summary>Takes in the links that open the app. One that comes before anybody listens waits for the first listener.</summary>
public sealed class VornDeeplinkSystem(bool isDebug)
{
    private const string kSystemPrefix = "VornDeeplinkSystem: ";
    private const string kDeeplinkValueKey = "deep_link_value";

    private readonly List<Action<VornDeeplinkData>> _deeplinkHandlers = [];
    private VornDeeplinkData? _vornDeeplinkData;

    public void HandleDeeplink(IReadOnlyDictionary<string, string> pairs)
    {
        var log = kSystemPrefix;
        // Values are sign-in codes and one-time tokens: they don't belong in a log.
        if (isDebug)
        {
            foreach (var (key, value) in pairs)
                log += $"key: {key} value: {(key == kDeeplinkValueKey ? value : "***")}\n";
            Log.Info(log);
        }
        if (!pairs.TryGetValue(kDeeplinkValueKey, out var deeplinkValue) || string.IsNullOrEmpty(deeplinkValue))
        {
            Log.Warning($"{kSystemPrefix}got a null deeplinkvalue - bailing  Log is: {log}");
            return;
        }
        var data = _vornDeeplinkData = new(deeplinkValue, new(pairs));
        foreach (var handler in _deeplinkHandlers.ToArray())
            handler(data);
        if (_deeplinkHandlers.Count > 0)
            _vornDeeplinkData = null;
    }

    public void AddDeeplinkHandler(Action<VornDeeplinkData>? handler)
    {
        if (handler == null)
        {
            Log.Error("Handler supplied was null! Bailing");
            return;
        }
        if (!_deeplinkHandlers.Contains(handler))
            _deeplinkHandlers.Add(handler);
        if (_vornDeeplinkData is not { } waiting)
            return;
        handler(waiting);
        _vornDeeplinkData = null;
    }
}
