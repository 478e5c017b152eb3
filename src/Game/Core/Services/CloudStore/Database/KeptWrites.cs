namespace Vorn.Core.VornCloudStore;

/// <summary>
/// Writes on their way, kept in a file until the service has them. When the process is killed before, they are sent as soon as
/// the same document is loaded again.
/// </summary>
internal static class KeptWrites
{
    private const string FileName = "Writes.jsonl";

    /// <param name="commit">One line of JSON, as it is sent.</param>
    public static void Add(string commit)
    {
        if (File.Exists(DataFolder.Of(FileName)))
            // The line before may have been cut off.
            Try(() => File.AppendAllText(DataFolder.Of(FileName), $"\n{commit}\n"));
        else
            Write([commit]);
    }

    public static void Remove(string id)
    {
        var (before, mark) = (JsonLines.Read(FileName), MarkOf(id));
        var left = Array.FindAll(before, commit => !commit.StartsWith(mark, StringComparison.Ordinal));
        if (left.Length < before.Length)
            Write(left);
    }

    /// <summary>Those that change this document, in order.</summary>
    public static IReadOnlyList<(string Id, string Commit)> Of(string document)
    {
        var found = new List<(string, string)>();
        foreach (var line in JsonLines.Read(FileName))
        {
            using var commit = Json.Parse(line);
            if (commit.RootElement.GetProperty("writes")[0].GetProperty("document").GetString() == document)
                found.Add((commit.RootElement.GetProperty("id").GetString()!, line));
        }
        return found;
    }

    public static string MarkOf(string id) => $$"""{"id":"{{id}}",""";

    private static void Write(string[] commits) => Try(() => DataFolder.Replace(FileName, string.Concat(commits.Select(commit => commit + "\n"))));

    /// <summary>A full disk must not keep the writes from the service.</summary>
    private static void Try(Action write)
    {
        try
        {
            write();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Writes on their way can't be kept: {failure.Message}");
        }
    }
}
