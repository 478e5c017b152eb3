/*
 * Makes deep copies of entity trees, records and assets, guided by AuthoredMember. Copy works in
 * two passes: CopyTree builds the entities and components and notes each original with its copy in
 * a map, then FillMembers copies the fields, using that map to turn references within the tree
 * towards the copy. CopyRecord uses the same CopyValue without a tree.
 */
using System.Collections;
using System.Numerics;
using System.Reflection;

namespace Vorn.Engine;

/// <summary>Copies entity trees and plain records by their authored members. Assets and outside references stay shared.</summary>
public static class Cloner
{
    /// <summary>Copies the tree below the entity of <paramref name="template"/>; answers the component that stands for it in the copy.</summary>
    internal static Component Copy(Component template, Transform? parent, Vector3? position, Quaternion? rotation)
    {
        // Compares by reference, because two records with equal contents are still two objects and
        // need a copy each.
        var map = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        var copy = CopyTree(template.Entity, map);
        // Holds the root inactive while it is adopted, filled and placed; the template's own state
        // is put back at the end.
        copy.SetActive(false);
        (parent?.Entity.Scene ?? Scenes.Active).Adopt(copy);
        // Needs the complete map, since a field may point to a component further down the tree.
        // ToArray is needed because filling adds records to the map, which would break a running
        // enumeration.
        foreach (var (from, to) in map.Where(pair => pair.Key is Component).ToArray())
            FillMembers(from, to, map);

        if (parent != null)
            copy.Transform.SetParent(parent, keepWorldPlacement: false);
        if (position is { } place)
            copy.Transform.Position = place;
        if (rotation is { } turn)
            copy.Transform.Rotation = turn;
        copy.SetActive(template.Entity.Active);
        return (Component)map[template];
    }

    /// <summary>A deep copy of a record or asset by its authored members; what it refers to outside itself stays shared.</summary>
    public static T CopyRecord<T>(T original) where T : class =>
        (T)CopyValue(original, new Dictionary<object, object>(ReferenceEqualityComparer.Instance), force: true)!;

    // Built asleep, so that no hook runs before the whole tree stands in its place with its fields filled.
    private static Entity CopyTree(Entity from, Dictionary<object, object> map)
    {
        var to = Entity.CreateAsleep(from.Name);
        to.SetActive(from.Active);
        (to.Tag, to.Layer, to.IsStatic) = (from.Tag, from.Layer, from.IsStatic);
        map[from] = to;
        map[from.Transform] = to.Transform;
        to.Transform.LocalPosition = from.Transform.LocalPosition;
        to.Transform.LocalRotation = from.Transform.LocalRotation;
        to.Transform.LocalScale = from.Transform.LocalScale;
        // Pairs components of the same type one to one. If a companion A already stands there and
        // the template has two, the first takes it and the second finds it taken and is created.
        var taken = new HashSet<Component>();
        foreach (var component in from.Components)
        {
            if (component is Transform || !Life.Alive(component))
                continue;
            // A required companion stands there already.
            var copy = to.Components.FirstOrDefault(known => known.GetType() == component.GetType() && !taken.Contains(known));
            if (copy == null)
                to.AddAsleep(copy = (Component)Activator.CreateInstance(component.GetType(), nonPublic: true)!);
            taken.Add(copy);
            map[component] = copy;
        }
        foreach (var child in from.Transform.Children)
            CopyTree(child.Entity, map).Transform.SetParent(to.Transform, keepWorldPlacement: false);
        return to;
    }

    private static void FillMembers(object from, object to, Dictionary<object, object> map)
    {
        foreach (var member in AuthoredMember.Of(from.GetType()))
            member.Set(to, CopyValue(member.Get(from), map));
    }

    /// <summary>
    /// Rebuilds containers and authored records and returns other values as they are. The force
    /// flag holds for the outermost value only, so CopyRecord can copy an asset while the assets it
    /// refers to stay shared.
    /// </summary>
    private static object? CopyValue(object? value, Dictionary<object, object> map, bool force = false)
    {
        if (value == null || value is string or Delegate or Type or MemberInfo)
            return value;
        // Comes before the check for engine objects below; otherwise references within the tree
        // would still lead to the template.
        if (map.TryGetValue(value, out var known))
            return known;
        var type = value.GetType();
        if (type.IsPrimitive || type.IsEnum || (value is EngineObject && !force))
            return value;
        switch (value)
        {
            case HookBase hook:
                var hookCopy = (HookBase)Activator.CreateInstance(type)!;
                // A target within the copied tree is swapped for its copy; one outside is kept.
                hookCopy.Calls = [.. hook.Calls.Select(call => call with { Target = (EngineObject)(map.GetValueOrDefault(call.Target) ?? call.Target) })];
                return hookCopy;
            case Array array:
                var arrayCopy = Array.CreateInstance(type.GetElementType()!, array.Length);
                for (var i = 0; i < array.Length; i++)
                    arrayCopy.SetValue(CopyValue(array.GetValue(i), map), i);
                return arrayCopy;
            case IDictionary dictionary:
                var dictionaryCopy = (IDictionary)Activator.CreateInstance(type)!;
                foreach (DictionaryEntry entry in dictionary)
                    dictionaryCopy[CopyValue(entry.Key, map)!] = CopyValue(entry.Value, map);
                return dictionaryCopy;
            case IList list:
                var listCopy = (IList)Activator.CreateInstance(type)!;
                foreach (var item in list)
                    listCopy.Add(CopyValue(item, map));
                return listCopy;
        }
        var members = AuthoredMember.Of(type);
        // Without authored members there is nothing to go by, so an object of such a class is
        // shared and not copied.
        if (members.Count == 0 && !force)
            return value;
        // A struct read through reflection arrives in a box of its own, which can serve as the
        // copy.
        var copy = type.IsValueType ? value : Activator.CreateInstance(type, nonPublic: true)!;
        // Noted before the members are filled, so that a cycle ends: if A refers to B and B to A,
        // the second visit to A finds its copy here.
        if (!type.IsValueType)
            map[value] = copy;
        if (value is EngineObject named)
            ((EngineObject)copy).Name = named.Name;
        foreach (var member in members)
            member.Set(copy, CopyValue(member.Get(value), map));
        return copy;
    }
}
