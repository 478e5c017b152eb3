/*
 * Connects a page to services that run on this machine and signs somebody in. Home starts the
 * services in the background, and CreateAppBackendFromProjectSettings waits for their address
 * before it makes the backend. Device data and service data lie in separate folders under one
 * temporary folder.
 */
using Vorn.Core;
using Vorn.Core.ErrorHandling;
using Vorn.Core.VornBackend;
using Vorn.Services;

namespace Vorn.Gallery;

/// <summary>For pages that play with what the game's services hand out.</summary>
internal static class TestSceneUtilities
{
    private static readonly string Folder = Path.Combine(Path.GetTempPath(), "rovlex-gallery");

    /// <summary>Services of the gallery's own, with somebody signed in.</summary>
    public static async Task<AppBackend> CreateAppBackendFromProjectSettings(CancellationToken quit)
    {
        // Set before the backend is made, so that what it keeps on the device goes into the
        // gallery's folder.
        DataFolder.Use(Path.Combine(Folder, "device"));
        var address = await GameLoop.Current.Get<Home>().Address;
        RequestBehaviourBase.Initialize(new NoErrorHandlingUI(), new NoAwaitUI());
        var settings = EnvironmentConfig.Current.WebRequesterSettings;
        // The backend is shared, so the one left by an earlier page is taken down before another
        // is initialized.
        AppBackend.Destroy();
        var backend = AppBackend.Initialize(new("3", "gallery", address, settings.RequestTimeoutInSeconds, settings.EnableDebugMode), quit);
        if (!backend.IsLoggedIn)
            await backend.RegisterAnonymousAsync(null, RequestBehaviourVorn.GetDefault(), quit);
        return backend;
    }

    public sealed class NullProgress : IProgress<HttpUtilities.FetchFileProgress>
    {
        public void Report(HttpUtilities.FetchFileProgress value) { }
    }

    /// <summary>Ends with the gallery.</summary>
    private sealed class Home : IDisposable
    {
        /// <summary>
        /// The start begins as soon as Home is made, on another thread, and each request for the
        /// address awaits this same task.
        /// </summary>
        private readonly Task<LocalServices> _services = Task.Run(static () => LocalServices.Start(new() { DataFolder = Path.Combine(Folder, "services") }));

        public Task<string> Address => Answer();

        /// <summary>
        /// Waits for the start to finish, so services that are still starting are stopped too.
        /// </summary>
        public void Dispose() => _services.Result.Dispose();

        private async Task<string> Answer() => (await _services).Address;
    }
}
