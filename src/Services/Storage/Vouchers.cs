using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace Vorn.Services;

/// <summary>Secrets that are good for one use within a short time. Only their hashes are stored.</summary>
internal sealed class Vouchers(Database database, TimeProvider clock)
{
    public async Task<string> Make(string purpose, string subject, TimeSpan lifetime)
    {
        var secret = Base64Url.EncodeToString(RandomNumberGenerator.GetBytes(24));
        var now = clock.GetUtcNow().UtcDateTime;
        await database.Write(connection =>
        {
            connection.Run($"DELETE FROM vouchers WHERE expires_at < {now}");
            connection.Run($"INSERT INTO vouchers (hash, purpose, subject, expires_at) VALUES ({Hash(secret)}, {purpose}, {subject}, {now + lifetime})");
        });
        return secret;
    }

    /// <summary>The subject it was made for; null when it is unknown, used or too old.</summary>
    public Task<string?> Take(string purpose, string secret) => database.Write(connection => connection.First($"""
        DELETE FROM vouchers WHERE hash = {Hash(secret)} AND purpose = {purpose} AND expires_at >= {clock.GetUtcNow().UtcDateTime} RETURNING subject
        """, row => row.GetString(0)));

    private static string Hash(string secret) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));
}
