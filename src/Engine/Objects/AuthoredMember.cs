/*
 * Finds by reflection the fields and properties that content may fill, and reads or writes them
 * through one shape. Of is the way in: it answers from a cache by type, and Collect builds a
 * missing list. Cloner walks these lists to copy objects.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Vorn.Engine;

/// <summary>A field or property that content fills: what the content reader and the copier both go by.</summary>
public sealed class AuthoredMember
{
    private static readonly ConcurrentDictionary<Type, IReadOnlyList<AuthoredMember>> Known = new();
    private readonly MemberInfo _member;

    private AuthoredMember(MemberInfo member) => _member = member;

    public string Name => _member.Name;
    public Type Owner => _member.DeclaringType!;

    /// <summary>By which the program's own instructions know the field, or the property's setter.</summary>
    internal int Token => _member is PropertyInfo property ? property.SetMethod!.MetadataToken : _member.MetadataToken;
    public string? FormerName => _member.GetCustomAttribute<AuthoredAttribute>()?.FormerName;
    public bool Describes => _member.GetCustomAttribute<AuthoredAttribute>()?.Describes ?? false;
    public Type Type => _member is FieldInfo plain ? plain.FieldType : ((PropertyInfo)_member).PropertyType;

    public object? Get(object owner) => _member is FieldInfo plain ? plain.GetValue(owner) : ((PropertyInfo)_member).GetValue(owner);

    /// <summary>
    /// A struct has to be passed as a box that the caller keeps, because the write goes into that
    /// box.
    /// </summary>
    public void Set(object owner, object? value)
    {
        if (_member is FieldInfo field)
            field.SetValue(owner, value);
        else
            ((PropertyInfo)_member).SetValue(owner, value);
    }

    /// <summary>All authored members of a type, those of its bases first.</summary>
    public static IReadOnlyList<AuthoredMember> Of(Type type) => Known.GetOrAdd(type, Collect);

    private static IReadOnlyList<AuthoredMember> Collect(Type type)
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var members = new List<AuthoredMember>();
        // Goes through Of, so the lists of the bases are cached too.
        if (type.BaseType is { } above && above != typeof(object) && above != typeof(ValueType))
            members.AddRange(Of(above));
        var all = type.IsDefined(typeof(AuthoredRecordAttribute), inherit: true);
        // Reflection promises no order; tokens give a stable one, with fields before properties.
        foreach (var member in type.GetMembers(Own).OrderBy(member => member.MetadataToken))
        {
            // The mark admits private and readonly fields. Without it, a member of an authored
            // record must be a public, writable field or have a public setter. A property needs
            // both a getter and a setter in either case.
            var marked = member.IsDefined(typeof(AuthoredAttribute), inherit: false);
            if (member is FieldInfo field && (marked || (all && field.IsPublic && !field.IsInitOnly))
                || member is PropertyInfo { CanRead: true, CanWrite: true } && (marked || (all && ((PropertyInfo)member).SetMethod!.IsPublic)))
                members.Add(new AuthoredMember(member));
        }
        return members;
    }
}
