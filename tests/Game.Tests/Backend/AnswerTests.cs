/*
 * Puts AppBackendRequester in front of a small HTTP server that gives whatever answer a test has
 * put down. Answer stores the reply, Serve sends it to each request that comes in, and Get makes
 * one request without any error popup. The tests then look at the type of the exception or at the
 * login left in Preferences. The Apple sign-in test uses the same server together with
 * ScriptedApple, which plays the part of the device.
 */
using System.Net;
using System.Text;
using Vorn.Core.ErrorHandling;
using Vorn.Core.VornBackend;
using Vorn.Engine.Tests.Net;

namespace Vorn.Core.Tests.Backend;

/// <summary>Answers that a healthy service never gives, but proxies, school filters and broken servers do.</summary>
public sealed class AnswerTests : GameTest
{
    private const string JsonType = "application/json; charset=utf-8";
    /// <summary>
    /// A login the requester can read: it takes the account "ada" from it.
    /// </summary>
    private const string Login = "access_token=e30.eyJhY2NvdW50X2d1aWQiOiJhZGEifQ.x; Path=/; HttpOnly";

    private readonly string _folder = Directory.CreateTempSubdirectory("answers").FullName;
    private readonly HttpListener _server;
    private readonly AppBackendRequester _requester;
    /// <summary>
    /// Set by the test and called by the server task, so it has to be replaced before the next
    /// request is made. The initial one never closes the response, and a request would wait in
    /// vain.
    /// </summary>
    private Action<HttpListenerResponse> _answer = _ => { };

    public AnswerTests()
    {
        DataFolder.Use(_folder);
        _server = LocalServer.Start(out var address);
        // The loop is not awaited. It ends when Dispose aborts the listener and the waiting
        // GetContextAsync throws.
        _ = Task.Run(Serve);
        _requester = new("3", "1.0.0", address, 10, debugMode: false);
    }

    public override void Dispose()
    {
        base.Dispose();
        _server.Abort();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// A null failure means success. The content type may differ in case but needs its charset,
    /// while an empty body without a type is accepted. For 400 the "type" in the body picks the
    /// exception and its case matters: "duplicate" is unknown. For 429 the status decides, whatever
    /// the body says.
    /// </summary>
    [Theory]
    [InlineData(200, JsonType, "{}", null)]
    [InlineData(200, "Application/JSON; Charset=UTF-8", "{}", null)]
    [InlineData(200, "", "", null)]
    [InlineData(200, "application/json", "{}", typeof(NotJsonResponse))]
    [InlineData(200, "text/html", "<html>", typeof(NotJsonResponse))]
    [InlineData(200, JsonType, "{", typeof(JsonSyntaxException))]
    [InlineData(400, JsonType, """{"type":"Validation","message":"Too short","details":{"name":"x"}}""", typeof(ValidationErrorException))]
    [InlineData(400, JsonType, """{"type":"duplicate"}""", typeof(UnknownErrorException))]
    [InlineData(400, JsonType, "", typeof(UnknownErrorException))]
    [InlineData(400, JsonType, "[1]", typeof(UnknownErrorException))]
    [InlineData(499, "text/html", "<html>", typeof(UnknownErrorException))]
    [InlineData(403, JsonType, """{"type":"Forbidden"}""", typeof(ForbiddenErrorException))]
    [InlineData(401, JsonType, """{"type":"Unauthorized"}""", typeof(OperationCanceledException))]
    [InlineData(429, JsonType, """{"type":"Duplicate"}""", typeof(ServerErrorException))]
    [InlineData(503, "", "", typeof(ServerErrorException))]
    public void EveryAnswerIsSuccessOrOneKindOfFailure(int status, string type, string body, Type? failure)
    {
        Answer(status, type, body);
        // Compares the exact type, so a derived exception would fail the case.
        Assert.Equal(failure, Record.Exception(() => Get())?.GetType());
    }

    [Fact]
    public void OnlyAReadableLoginReplacesTheStoredOne()
    {
        Answer(200, JsonType, "{}", ("set-cookie", Login));
        Get();
        Assert.Equal("ada", _requester.AccessTokenPayload!.AccountGuid);
        // One cookie is not a login and the other cannot be read. Both come with a status of 500,
        // and after them the account must still be "ada".
        foreach (var cookie in new[] { "school_filter=1; Path=/", "access_token=rubbish; Path=/" })
        {
            Answer(500, "", "", ("set-cookie", cookie));
            Assert.Throws<ServerErrorException>(Get);
        }
        Answer(200, JsonType, "{}", ("clear-site-data", "\"cookies\""));
        Get();
        Assert.Equal("ada", _requester.AccessTokenPayload!.AccountGuid);

        var key = AppBackendRequester.GetPreferenceKeyFromUrl(_requester.UriFromEndPoint(""));
        Preferences.Set(key, "access_token=a.b.c");
        Assert.Null(_requester.AccessTokenPayload);
        // Two things differ from the request above that kept the login: the stored token can't be
        // read any more, and the header value has no quotes. This time the entry is removed.
        Answer(200, JsonType, "{}", ("clear-site-data", "cookies"));
        Get();
        Assert.False(Preferences.Has(key));
    }

    [Fact]
    public void AppleSignInExplainsItsFailures()
    {
        var apple = new ScriptedApple();
        AppleAuthPlatform.CreateManager = () => apple;
        var popups = new PressedPopups();
        // The popups, the waiting UI and CreateManager are static, so the finally block has to put
        // them back for the tests that follow.
        RequestBehaviourBase.Initialize(popups, new NoAwaitUI());
        using var end = new CancellationTokenSource();
        try
        {
            var backend = AppBackend.Initialize(_requester, end.Token);
            // The service names "other" while the device signs in "ada", hence the mismatch. The
            // user id and address from the device are stored all the same.
            Answer(200, JsonType, """{"apple_id":"other"}""");
            apple.Next = new AppleIdCredential("ada", "e30.eyJzdWIiOiJhZGEifQ.x"u8.ToArray(), "code"u8.ToArray(), "ada@example.org");
            Assert.Equal(AppleVerifyResult.Mismatch, Run(backend.VerifyWithAppleAsync(null, default)));
            Assert.Equal(("ada", "ada@example.org"), (Preferences.GetText("AppleUserId"), Preferences.GetText("userEmailKey")));
            apple.Next = new AppleError(1001, AppleError.AuthorizationDomain);
            Assert.Equal(AppleVerifyResult.Cancelled, Run(backend.VerifyWithAppleAsync(null, default)));
            Assert.Empty(popups.Shown);
            // The code 1001 means cancelled only within the authorization domain. From another
            // domain the same number is a failure, with a popup and an exception.
            apple.Next = new AppleError(1001, "another domain");
            Assert.Throws<SignInWithAppleException>(() => Run(backend.LoginWithAppleAsync(null, default)));
            Assert.EndsWith("[retry]", popups.Shown.Single());
        }
        finally
        {
            end.Cancel();
            AppleAuthPlatform.CreateManager = null;
            AppBackend.Destroy();
            RequestBehaviourBase.Initialize(new NoErrorHandlingUI(), new NoAwaitUI());
        }
    }

    private void Get() => Run(_requester.GetAsync<NoData>("/", null, RequestBehaviourVorn.GetNoErrorHandlingNoUI(), default));

    /// <summary>
    /// Nothing is sent here. The stored reply serves each request until the next call replaces it,
    /// and an empty type leaves the content type unset.
    /// </summary>
    private void Answer(int status, string type, string body, params (string Name, string Value)[] headers) => _answer = answer =>
    {
        answer.StatusCode = status;
        if (type.Length > 0)
            answer.ContentType = type;
        foreach (var (name, value) in headers)
            answer.Headers.Add(name, value);
        answer.Close(Encoding.UTF8.GetBytes(body), willBlock: true);
    };

    private async Task Serve()
    {
        while (true)
        {
            var context = await _server.GetContextAsync();
            _answer(context.Response);
        }
    }

    /// <summary>Answers in the next frame with what the test has put down.</summary>
    internal sealed class ScriptedApple : IAppleAuthManager
    {
        private Action? _reply;

        /// <summary>
        /// Has to be an AppleError or a credential before Update runs; the initial text would fail
        /// the cast. It is read when the reply is given, not when the login starts.
        /// </summary>
        public object Next { get; set; } = "";

        public void LoginWithEmailScope(Action<AppleCredential> onSuccess, Action<AppleError> onError) => _reply = () =>
        {
            if (Next is AppleError error)
                onError(error);
            else
                onSuccess((AppleCredential)Next);
        };

        public void GetCredentialState(string userId, Action<AppleCredentialState> onSuccess, Action<AppleError> onError) { }
        public void SetCredentialsRevokedCallback(Action<string> onRevoked) { }

        public void Update()
        {
            // Cleared before the call, so that a login started from within the callback keeps its
            // own reply.
            var reply = _reply;
            _reply = null;
            reply?.Invoke();
        }
    }
}
