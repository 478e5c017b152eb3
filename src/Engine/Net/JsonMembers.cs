using System.Collections;
using System.Reflection;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Vorn.Engine;

/// <summary>Which members a record shows to JSON, and in which order.</summary>
internal static class JsonMembers
{
    public static void Arrange(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object)
            return;
        for (var i = 0; i < type.Properties.Count; i++)
        {
            var property = type.Properties[i];
            if (property.Set == null && property.AttributeProvider is PropertyInfo { SetMethod: not null } hidden)
                property.Set = hidden.SetValue;
            // Written with the fields of its real kind; a kind that can't be made can't be read either.
            if (property.PropertyType is { IsAbstract: true } declared && !declared.IsAssignableTo(typeof(IEnumerable)))
            {
                var open = type.CreateJsonPropertyInfo(typeof(object), property.Name);
                (open.Get, open.AttributeProvider, open.ShouldSerialize) = (property.Get, property.AttributeProvider, property.ShouldSerialize);
                type.Properties[i] = open;
            }
        }
        var ordered = type.Properties.Where(property => !IsIgnored(property.AttributeProvider as MemberInfo)).OrderBy(property => Place(property.AttributeProvider as MemberInfo)).ToArray();
        type.Properties.Clear();
        foreach (var property in ordered)
            type.Properties.Add(property);
    }

    /// <summary>Also by the word of the base class that declared the member.</summary>
    private static bool IsIgnored(MemberInfo? member) =>
        member != null && Attribute.GetCustomAttribute(member, typeof(JsonIgnoreAttribute), inherit: true) is JsonIgnoreAttribute { Condition: JsonIgnoreCondition.Always };

    /// <summary>Members of the base come first; a property stands where its hidden field was declared.</summary>
    private static (int Depth, int Token) Place(MemberInfo? member)
    {
        if (member?.DeclaringType is not { } owner)
            return (int.MaxValue, 0);
        var depth = 0;
        for (var above = owner.BaseType; above != null; above = above.BaseType)
            depth++;
        var field = member as FieldInfo ?? owner.GetField($"<{member.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic);
        return (depth, field?.MetadataToken ?? int.MaxValue);
    }
}
