using System.Collections;

namespace Vorn.Core;

/// <summary>Does things later, on a routine that a component hosts; the wait ends with the component's object.</summary>
public static class ComponentDefer
{
    public static Routine Defer(this Component component, float delay, Action action) => component.Start(After(delay, action));

    public static Routine Defer<T>(this Component component, float delay, Action<T> action, T payload) =>
        component.Start(After(delay, () => action(payload)));

    /// <summary>At once when the condition holds already, else in the first frame in which it does.</summary>
    public static Routine WaitUntil(this Component component, Func<bool> condition, Action action) => component.Start(Until(condition, action));

    /// <summary>The first call comes at once; zero or fewer loops go on until the routine is stopped.</summary>
    public static Routine ExecuteEvery(this Component component, float duration, int loops, Action action)
    {
        var calls = 0;
        return component.Start(Repeat(duration, () => loops > 0 && calls == loops, () => { calls++; action(); }));
    }

    public static Routine ExecuteEvery(this Component component, float duration, Func<bool> exitCondition, Action action) =>
        component.Start(Repeat(duration, exitCondition, action));

    private static IEnumerator After(float delay, Action action)
    {
        yield return Wait.Seconds(delay);
        action();
    }

    private static IEnumerator Until(Func<bool> condition, Action action)
    {
        while (!condition())
            yield return null;
        action();
    }

    private static IEnumerator Repeat(float duration, Func<bool> isOver, Action action)
    {
        while (!isOver())
        {
            action();
            yield return Wait.Seconds(duration);
        }
    }
}
