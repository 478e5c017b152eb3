/*
 * Turns public instance members of an object into console options by reflection. Scan drops what
 * object, Component and its bases declare, lets MethodOf choose among the rest and give each a
 * method to sort by, then has Read build the option. The delegates in an option are bound to the
 * target, so they work on its present values and keep it referenced.
 */
using System.Reflection;

namespace Vorn.Engine;

/// <summary>How a public member of an object stands in the developer console.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Method)]
public sealed class OptionAttribute : Attribute
{
    public string? Name { get; set; }
    public string? Category { get; set; }
    public int Sort { get; set; }
    public bool Hidden { get; set; }
    public double Least { get; set; } = double.NegativeInfinity;
    public double Most { get; set; } = double.PositiveInfinity;
    public double Step { get; set; } = 1;
}

/// <summary>Reads options out of a plain object: public properties are values, public methods that take and return nothing are run.</summary>
public static class ObjectOptions
{
    public static List<ConsoleOption> Scan(object target, string category) =>
        [.. target.GetType().GetMembers(BindingFlags.Public | BindingFlags.Instance)
            .Where(member => !IsOfEngine(member.DeclaringType!)).Select(member => (Member: member, Method: MethodOf(member))).Where(found => found.Method != null)
            // Accessors stand among the methods, so that this is the order of the source.
            .OrderBy(found => found.Method!.MetadataToken)
            .Select(found => Read(target, found.Member, category)).OfType<ConsoleOption>()];

    /// <summary>
    /// True for Component and the engine types it derives from or implements; a class derived from
    /// Component keeps the members that it declares itself.
    /// </summary>
    private static bool IsOfEngine(Type type) => type == typeof(object) || type.Assembly == typeof(Component).Assembly && type.IsAssignableFrom(typeof(Component));

    /// <summary>
    /// Null drops the member, as for fields, indexers and properties without a public getter. A
    /// property is stood for by its getter.
    /// </summary>
    private static MethodInfo? MethodOf(MemberInfo member) => member switch
    {
        PropertyInfo property when property.GetIndexParameters().Length == 0 => property.GetGetMethod(),
        MethodInfo { IsSpecialName: false, IsGenericMethod: false } method when method.ReturnType == typeof(void) && method.GetParameters().Length == 0 => method,
        _ => null,
    };

    private static ConsoleOption? Read(object target, MemberInfo member, string category)
    {
        var mark = member.GetCustomAttribute<OptionAttribute>() ?? new();
        if (mark.Hidden)
            return null;
        var property = member as PropertyInfo;
        // A method gets only Run, a property only Type, Get and Set; Set stays null without a
        // public setter.
        return new()
        {
            Name = mark.Name ?? member.Name,
            Category = mark.Category ?? category,
            Sort = mark.Sort,
            Type = property?.PropertyType,
            Get = property == null ? null : () => property.GetValue(target),
            Set = property?.GetSetMethod() == null ? null : value => property.SetValue(target, value),
            Run = (member as MethodInfo)?.CreateDelegate<Action>(target),
            Least = mark.Least,
            Most = mark.Most,
            Step = mark.Step,
        };
    }
}
