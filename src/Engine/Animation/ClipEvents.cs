/*
 * Raise works out how often each event of a clip falls between two times, and Call invokes the
 * named method on each component of the host's entity that has one. Looked-up methods, including
 * failed searches, are kept by type and name.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Vorn.Engine;

/// <summary>Calls what clips ask for on the components of an entity.</summary>
internal static class ClipEvents
{
    private const BindingFlags Callable = BindingFlags.Instance | BindingFlags.Public;

    private static readonly ConcurrentDictionary<(Type, string), MethodInfo?> Known = new();

    /// <summary>Raises the events between two times of a clip, in every round that lies between them.</summary>
    public static void Raise(Component host, AnimationClip clip, float from, float to)
    {
        if (clip.Events.Count == 0 || to <= from)
            return;
        var length = clip.Duration;
        foreach (var happening in clip.Events)
        {
            // Expects unwrapped times. In a loop of 2 seconds with an event at 0.5, going from 0.4
            // to 4.6 gives 2 - (-1) = 3 calls.
            var rounds = clip.Loops ? MathF.Floor((to - happening.Time) / length) - MathF.Floor((from - happening.Time) / length)
                : from <= happening.Time && happening.Time < to ? 1 : 0;
            for (var i = 0; i < rounds; i++)
                Call(host, happening);
        }
    }

    private static void Call(Component host, ClipEvent happening)
    {
        // Works on a copy, since a called method may add or remove components.
        foreach (var component in host.Entity.Components.ToArray())
        {
            // A method without parameters wins over one that takes a string, and that over one
            // whose parameters are all optional.
            var method = Known.GetOrAdd((component.GetType(), happening.Call), static key =>
                key.Item1.GetMethod(key.Item2, Callable, Type.EmptyTypes)
                ?? key.Item1.GetMethod(key.Item2, Callable, [typeof(string)])
                // Particles play without being told anything too.
                ?? Array.Find(key.Item1.GetMethods(Callable), method => method.Name == key.Item2 && Array.TrueForAll(method.GetParameters(), static value => value.IsOptional)));
            if (method != null)
                Guard.Call(() => method.Invoke(component, [.. method.GetParameters().Select(value => value.ParameterType == typeof(string) ? happening.Text : value.DefaultValue)]));
        }
    }
}
