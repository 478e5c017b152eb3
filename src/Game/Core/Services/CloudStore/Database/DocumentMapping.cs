/*
 * Turns records into maps of plain stored values and fills records from such maps, by reflection
 * over public members. ToMap and ToValue call each other to go down through nested records,
 * dictionaries and lists; FromMap, Fill and FromValue do the same on the way back. IsStill walks a
 * live object beside an earlier result of that conversion and stops at the first difference. These
 * paths share one cached member table per type, which settles what is written, under which name,
 * and what can be set.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Vorn.Core.VornCloudStore;

/// <summary>The stored field that fills this property. Without a name no field does, and a new document has none for it.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class FilledFromAttribute(string? field) : Attribute
{
    public string? Field { get; } = field;
}

/// <summary>Stays out of documents.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class NotStoredAttribute : Attribute;

/// <summary>
/// Records as stored values and back, by the names and types of their public members: what a document holds is a date because the
/// member is one, never because a text looks like it.
/// </summary>
public static class DocumentMapping
{
    /// <summary>
    /// Reflection over a type is costly, so its members are looked up once and kept. The table
    /// depends on nothing but the type, so it doesn't matter which thread builds it.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, Member[]> Known = new();

    /// <param name="asNew">The form in which a missing document is created: only fields that are read again.</param>
    public static Dictionary<string, object?> ToMap(object record, bool asNew = false)
    {
        if (record is IDictionary entries)
        {
            // Nested maps and lists are built anew as well, so a caller can change the result
            // without touching the source. CloudDocumentController relies on this before it
            // applies edits by path to its server data.
            var copy = new Dictionary<string, object?>(entries.Count);
            foreach (DictionaryEntry entry in entries)
                copy[KeyOf(entry)] = ToValue(entry.Value, asNew);
            return copy;
        }
        var map = new Dictionary<string, object?>();
        // An ordinary map has each member under its own name. With asNew the name is the field
        // that Fill reads: a property Level filled from "lvl" is written as "lvl", and one filled
        // from no field is left out.
        foreach (var member in MembersOf(record.GetType()))
            if (!asNew || member.FilledFrom != null)
                map[asNew ? member.FilledFrom! : member.Name] = ToValue(member.Get(record), asNew);
        return map;
    }

    /// <summary>
    /// The order of the cases matters: a string is also enumerable, and so is a dictionary, so both
    /// must be met before the general IEnumerable case or they would become lists. Whole numbers
    /// and enums all become long; a ulong above long.MaxValue throws OverflowException. What
    /// matches no other case is treated as a record.
    /// </summary>
    public static object? ToValue(object? value, bool asNew = false) => value switch
    {
        null or string or bool or long or double or DateTime => value,
        Enum number => Convert.ToInt64(number, CultureInfo.InvariantCulture),
        // By its digits: 0.1 stays 0.1.
        float number => double.Parse(number.ToString("R", CultureInfo.InvariantCulture), CultureInfo.InvariantCulture),
        decimal number => (double)number,
        char letter => letter.ToString(),
        sbyte or byte or short or ushort or int or uint or ulong => Convert.ToInt64(value, CultureInfo.InvariantCulture),
        IDictionary => ToMap(value, asNew),
        IEnumerable items => items.Cast<object?>().Select(item => ToValue(item, asNew)).ToList(),
        _ => ToMap(value, asNew),
    };

    /// <summary>Whether <see cref="ToValue"/> would give this again. Makes no copy and is quick from the first time on, so that it can be asked during play.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static bool IsStill(object? value, object? stored)
    {
        // The cases must mirror those of ToValue: a type that is stored differently there but
        // compared the old way here would look changed at every check, or hide a change.
        switch (value)
        {
            case null or string or bool or long or double or DateTime:
                return Equals(value, stored);
            case int number:
                return stored is long whole && whole == number;
            case float number:
                // Narrowing undoes the detour by digits: 0.1f is stored as the double 0.1, and
                // that cast to float is 0.1f again. Equals also finds NaN equal to NaN, which ==
                // would report as a change each time.
                return stored is double half && ((float)half).Equals(number);
            case Enum or decimal:
            case var _ when value.GetType().IsPrimitive:
                return Equals(ToValue(value), stored);
            case IDictionary entries:
                // With equal counts, finding each live key in the map is enough to notice a
                // removed entry too.
                if (stored is not Dictionary<string, object?> map || map.Count != entries.Count)
                    return false;
                foreach (DictionaryEntry entry in entries)
                    if (!map.TryGetValue(KeyOf(entry), out var field) || !IsStill(entry.Value, field))
                        return false;
                return true;
            case IList items:
                if (stored is not List<object?> list || list.Count != items.Count)
                    return false;
                for (var i = 0; i < list.Count; i++)
                    if (!IsStill(items[i], list[i]))
                        return false;
                return true;
            default:
                if (stored is not Dictionary<string, object?> fields)
                    return false;
                // Looks fields up by the member's own name, so it fits maps made without asNew.
                // Stored fields that no member names are not noticed.
                foreach (var member in MembersOf(value.GetType()))
                    if (!fields.TryGetValue(member.Name, out var field) || !IsStill(member.Get(value), field))
                        return false;
                return true;
        }
    }

    /// <summary>Fields that the record doesn't name are skipped; members without a field keep what the constructor has set.</summary>
    public static T FromMap<T>(IReadOnlyDictionary<string, object?> map) where T : new()
    {
        // Boxed on purpose: if T is a struct, reflection must set the members of this one box, not
        // of a copy that is then lost.
        object record = new T();
        Fill(record, map);
        return (T)record;
    }

    private static string KeyOf(DictionaryEntry entry) => Convert.ToString(entry.Key, CultureInfo.InvariantCulture)!;

    /// <summary>
    /// Sets what has both a field in the map and a setter. A stored null clears a reference or
    /// nullable member, but an int that the constructor has set to 5 stays 5.
    /// </summary>
    private static void Fill(object record, IReadOnlyDictionary<string, object?> map)
    {
        foreach (var member in MembersOf(record.GetType()))
            if (member is { FilledFrom: { } field, Set: { } set } && map.TryGetValue(field, out var value))
            {
                if (value != null)
                    set(record, FromValue(value, member.Type, field));
                else if (!member.Type.IsValueType || Nullable.GetUnderlyingType(member.Type) != null)
                    set(record, null);
            }
    }

    /// <summary>
    /// The first matching case wins, so a value that already has the wanted type is returned as it
    /// is, before any conversion is tried. The field name serves the error message; inside a
    /// dictionary it is the entry's key.
    /// </summary>
    private static object FromValue(object value, Type type, string field)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        switch (value)
        {
            case var _ when type.IsInstanceOfType(value) && type != typeof(object):
                return value;
            case string name when type.IsEnum:
                return Enum.Parse(type, name);
            // ToValue writes enums as numbers, but names are read as well. An unknown name throws,
            // while a number without a name is accepted.
            case long number when type.IsEnum:
                return Enum.ToObject(type, number);
            case long or double when type.IsPrimitive && type != typeof(bool):
                // A long 300 for a byte member throws OverflowException; a double 2.5 for an int
                // member is rounded to the even neighbour, 2.
                return Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
            case Dictionary<string, object?> map when type.IsAssignableTo(typeof(IDictionary)):
                // Needs a type that can be created without arguments, takes text keys and has the
                // type of its values as second type argument.
                var entries = (IDictionary)Activator.CreateInstance(type)!;
                foreach (var (key, item) in map)
                    entries[key] = item == null ? null : FromValue(item, type.GenericTypeArguments[1], key);
                return entries;
            case List<object?> list when type.IsAssignableTo(typeof(IList)) && type.IsGenericType:
                var items = (IList)Activator.CreateInstance(type)!;
                foreach (var item in list)
                    items.Add(item == null ? null : FromValue(item, type.GenericTypeArguments[0], field));
                return items;
            case Dictionary<string, object?> map when !type.IsPrimitive && type != typeof(string) && type != typeof(DateTime):
                var record = Activator.CreateInstance(type)!;
                Fill(record, map);
                return record;
            default:
                throw new InvalidCastException($"The field {field} holds a {value.GetType().Name}, not a {type.Name}.");
        }
    }

    /// <summary>
    /// Without the attribute a property is filled from its own name; with an attribute that names
    /// no field, FilledFrom is null and the property is written but not read. Public fields can't
    /// carry the attributes, so they go by their own names. A property without a setter gets a null
    /// Set, which Fill skips.
    /// </summary>
    private static Member[] MembersOf(Type type) => Known.GetOrAdd(type, static type =>
    [
        .. type.GetProperties(BindingFlags.Instance | BindingFlags.Public)
            .Where(property => property.GetMethod is { IsPublic: true } && !property.IsDefined(typeof(NotStoredAttribute)))
            .Select(property => new Member(
                property.Name,
                property.PropertyType,
                property.GetCustomAttribute<FilledFromAttribute>() is { } filled ? filled.Field : property.Name,
                property.GetValue,
                property.CanWrite ? property.SetValue : null)),
        .. type.GetFields(BindingFlags.Instance | BindingFlags.Public)
            .Select(field => new Member(field.Name, field.FieldType, field.Name, field.GetValue, field.SetValue)),
    ]);

    private sealed record Member(string Name, Type Type, string? FilledFrom, Func<object, object?> Get, Action<object, object?>? Set);
}
