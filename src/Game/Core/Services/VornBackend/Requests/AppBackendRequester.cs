/*
 * Turns GET, DELETE, POST and PUT calls into web requests and their JSON answers into T. The
 * public methods lead to GetDeleteAsync or PutPostAsync, which hand the behaviour a closure over
 * AttemptAsync, to be run once for each attempt. An attempt builds its request, adds the headers
 * and passes it to ExecuteRequestAsync, which sends it, takes in cookies, has the behaviour
 * validate the answer, checks the content type and reads the JSON, in that order. The instance
 * keeps its settings and a count of requests under way; the login is read from the cookie anew for
 * each attempt.
 */
using System.Text;

namespace Vorn.Core.VornBackend;

/// <summary>
/// Sends every call to the makers' backend. Each attempt is a new request with the login of that moment; whether there is another
/// attempt is up to the caller's behaviour.
/// </summary>
public sealed partial class AppBackendRequester
{
    public const string kDefaultEndpointVersion = "v3-1";

    private const string _kHeaderKeyAppId = "x-app-id";
    private const string _kHeaderKeyAppVersion = "x-app-version";
    private const string _kHeaderKeyRequestId = "x-request-id";
    private const string LogPrefix = "CoreSDK: ";
    private const string JsonContentType = "application/json; charset=utf-8";

    private static readonly FakeProgress _fakeProgress = new();

    private readonly string _appId;
    private readonly string _appVersion;
    private readonly bool _debugMode;
    private readonly TimeSpan _timeout;
    private readonly string _vornAuthPlatformUri;
    /// <summary>
    /// Counts a request from just before it is sent until the wait for it ends, not while its
    /// answer is handled.
    /// </summary>
    private int _pendingRequests;

    public AppBackendRequester(string appId, string appVersion, string vornAuthPlatformUri, int customTimeOutInSeconds, bool debugMode)
    {
        _appId = appId;
        _appVersion = appVersion;
        _vornAuthPlatformUri = vornAuthPlatformUri;
        // Limits silence, not the whole duration: with 10, a transfer that moves some bytes every
        // 9 seconds is not aborted.
        _timeout = TimeSpan.FromSeconds(customTimeOutInSeconds);
        _debugMode = debugMode;
        if (!debugMode)
            return;
        Log.Info(LogPrefix + appId);
        // Shows only whether there is a cookie: a fixed text stands for it, and nothing follows
        // the equals sign when there is none.
        Log.Info($"{LogPrefix}cookie = {(GetCookie(vornAuthPlatformUri).Length > 0 ? Secrets.Hidden : "")}");
        Log.Info($"{LogPrefix}accessTokenPayload={AccessTokenPayload}");
    }

    public Task<T> GetAsync<T>(string endPoint, IReadOnlyDictionary<string, string>? headers, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        GetDeleteAsync<T>(endPoint, headers, requestBehaviour, "GET", ct);

    public Task<T> DeleteAsync<T>(string endPoint, IReadOnlyDictionary<string, string>? headers, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        GetDeleteAsync<T>(endPoint, headers, requestBehaviour, "DELETE", ct);

    public Task<T> PostAsync<T>(string endPoint, IReadOnlyDictionary<string, string>? headers, object? jsonData, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        PutPostAsync<T>(endPoint, headers, jsonData, requestBehaviour, "POST", ct);

    /// <summary>
    /// An argument typed as string binds here and is sent as it stands; the same text typed as
    /// object would go through Json.Write first.
    /// </summary>
    public Task<T> PostAsync<T>(string endPoint, IReadOnlyDictionary<string, string>? headers, string? jsonDataString, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        PutPostAsync<T>(endPoint, headers, jsonDataString, requestBehaviour, "POST", ct);

    public Task<T> PutAsync<T>(string endPoint, IReadOnlyDictionary<string, string>? headers, object? jsonData, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        PutPostAsync<T>(endPoint, headers, jsonData, requestBehaviour, "PUT", ct);

    public Task<T> PutAsync<T>(string endPoint, IReadOnlyDictionary<string, string>? headers, string? jsonDataString, RequestBehaviourVorn requestBehaviour, CancellationToken ct) =>
        PutPostAsync<T>(endPoint, headers, jsonDataString, requestBehaviour, "PUT", ct);

    /// <summary>
    /// Joins the two as they are and adds no slash: a base ending in "api" and the end point "user"
    /// give "apiuser".
    /// </summary>
    public string UriFromEndPoint(string endPoint) => _vornAuthPlatformUri + endPoint;

    public override string ToString() =>
        $"{GetType().Name}, _vornAuthPlatformUri: {_vornAuthPlatformUri}, _appId: {_appId}, _timeout: {_timeout}";

    /// <summary>
    /// Not async, so a missing behaviour throws at the call itself and not when the task is
    /// awaited.
    /// </summary>
    private Task<T> GetDeleteAsync<T>(
        string endPoint, IReadOnlyDictionary<string, string>? headers, RequestBehaviourVorn requestBehaviour, string method, CancellationToken ct) =>
        requestBehaviour is null
            ? throw new NullReferenceException("RequestBehaviour is null")
            : requestBehaviour.ExecuteRequestAsync(() => AttemptAsync<T>(endPoint, headers, null, requestBehaviour, method, ct));

    /// <summary>
    /// Writes the object once, before the first attempt, so later changes to it don't reach a
    /// repeated request. Members that are null are left out of the JSON.
    /// </summary>
    private Task<T> PutPostAsync<T>(
        string endPoint, IReadOnlyDictionary<string, string>? headers, object? jsonData, RequestBehaviourVorn requestBehaviour, string method, CancellationToken ct) =>
        requestBehaviour is null
            ? throw new NullReferenceException("RequestBehaviour is null")
            : PutPostAsync<T>(endPoint, headers, Json.Write(jsonData, omitNulls: true), requestBehaviour, method, ct);

    private Task<T> PutPostAsync<T>(
        string endPoint, IReadOnlyDictionary<string, string>? headers, string? jsonDataString, RequestBehaviourVorn requestBehaviour, string method, CancellationToken ct)
    {
        if (requestBehaviour is null)
            throw new ArgumentException("RequestBehaviour is null");
        // Thrown before the behaviour is asked, so an empty body costs no attempt.
        if (string.IsNullOrEmpty(jsonDataString))
            throw new ArgumentException("JSON data was null or empty");
        // When only the answer got lost, the backend knows the next attempt by this and does nothing twice.
        var named = new Dictionary<string, string>(headers ?? new Dictionary<string, string>()) { [_kHeaderKeyRequestId] = Guid.NewGuid().ToString() };
        // The id is made outside the closure: three attempts of one call share one id, while two
        // calls get two. Made inside AttemptAsync, it would differ with each attempt and the
        // backend couldn't tell a repetition.
        return requestBehaviour.ExecuteRequestAsync(() => AttemptAsync<T>(endPoint, named, jsonDataString, requestBehaviour, method, ct));
    }

    private async Task<T> AttemptAsync<T>(
        string endPoint, IReadOnlyDictionary<string, string>? headers, string? body, RequestBehaviourVorn requestBehaviour, string method, CancellationToken ct)
    {
        var url = UriFromEndPoint(endPoint);
        var allHeaders = AddHeaders(url, headers);
        using var request = new WebRequest(url, method);
        // GET and DELETE pass null, and so go out without a body or a content type of ours.
        if (body != null)
        {
            // Set after the headers were merged, so with a body this one replaces even a
            // Content-Type given by the caller.
            allHeaders["Content-Type"] = "application/json";
            request.Body = Encoding.UTF8.GetBytes(body);
        }
        foreach (var (name, value) in allHeaders)
            request.SetHeader(name, value);
        if (_debugMode)
            LogRequest(request);
        // The await has to stay: handing back the bare task would leave the using scope and
        // dispose the request while it is still under way.
        return await ExecuteRequestAsync<T>(request, requestBehaviour, ct);
    }

    /// <summary>A header of the caller wins over one of ours.</summary>
    private OrderedDictionary<string, string> AddHeaders(string url, IReadOnlyDictionary<string, string>? headers)
    {
        // Names are compared without regard to case, so a caller's "X-App-Id" replaces our
        // "x-app-id" and doesn't stand beside it.
        var all = new OrderedDictionary<string, string>(StringComparer.OrdinalIgnoreCase)
        {
            [_kHeaderKeyAppId] = _appId,
            [_kHeaderKeyAppVersion] = _appVersion,
        };
        // Without a cookie, or without a token in it, the request goes out with no token header
        // and is not held back.
        if (GetCookie(url) is { Length: > 0 } cookie && GetAccessTokenFromCookie(cookie) is { Length: > 0 } token)
            all[_kHeaderKeyAccessToken] = token;
        foreach (var (name, value) in headers ?? new Dictionary<string, string>())
            all[name] = value;
        return all;
    }

    private async Task<T> ExecuteRequestAsync<T>(WebRequest request, RequestBehaviourVorn requestBehaviour, CancellationToken ct)
    {
        try
        {
            _pendingRequests++;
            // The finally lowers the count after a cancellation or an error, too; otherwise it
            // would stay too high for good.
            try
            {
                await WebRequestUtilities.RequestWithTimeoutAsync(request, _fakeProgress, _timeout, ct);
            }
            finally
            {
                _pendingRequests--;
            }
            // Comes before validation so that refused answers are logged as well.
            if (_debugMode)
                LogAnswer(request);
            // A refused answer may carry a cookie or end the login, too.
            await HandleSetCookieAsync(request, ct);
            // Judged before the content type, so an AppBackEndBaseException thrown here reaches
            // the caller even if the answer is, say, an HTML error page.
            requestBehaviour.Validate(request);
            CheckContentType(request);
            return Json.Read<T>(request.Text)!;
        }
        catch (Exception failure) when (failure is not AppBackEndBaseException)
        {
            // A cancellation is logged only in debug mode; other failures that get here are logged
            // in any case.
            if (failure is not OperationCanceledException || _debugMode)
                LogUnexpected(request, failure);
            // If the answer has a foreign content type, NotJsonResponse takes the place of the
            // caught failure. Otherwise the bare throw passes that on with its stack trace.
            CheckContentType(request);
            throw;
        }
    }

    private static void CheckContentType(WebRequest request)
    {
        // A missing type passes. A given one has to match as a whole, apart from case:
        // "Application/JSON; Charset=UTF-8" passes, "application/json" alone does not.
        var type = request.GetResponseHeader("Content-Type");
        if (string.IsNullOrEmpty(type) || type.ToLowerInvariant() == JsonContentType)
            return;
        Log.Error($"Expected Content-Type response header to be '{JsonContentType}', but received {type} from: {Secrets.Mask(request.Url)}");
        throw new NotJsonResponse(new FailedRequestData(request));
    }

    private static void LogRequest(WebRequest request) => Log.Info(
        $"{LogPrefix}{request.Method} {Secrets.Mask(request.Url)}{Environment.NewLine}"
        + string.Concat(request.Headers.Select(header => $"{header.Key}={Secrets.MaskHeader(header.Key, header.Value)}{Environment.NewLine}")));

    private static void LogUnexpected(WebRequest request, Exception failure)
    {
        Log.Info($"{LogPrefix}Request threw unexpected exception:{Secrets.Mask(failure.ToString())}\n{new FailedRequestData(request)}");
        Log.Info($"{LogPrefix}Request url: {Secrets.Mask(request.Url)}");
        Log.Info($"{LogPrefix}Request downloadhandler text: {Secrets.Mask(request.Text)}");
    }

    /// <summary>
    /// Without response headers only the status is written.
    /// </summary>
    private static void LogAnswer(WebRequest request) => Log.Info(
        $"{LogPrefix}{request.Status}{Environment.NewLine}"
        + string.Concat((request.ResponseHeaders ?? new Dictionary<string, string>()).Select(header => $"{header.Key}={Secrets.MaskHeader(header.Key, header.Value)}\n"))
        + Environment.NewLine);
}
