using System.Text.Json;

namespace Vorn.Core.VornCloudStore;

/// <summary>Functions of the database's project, called by name.</summary>
public sealed class CloudFunctions(DatabaseConnection connection)
{
    public CallableFunction GetCallable(string name) => new(connection, name);
}

public sealed class CallableFunction(DatabaseConnection connection, string name)
{
    /// <param name="data">Nothing, a text or a map of texts.</param>
    /// <returns>What the function answers, most often a text.</returns>
    public async Task<object?> CallAsync(object? data = null)
    {
        var answer = await connection.Send("POST", $"/functions/{name}", Json.Write(new { data }), null, (message, code) => new FunctionException(message, code));
        return answer.TryGetProperty("data", out var result) && result.ValueKind != JsonValueKind.Null ? DocumentValues.Read(result) : null;
    }
}
