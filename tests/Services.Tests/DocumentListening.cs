/*
 * Reads an open answer as one JSON value per line: Next skips empty lines, each of which starts
 * its 15 seconds anew, and throws when the stream ends.
 */
using System.Text.Json.Nodes;

namespace Vorn.Services.Tests;

/// <summary>The lines that a live listener receives.</summary>
public sealed class DocumentListening(HttpResponseMessage response, StreamReader lines) : IDisposable
{
    public async Task<JsonNode> Next()
    {
        while (true)
        {
            var line = await lines.ReadLineAsync().WaitAsync(TimeSpan.FromSeconds(15)) ?? throw new EndOfStreamException();
            if (line.Length > 0)
                return JsonNode.Parse(line)!;
        }
    }

    public void Dispose() => response.Dispose();
}
