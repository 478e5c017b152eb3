namespace Vorn.Engine;

/// <summary>
/// An event that a designer can wire: authored calls run first, then the listeners added by code.
/// Removing all listeners leaves the authored calls alone.
/// </summary>
public sealed class Hook : HookBase
{
    private Action[] _listeners = [];

    public void Add(Action listener) => _listeners = [.. _listeners, listener];

    /// <summary>Takes out the first listener that is equal.</summary>
    public void Remove(Action listener) => _listeners = Without(_listeners, listener);

    public void RemoveAll() => _listeners = [];

    public void Raise()
    {
        RunAuthored(null);
        foreach (var listener in _listeners)
            Guard.Call(listener, static call => call());
    }
}

/// <inheritdoc cref="Hook"/>
public sealed class Hook<T> : HookBase
{
    private Action<T>[] _listeners = [];

    public void Add(Action<T> listener) => _listeners = [.. _listeners, listener];
    public void Remove(Action<T> listener) => _listeners = Without(_listeners, listener);
    public void RemoveAll() => _listeners = [];

    public void Raise(T value)
    {
        RunAuthored(value);
        foreach (var listener in _listeners)
            Guard.Call(() => listener(value));
    }
}

public abstract class HookBase
{
    /// <summary>Filled by content, in the order written.</summary>
    public List<AuthoredCall> Calls { get; internal set; } = [];

    protected void RunAuthored(object? value)
    {
        for (var i = 0; i < Calls.Count; i++)
        {
            var call = Calls[i];
            if (Life.Alive(call.Target))
                Guard.Call(() => call.Run(value));
        }
    }

    private protected static T[] Without<T>(T[] listeners, T listener)
    {
        var at = Array.IndexOf(listeners, listener);
        return at < 0 ? listeners : [.. listeners[..at], .. listeners[(at + 1)..]];
    }
}

/// <summary>One line of a designer: <c>Graphics.SetActive(false)</c>.</summary>
/// <param name="Target">A component, an entity or an asset.</param>
/// <param name="Method">A method of the target with no parameter or one.</param>
/// <param name="TakesEventValue">The method is handed what the event was raised with, in place of the constant.</param>
public sealed record AuthoredCall(EngineObject Target, System.Reflection.MethodInfo Method, object? Constant, bool TakesEventValue)
{
    internal void Run(object? eventValue)
    {
        try
        {
            Method.Invoke(Target, Method.GetParameters().Length == 0 ? null : [TakesEventValue ? eventValue : Constant]);
        }
        catch (System.Reflection.TargetInvocationException wrapped) when (wrapped.InnerException != null)
        {
            System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(wrapped.InnerException);
        }
    }
}
