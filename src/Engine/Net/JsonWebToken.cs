using System.Buffers.Text;
using System.Text;

namespace Vorn.Engine;

/// <summary>Reads what a token says. Nobody checks its signature here: that is the server's part.</summary>
public static class JsonWebToken
{
    public static T? ReadPayload<T>(string token) where T : class
    {
        var parts = token.Split('.');
        if (parts.Length != 3)
            throw new JsonShapeException("A token has three parts.");
        try
        {
            return Json.Read<T>(Encoding.UTF8.GetString(Base64Url.DecodeFromChars(parts[1])));
        }
        catch (FormatException failure)
        {
            throw new JsonShapeException("The token's middle part is not readable.", failure);
        }
    }
}
