using System.Text;
using System.Text.Json.Nodes;

namespace Vorn.Core;

internal static class EventSize
{
    /// <summary>How many of these, from the first on, stay within so many bytes of text.</summary>
    public static int CountThatFit(IEnumerable<JsonNode> parts, int bytes)
    {
        var count = 0;
        foreach (var part in parts)
        {
            bytes -= Encoding.UTF8.GetByteCount(part.ToJsonString());
            if (bytes < 0)
                break;
            count++;
        }
        return count;
    }

    public static string Cut(string text, int bytes)
    {
        var data = Encoding.UTF8.GetBytes(text);
        return data.Length <= bytes ? text : Encoding.UTF8.GetString(data, 0, bytes);
    }
}
