/*
 * Converts the raw bytes of an Apple sign-in into the two texts that the backend requests carry,
 * and refuses incomplete ones.
 */
using System.Text;

namespace Vorn.Core.VornBackend;

/// <summary>What the backend wants to see of an Apple sign-in.</summary>
public sealed class AppleCredentials
{
    public readonly string authCode;
    public readonly string idToken;

    public AppleCredentials(byte[]? identityToken, byte[]? authorizationCode)
    {
        // Null and empty arrays fail alike, so both texts are never empty afterwards. If both are
        // missing, the exception names authCode.
        if (authorizationCode is not { Length: > 0 })
            throw new Exception("authCode == null || authCode.Length == 0");
        if (identityToken is not { Length: > 0 })
            throw new Exception("idToken == null || idToken.Length == 0");
        authCode = Encoding.UTF8.GetString(authorizationCode);
        idToken = Encoding.UTF8.GetString(identityToken);
    }

    public AppleCredentials(AppleIdCredential credential) : this(credential.IdentityToken, credential.AuthorizationCode) { }
}
