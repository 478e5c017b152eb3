/*
 * Takes a project address apart into its keys and builds the store address from the rest. Empty
 * text, a missing public key or a missing project id throws an ArgumentException.
 */
namespace Vorn.Core;

/// <summary>The address of a crash-report project. Its keys are never logged or shown.</summary>
public sealed class Dsn
{
    public Dsn(string text)
    {
        if (text.Length == 0)
            throw new ArgumentException("invalid argument - DSN cannot be empty");
        var uri = new Uri(text);
        var keys = uri.UserInfo.Split(':');
        if (keys[0].Length == 0)
            throw new ArgumentException("Invalid DSN: No public key provided.");
        (PublicKey, SecretKey) = (keys[0], keys.Length > 1 ? keys[1] : null);

        // Keeps what stands before the project as a prefix: /a/7 gives /a, and /7 gives nothing.
        var path = uri.AbsolutePath[..uri.AbsolutePath.LastIndexOf('/')];
        var project = text[(text.LastIndexOf('/') + 1)..];
        if (project.Length == 0)
            throw new ArgumentException("Invalid DSN: A Project Id is required.");
        // Authority is host and port without the user info, so the keys stay out.
        StoreAddress = $"{uri.Scheme}://{uri.Authority}{path}/api/{project}/store/";
    }

    public string PublicKey { get; }
    public string? SecretKey { get; }
    public string StoreAddress { get; }

    public static string WithoutKeys(string? text) => text?.IndexOf('@') is >= 0 and var at ? text[..(text.IndexOf("://", StringComparison.Ordinal) + 3)] + text[(at + 1)..] : text ?? "";
}
