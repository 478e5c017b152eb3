/*
 * Maps each operation on the account's children and their reports to one HTTP request and the type
 * of its answer. Nothing is kept or checked here: the caller's request behaviour and cancellation
 * token go along with each call. Calls through Get, Post and Delete give the path without the
 * version, while those made straight on AppBackendRequester must put Ver in front themselves.
 */
using Vorn.Core.VornBackend.Generated.Model;

namespace Vorn.Core.VornBackend;

/// <summary>The account's children, what they do, and what their parents read about it.</summary>
public sealed partial class AppBackend
{
    public Task<VornUser[]> GetUserListAsync(RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Get<VornUser[]>("/users", null, requestBehaviour, ct);

    public Task<VornUser> GetSpecificUserAsync(string userGuid, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Get<VornUser>($"/users/{Escape(userGuid)}", null, requestBehaviour, ct);

    public Task<VornUser> AddUserAsync(VornUser user, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Post<VornUser>("/users", user, requestBehaviour, ct);

    /// <summary>
    /// querySuffix is appended as it is, after the escaped id, so it must bring its own "?" and be
    /// escaped already. UpdateGamerTagAsync uses it this way: for the id abc the path ends in
    /// "/users/abc?gamer_tag_suggestion_count=3".
    /// </summary>
    public Task<VornUser> UpdateUserAsync(
        VornUserUpdate update, string userGuid, RequestBehaviourVorn requestBehaviour, CancellationToken ct, string querySuffix = "") =>
        AppBackendRequester.PutAsync<VornUser>($"/{Ver}/users/{Escape(userGuid)}{querySuffix}", null, update, requestBehaviour, ct);

    /// <summary>When the tag is taken, the failure brings three that are free.</summary>
    public Task<VornUser> UpdateGamerTagAsync(string gamerTag, string userGuid, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        UpdateUserAsync(new VornUserUpdate { GamerTag = gamerTag }, userGuid, requestBehaviour, ct, "?gamer_tag_suggestion_count=3");

    /// <summary>
    /// The id becomes part of the path, so it goes through Escape first, as do the ids in the other
    /// calls.
    /// </summary>
    public Task<NoData> RemoveUserAsync(string userGuid, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Delete($"/users/{Escape(userGuid)}", requestBehaviour, ct);

    /// <param name="events">A JSON array of word interactions.</param>
    public Task<NoData> SendUserActivity(string userGuid, string events, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        AppBackendRequester.PostAsync<NoData>($"/{Ver}/users/{Escape(userGuid)}/activity", null, events, requestBehaviour, ct);

    /// <param name="events">A JSON array of progress-report events.</param>
    public Task<NoData> PostNuviraGameEvent(string userGuid, string events, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        AppBackendRequester.PostAsync<NoData>($"/{Ver}/nuvira/report/{Escape(userGuid)}", null, events, requestBehaviour, ct);

    /// <summary>
    /// Takes no child's id, unlike the word statistics below, which are asked for one child at a
    /// time.
    /// </summary>
    public Task<ProgressReportAccessResponse> GetProgressReportUrl(RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Get<ProgressReportAccessResponse>("/nuvira/report/access", null, requestBehaviour, ct);

    public Task<GetWordStatsResponse> GetWordStatsAsync(string userGuid, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        Get<GetWordStatsResponse>($"/nuvira/word-stats/{Escape(userGuid)}", null, requestBehaviour, ct);

    /// <summary>
    /// Though it only asks for something, this is a POST, and it sends an empty JSON object as its
    /// body.
    /// </summary>
    public Task<BuildNumberResponse> GetBuildNumberAsync(RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        AppBackendRequester.PostAsync<BuildNumberResponse>($"/{Ver}/nuvira/build-number", null, "{}", requestBehaviour, ct);
}
