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
        catch (Exception failure) when (failure is BadHttpRequestException or ArgumentException && http.Request.Path.StartsWithSegments("/database"))
        {
            // The game sends a commit again until it is told that it will never do.
            await Send(http, new DatabaseFailure(DatabaseError.InvalidArgument, failure.Message));
        }
        catch (BadHttpRequestException failure)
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
