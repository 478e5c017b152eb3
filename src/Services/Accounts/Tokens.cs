using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Vorn.Services;

/// <summary>
/// Signed tokens (JSON Web Tokens). The key is made when the services start for the first time and stays in the data folder.
/// Each token names its purpose and is good for nothing else.
/// </summary>
internal sealed class Tokens(byte[] key, TimeProvider clock)
{
    private const int KeyLength = 32;
    private static readonly string Head = Encode("""{"alg":"HS256","typ":"JWT"}"""u8);

    /// <summary>Without its key a family that has no password never gets in again, so there are two of it.</summary>
    public static byte[] ReadOrMakeKey(string file)
    {
        string[] places = [file, file + ".copy"];
        var key = places.Select(ReadKey).FirstOrDefault(known => known != null) ?? RandomNumberGenerator.GetBytes(KeyLength);
        foreach (var place in places.Where(place => ReadKey(place) == null))
            PrivateFile.Replace(place, key);
        return key;
    }

    /// <param name="lifetime">None for a token that never ends.</param>
    public string Sign(string purpose, TimeSpan? lifetime, Dictionary<string, object?> claims)
    {
        claims["aud"] = purpose;
        if (lifetime is { } time)
            claims["exp"] = clock.GetUtcNow().Add(time).ToUnixTimeSeconds();
        var text = $"{Head}.{Encode(JsonSerializer.SerializeToUtf8Bytes(claims))}";
        return $"{text}.{Encode(Signature(text))}";
    }

    /// <summary>The claims of a token that this service has signed for this purpose and that still holds; otherwise null.</summary>
    public JsonElement? Read(string purpose, string? token)
    {
        var parts = (token ?? "").Split('.');
        if (parts.Length != 3 || parts[0] != Head || !Matches(Signature($"{parts[0]}.{parts[1]}"), parts[2]))
            return null;
        var claims = JsonSerializer.Deserialize<JsonElement>(Base64Url.DecodeFromChars(parts[1]));
        var holds = claims.GetProperty("aud").GetString() == purpose
            && (!claims.TryGetProperty("exp", out var end) || end.GetInt64() > clock.GetUtcNow().ToUnixTimeSeconds());
        return holds ? claims : null;
    }

    /// <summary>None when it isn't whole: an empty one would let everybody in, also one of nothing but zeros.</summary>
    private static byte[]? ReadKey(string file) =>
        File.Exists(file) && File.ReadAllBytes(file) is { Length: KeyLength } key && key.AsSpan().ContainsAnyExcept((byte)0) ? key : null;

    private byte[] Signature(string text) => HMACSHA256.HashData(key, Encoding.ASCII.GetBytes(text));

    private static bool Matches(byte[] signature, string text) =>
        CryptographicOperations.FixedTimeEquals(Encoding.ASCII.GetBytes(Encode(signature)), Encoding.ASCII.GetBytes(text));

    private static string Encode(ReadOnlySpan<byte> bytes) => Base64Url.EncodeToString(bytes);
}
