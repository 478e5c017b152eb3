namespace Vorn.Services;

/// <summary>Turns whatever goes wrong in a call into an answer that the game can read.</summary>
internal static class Refusals
{
    public static async Task Catch(HttpContext http, RequestDelegate next)
    {
        try
        {
            await next(http);
            if (http.Response is { StatusCode: >= 400 and < 500, HasStarted: false, ContentType: null })
                await Send(http, new ServiceFailure(FailureType.NotFound, "There is nothing at this address."));
        }
        catch (ServiceFailure failure)
        {
            await Send(http, failure);
        }
        catch (DatabaseFailure failure)
        {
            await Send(http, failure);
        }
        // A map that has a key twice ends in an ArgumentException.
        catch (Exception failure) when ((failure is ArgumentException || IsUnreadable(failure)) && IsForDatabase(http.Request.Path))
        {
            // The game sends a commit again until it is told that it will never do.
            await Send(http, new DatabaseFailure(DatabaseError.InvalidArgument, failure.Message));
        }
        catch (Exception failure) when (IsUnreadable(failure))
        {
            await Send(http, new ServiceFailure(FailureType.Validation, failure.Message));
        }
        catch (Exception failure) when (!http.RequestAborted.IsCancellationRequested)
        {
            Console.Error.WriteLine($"{http.Request.Method} {http.Request.Path}: {failure}");
            if (!http.Response.HasStarted)
                http.Response.StatusCode = StatusCodes.Status500InternalServerError;
        }
    }

    private static bool IsForDatabase(PathString path) => path.StartsWithSegments("/database") || path.StartsWithSegments("/functions");

    /// <summary>A value of another kind, or half a letter, only shows when it is read.</summary>
    private static bool IsUnreadable(Exception failure) => failure is BadHttpRequestException
        || (failure is InvalidOperationException && failure.Source?.StartsWith("System.Text.Json", StringComparison.Ordinal) == true);

    private static Task Send(HttpContext http, ServiceFailure failure) =>
        Send(http, (int)failure.Type, new { Type = failure.Type.ToString(), failure.Message, failure.Details });

    private static Task Send(HttpContext http, DatabaseFailure failure) =>
        Send(http, failure.Status, new { Code = (int)failure.Error, failure.Message });

    private static async Task Send<T>(HttpContext http, int status, T answer)
    {
        if (http.Response.HasStarted)
            return;
        http.Response.StatusCode = status;
        await Answer.Json(answer).ExecuteAsync(http);
    }
}
