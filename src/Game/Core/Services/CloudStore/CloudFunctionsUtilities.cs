namespace Vorn.Core.VornCloudStore;

public static class CloudFunctionsUtilities
{
    /// <summary>Calls a function by name and reads its answer, a JSON text, into a record.</summary>
    public static async Task<T> CallCloudFunction<T>(
        string functionName, Dictionary<string, string>? data, RequestBehaviourCloudStore requestBehaviour, CloudFunctions functions, CancellationToken ct)
    {
        var function = functions.GetCallable(functionName);
        var answer = await requestBehaviour.ExecuteRequestAsync(() => function.CallAsync(data is { Count: > 0 } ? data : null));
        ct.ThrowIfCancellationRequested();
        return Json.Read<T>((string)answer!)!;
    }
}
