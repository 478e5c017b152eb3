/*
 * Turns objects into maps through DocumentMapping, and tells plain values from lists and records.
 */
using System.Collections;

namespace Vorn.Core.VornCloudStore;

public static class JsonDataToDictionary
{
    /// <summary>Everything that the object shows, as maps, lists and plain values.</summary>
    public static Dictionary<string, object?> ObjectToDictionary(object data) => DocumentMapping.ToMap(data);
}

public static class NodeDetection
{
    /// <summary>
    /// Null gives false, and so does decimal, which .NET does not count as a primitive type.
    /// </summary>
    public static bool IsLeafNode(object? node) => node is string or DateTime or Enum || node?.GetType().IsPrimitive == true;

    /// <summary>
    /// Arrays count as well, since they implement IList.
    /// </summary>
    public static bool IsList(object? node) => node is IList || IsGenericList(node);

    public static bool IsGenericList(object? node) => node?.GetType() is { IsGenericType: true } type && type.GetGenericTypeDefinition() == typeof(List<>);
}
