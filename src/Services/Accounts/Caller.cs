namespace Vorn.Services;

/// <summary>
/// Who is asking. A handler that takes a caller can only be reached by someone who is logged in;
/// what belongs to an account is looked up through its caller.
/// </summary>
internal sealed record Caller(Account Account)
{
    public static ValueTask<Caller> BindAsync(HttpContext http)
    {
        var account = http.RequestServices.GetRequiredService<Logins>().Find(http.Request);
        return new(new Caller(account ?? throw ServiceFailure.LoggedOut()));
    }
}

/// <summary>The caller's own child whose guid stands in the address. Somebody else's child is as good as none.</summary>
internal sealed record CallersChild(Child Child)
{
    public static async ValueTask<CallersChild> BindAsync(HttpContext http)
    {
        var caller = await Caller.BindAsync(http);
        var guid = (string?)http.Request.RouteValues["guid"] ?? "";
        var child = http.RequestServices.GetRequiredService<Database>().Read(connection => Child.Find(connection, guid));
        return child?.AccountId == caller.Account.Id ? new(child) : throw ServiceFailure.NotFound("The child");
    }
}

/// <summary>
/// The caller's child that a batch of events is about. For a child that is gone the batch is refused as invalid: the game
/// then drops it, while "not found" would keep it from sending anything more.
/// </summary>
internal sealed record ReportedChild(Child Child)
{
    public static async ValueTask<ReportedChild> BindAsync(HttpContext http)
    {
        try
        {
            return new((await CallersChild.BindAsync(http)).Child);
        }
        catch (ServiceFailure failure) when (failure.Type == FailureType.NotFound)
        {
            throw ServiceFailure.Invalid("child", failure.Message);
        }
    }
}
