using System.Text.Json.Nodes;

namespace Vorn.Services;

// The document database over HTTP. Who is signed in sends "authorization: Bearer ID-TOKEN".
//
//   POST /database/sign-in                    SignInRequest   -> SignInAnswer
//   GET  /database/documents/COLLECTION/ID                    -> Snapshot
//   GET  /database/listen/COLLECTION/ID                       -> a Snapshot a line: the present state, then every change;
//                                                                an empty line now and then shows that the connection lives
//   POST /database/query                      Query           -> array of Snapshot
//   POST /database/commit                     Commit          -> {}
//   POST /functions/NAME                      {"data": ...}   -> {"data": text}
//
// Values travel as JSON. A number without point or exponent is a 64-bit integer, any other one a double.
// A time is {"@time":"2026-01-31T12:00:00.123456Z"}; a map key that itself begins with "@" gets a second "@" in front.

internal sealed record SignInRequest(string Token);

internal sealed record SignInAnswer(string UserId, string IdToken);

/// <param name="Fields">Null when there is no such document.</param>
internal sealed record Snapshot(string Id, bool Exists, JsonObject? Fields);

/// <summary>Documents with these ids, or the public profile whose GamerTagLowerCase has this value.</summary>
internal sealed record Query(string Collection, string? Field, JsonNode? Value, string[]? Ids);

/// <summary>All of it or nothing. The second sending of the same id changes nothing.</summary>
/// <param name="Device">Whose the documents are as far as the sender knows. If another device has one by now, the commit is refused; without a name it comes from whoever takes them over.</param>
internal sealed record Commit(string Id, Write[] Writes, string? Device);

/// <summary>Replaces the whole document, or changes fields of one that exists.</summary>
internal sealed record Write(string Document, JsonObject? Set, FieldChange[]? Update);

/// <summary>
/// Sets the field to the value (also to null), deletes it, or changes a list: adds what it doesn't hold yet, removes all equal ones.
/// The path is a list of keys, so a key may hold a dot.
/// </summary>
internal sealed record FieldChange(string[] Path, JsonNode? Value, bool Delete, JsonArray? Add, JsonArray? Remove);
