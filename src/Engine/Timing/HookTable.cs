/*
 * Finds by reflection what a component type overrides and declares, and keeps the answer for the
 * life of the process. HookList filters components by such a table and sorts them by its Order.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Vorn.Engine;

/// <summary>What is known of a component type: which hooks it overrides, its order, its companions.</summary>
internal sealed class HookTable
{
    private static readonly ConcurrentDictionary<Type, HookTable> Known = new();

    private HookTable(Type type)
    {
        // Without the attribute on the type or its bases the order is 0; HookList walks lower
        // orders first.
        Order = type.GetCustomAttribute<RunOrderAttribute>(inherit: true)?.Order ?? 0;
        Companions = [.. type.GetCustomAttributes<NeedsAttribute>(inherit: true).Select(needs => needs.Companion)];
        HasStarted = Overrides(type, nameof(Component.OnStarted));
        HasStep = Overrides(type, nameof(Component.OnStep));
        HasFrame = Overrides(type, nameof(Component.OnFrame));
        HasLateFrame = Overrides(type, nameof(Component.OnLateFrame));
        // One override of the three sets the flag, which doesn't tell which one it was.
        HasNotices = Overrides(type, nameof(Component.OnFocus)) || Overrides(type, nameof(Component.OnPause)) || Overrides(type, nameof(Component.OnQuit));
    }

    public int Order { get; }
    public Type[] Companions { get; }
    public bool HasStarted { get; }
    public bool HasStep { get; }
    public bool HasFrame { get; }
    public bool HasLateFrame { get; }
    public bool HasNotices { get; }

    public static HookTable Of(Type type) => Known.GetOrAdd(type, static wanted => new(wanted));

    /// <summary>
    /// The lookup finds the most derived version, so an override in a class between Component and
    /// the type counts too.
    /// </summary>
    private static bool Overrides(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);
}
