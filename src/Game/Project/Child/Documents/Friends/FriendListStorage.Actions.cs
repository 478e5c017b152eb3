/*
 * Sends a child's friend actions to named cloud functions, with a payload made by GetPayload from
 * the sign-in token and the other child's id. Most go through Call, which applies the caller's
 * request behaviour. The methods don't touch the friends themselves and return the service's
 * response for the caller to check. The exception is the news: AckNotificationFireAndForget
 * removes it locally first and tells the service afterwards.
 */
using Vorn.Core.VornCloudStore;

namespace Vorn.Project.Storage;

/// <summary>
/// What a child can do about its friends. Each action is asked of the service, which changes both children's lists;
/// the result arrives through the live document.
/// </summary>
public sealed partial class FriendListStorage
{
    public async Task<Response> SendFriendRequest(string otherProfileId, RequestBehaviourCloudStore requestBehaviour, CancellationToken ct)
    {
        Log.Info("SendFriendRequest");
        var response = await Call("fs-sendFriendRequest", otherProfileId, requestBehaviour, ct);
        // Raised when the service agrees, which may be before the changed list has arrived in the
        // live document.
        if (response.ResponseState == ResponseState.Ok)
            OnFriendRequestSent?.Invoke();
        return response;
    }

    public async Task<Response> AcceptFriendRequest(string otherProfileId, RequestBehaviourCloudStore requestBehaviour, CancellationToken ct)
    {
        Log.Info("AcceptFriendRequest");
        var response = await Call("fs-acceptFriendRequest", otherProfileId, requestBehaviour, ct);
        // A refusal comes back in the response without an event, so the caller has to look at it.
        if (response.ResponseState == ResponseState.Ok)
            OnFriendAccepted?.Invoke();
        return response;
    }

    /// <summary>
    /// Raises no event of its own, like the two below; the caller learns the outcome from the
    /// response.
    /// </summary>
    public Task<Response> BlockFriendRequest(string otherProfileId, RequestBehaviourCloudStore requestBehaviour, CancellationToken ct)
    {
        Log.Info("BlockFriendRequest");
        return Call("fs-blockFriend", otherProfileId, requestBehaviour, ct);
    }

    public Task<Response> UnBlockFriendRequest(string otherProfileId, RequestBehaviourCloudStore requestBehaviour, CancellationToken ct)
    {
        Log.Warning("UnBlockFriendRequest");
        return Call("fs-unBlockFriend", otherProfileId, requestBehaviour, ct);
    }

    /// <summary>Ends a friendship, or turns a request down.</summary>
    public Task<Response> DeleteFriendRequest(string otherProfileId, RequestBehaviourCloudStore requestBehaviour, CancellationToken ct)
    {
        Log.Warning("DeleteFriendRequest");
        return Call("fs-deleteFriend", otherProfileId, requestBehaviour, ct);
    }

    /// <summary>
    /// Concerns the child's own document, so no other id is sent and the token alone tells the
    /// service who is asking.
    /// </summary>
    public Task<Response> ForceCreateFriendDoc(RequestBehaviourCloudStore requestBehaviour, CancellationToken ct)
    {
        Log.Warning("ForceCreateFriendDocRequest");
        return Call("fs-createFriendDocument", null, requestBehaviour, ct);
    }

    /// <summary>The child has seen the news about this other one.</summary>
    public async Task<Response> AckNotification(string otherProfileId, CancellationToken ct)
    {
        Log.Info("AckNotification");
        // Calls the function directly, without a request behaviour, so a failure reaches the
        // caller as an exception.
        var answer = await functions.GetCallable("fs-ackNotification").CallAsync(await GetPayload(otherProfileId));
        // Checked after the answer: cancelling doesn't stop the call, it just keeps the result
        // from being used.
        ct.ThrowIfCancellationRequested();
        // The function answers with JSON in a string, not with an object.
        return Json.Read<Response>((string)answer!)!;
    }

    /// <summary>Takes the badge away at once.</summary>
    public void AckNotificationFireAndForget(string otherProfileId)
    {
        // Comparing with true covers both a list that isn't loaded and a child without news. As
        // the entry is gone after the first call, a second one ends here and sends nothing.
        if (FriendListDocument?.FriendsNotification.Remove(otherProfileId, out var state) != true)
            return;
        // Carries the removed state, which listeners could no longer find in the document.
        InvokeFriendNotificationEvent(FriendNotificationEventType.Removed, otherProfileId, state);
        // Bound to the end of the application and not to a screen, so closing the view that showed
        // the badge doesn't cancel it.
        AckNotification(otherProfileId, GlobalCancellationSources.ApplicationQuit.Token).Forget();
    }

    /// <summary>
    /// The payload is awaited before the request begins, so a failure to get the token is thrown to
    /// the caller and isn't handled by the request behaviour.
    /// </summary>
    private async Task<Response> Call(string function, string? otherProfileId, RequestBehaviourCloudStore requestBehaviour, CancellationToken ct) =>
        await CloudFunctionsUtilities.CallCloudFunction<Response>(function, await GetPayload(otherProfileId), requestBehaviour, functions, ct);

    private async Task<Dictionary<string, string>> GetPayload(string? otherProfileId)
    {
        // Asked for anew with every call rather than kept here.
        var payload = new Dictionary<string, string> { ["idToken"] = await auth.GetIdToken() };
        // Left out entirely when there is no other child, instead of being sent as null.
        if (otherProfileId != null)
            payload["otherProfileId"] = otherProfileId;
        return payload;
    }
}
