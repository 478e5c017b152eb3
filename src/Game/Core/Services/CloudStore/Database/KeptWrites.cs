using System.Text.Json.Serialization;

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

    public static void Remove(string id) => Try(() =>
    {
        var (before, mark) = (JsonLines.Read(FileName), MarkOf(id));
        var left = Array.FindAll(before, commit => !commit.StartsWith(mark, StringComparison.Ordinal));
        if (left.Length < before.Length)
            Write(left);
    });

    /// <summary>Those that change this document, in order.</summary>
    public static IReadOnlyList<(string Id, string Commit)> Of(string document)
    {
        var found = new List<(string, string)>();
        foreach (var line in JsonLines.Read(FileName))
            if (ReadOrNull(line) is { Id: { } id, Writes: [{ } first, ..] } && first.Document == document)
                found.Add((id, line));
        return found;
    }

    public static string MarkOf(string id) => $$"""{"id":"{{id}}",""";

    /// <summary>Whatever has damaged the file, the child must get in.</summary>
    private static KeptCommit? ReadOrNull(string line)
    {
        try
        {
            return Json.Read<KeptCommit>(line);
        }
        catch (JsonShapeException)
        {
            return null;
        }
    }

    private static void Write(string[] commits) => Try(() => DataFolder.Replace(FileName, string.Concat(commits.Select(commit => commit + "\n"))));

    /// <summary>Neither a full disk nor a virus scanner that holds the file may keep the writes from the service.</summary>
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

    private sealed class KeptCommit
    {
        [JsonPropertyName("id")] public string? Id;
        [JsonPropertyName("writes")] public KeptWrite?[]? Writes;
    }

    private sealed class KeptWrite
    {
        [JsonPropertyName("document")] public string? Document;
    }
}
