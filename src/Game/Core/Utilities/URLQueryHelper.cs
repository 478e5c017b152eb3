/*
 * Appends key and value pairs to the query of an absolute address and rebuilds it.
 * AppendKeyValuesToUrl does the work, and GenerateDefaultUTMForUrl calls it with a fixed set of
 * campaign pairs in which only the content varies. Input that can't be used is logged and the
 * address returned as it came, so callers need not catch a parsing failure.
 */
using System.Web;

namespace Vorn.Core;

/// <summary>Adds query pairs to web addresses, after those that stand there already.</summary>
public static class URLQueryHelper
{
    public const string kSource = "utm_source";
    public const string kMedium = "utm_medium";
    public const string kCampaign = "utm_campaign";
    public const string kTerm = "utm_term";
    public const string kContent = "utm_content";

    public readonly record struct QueryKeyValue(string Key, string Value)
    {
        public override string ToString() => $"Key: {Key}, /nValue: {Value}, ";
    }

    public static string GenerateDefaultUTMForUrl(string url, string content) => AppendKeyValuesToUrl(
    [
        new(kSource, "rovlex-game"),
        new(kMedium, "user-click"),
        new(kCampaign, "game-click-through"),
        new(kContent, content),
    ], url);

    /// <summary>An address that can't be read is answered unchanged: it comes from outside.</summary>
    public static string AppendKeyValuesToUrl(IEnumerable<QueryKeyValue>? queryKeyValues, string url)
    {
        if (string.IsNullOrEmpty(url))
        {
            Log.Error("Url supplied is null - bailing");
            return url;
        }
        if (queryKeyValues == null)
        {
            Log.Error("queryKeyValues supplied is null - bailing");
            return url;
        }
        // Only absolute addresses pass: "shop/item" has no scheme and comes back unchanged.
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address))
        {
            Log.Warning("An address can't be read and stays as it is.");
            return url;
        }
        // Parsing decodes the pairs already there, and the collection it returns encodes them all
        // again in ToString. A query of "a=1" with the pair b, "x y" becomes "a=1&b=x+y", so
        // values must be passed in unencoded. Add keeps an existing value of the same key: adding
        // a, 2 gives "a=1&a=2".
        var query = HttpUtility.ParseQueryString(address.Query);
        foreach (var pair in queryKeyValues)
            query.Add(pair.Key, pair.Value);
        // The builder starts from the parsed address, so host, path and fragment stay while the
        // query is replaced.
        return new UriBuilder(address) { Query = query.ToString() }.Uri.ToString();
    }
}
