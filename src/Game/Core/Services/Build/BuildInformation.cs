/*
 * Tells the running program which build it is and which environment it runs in. LastBuildConfig is
 * read through a replaceable resource function, and its data is joined with the parsed application
 * version into a RuntimeBuildInformation. The generic EnvironmentId keeps that result in the game
 * loop, so Current and BuildInfo share one reading until Use drops it or the environment asset is
 * no longer alive. The resource function has to be set before the first reading, because the
 * default finds nothing.
 */
using System.Globalization;

namespace Vorn.Core;

/// <summary>How and where this build was made; the build writes it.</summary>
[AuthoredRecord]
public struct BuildEnvironmentData
{
    public string EnvironmentId;
    public string Branch;
    public string RevisionId;
    public string BuildConfigId;
    public int BuildNumber;
    public string BuildTime;

    /// <summary>
    /// Takes the first 8 characters: "a1b2c3d4e5" gives "a1b2c3d4". Null, or 7 characters and
    /// fewer, gives "unknown".
    /// </summary>
    public readonly string ShortRevisionId => RevisionId is { Length: > 7 } ? RevisionId[..8] : "unknown";

    public override readonly string ToString() =>
        $"BuildTime: {BuildTime}, Branch: {Branch}, RevisionId: {RevisionId}, BuildConfigId: {BuildConfigId}, BuildNumber: {BuildNumber}, EnvironmentId: {EnvironmentId}";
}

/// <summary>The built-in record of the build with the environment chosen for it.</summary>
public sealed class LastBuildConfig : Asset
{
    public const string ResourceConfigPath = "Build/LastBuildConfig";

    [Authored] public BuildEnvironmentData BuildEnvironmentData;
    [Authored] public EnvironmentId? CurrentEnvironment;

    /// <summary>How built-in resources are read; the content system sets it.</summary>
    public static Func<string, Asset?> Resources { get => GameLoop.Current.Get<Shelf>().Resources; set => GameLoop.Current.Get<Shelf>().Resources = value; }

    /// <summary>
    /// The cast with "as" makes a missing asset and one of another type end in the same exception.
    /// </summary>
    public static LastBuildConfig LoadFromResources() =>
        Resources(ResourceConfigPath) as LastBuildConfig
        ?? throw new InvalidOperationException("Last build config does not exist. This should always be created either by BuildProcess or CreateLastBuildConfig");

    public override string ToString() => $"BuildEnvironmentData: {BuildEnvironmentData}";

    private sealed class Shelf
    {
        /// <summary>
        /// Until a reader is set, each lookup gives null and LoadFromResources throws.
        /// </summary>
        public Func<string, Asset?> Resources = _ => null;
    }
}

public readonly record struct SemanticVersion(int Major, int Minor, int Patch)
{
    /// <summary>The application's version text, "1.4.2".</summary>
    public static string ApplicationVersion { get => GameLoop.Current.GetLasting<Application>().Version; set => GameLoop.Current.GetLasting<Application>().Version = value; }

    public string AsShortVersion => $"{Major}.{Minor}.{Patch}";

    /// <summary>
    /// Parses and drops the result; the exception for a malformed version is what the caller is
    /// after.
    /// </summary>
    public static void ValidateApplicationVersion() => FromApplicationVersion();

    /// <summary>
    /// "1.4.2" gives (1, 4, 2). "1.4" fails on the number of parts, and "1.x.2" fails with a
    /// message that names "x".
    /// </summary>
    public static SemanticVersion FromApplicationVersion()
    {
        var version = ApplicationVersion;
        var parts = version.Split('.');
        if (parts.Length != 3)
            throw new ArgumentException($"Invalid version. {version} needs 3 parts: [major].[minor].[patch]. Check version in Player Settings.");
        return new(Part(0, "Invalid version. Major part '"), Part(1, "Invalid version. Minor part '"), Part(2, "Invalid version: Patch part '"));

        // The invariant culture keeps the parsing independent of the machine's language settings.
        int Part(int index, string prefix) =>
            int.TryParse(parts[index], NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)
                ? number
                : throw new ArgumentException($"{prefix}{parts[index]}' of {version} is not an integer. Check version in Player Settings.");
    }

    private sealed class Application
    {
        public string Version = typeof(SemanticVersion).Assembly.GetName().Version is { } version ? $"{version.Major}.{version.Minor}.{version.Build}" : "";
    }
}

public sealed class RuntimeBuildInformation(BuildEnvironmentData data, SemanticVersion version)
{
    public BuildEnvironmentData BuildEnvironmentData { get; } = data;
    public SemanticVersion Version { get; } = version;

    public string AsAnalyticsVersion => Version.AsShortVersion;

    /// <summary>
    /// Version 1.4.2, build 57, revision "a1b2c3d4e5", configuration "release" and environment
    /// "test" give "1.4.2-57-a1b2c3d4-release-test".
    /// </summary>
    public string AsLongVersion =>
        $"{Version.AsShortVersion}-{BuildEnvironmentData.BuildNumber}-{BuildEnvironmentData.ShortRevisionId}-{BuildEnvironmentData.BuildConfigId}-{BuildEnvironmentData.EnvironmentId}";
}

/// <summary>An environment a build can run in; its name is its id.</summary>
public abstract class EnvironmentId : Asset
{
    public string Id => Name;
}

/// <summary>Gives the data of the environment that this build was made for.</summary>
public abstract class EnvironmentId<TSelf, TData> : EnvironmentId where TSelf : EnvironmentId<TSelf, TData>
{
    [Authored("EnvironmentData")] public TData Value = default!;

    public static TData Current => Read().Environment!.Value;

    public static RuntimeBuildInformation BuildInfo => Read().Info!;

    /// <summary>Reads the build's environment anew and changes what only the running program can know.</summary>
    public static void Use(Action<TSelf> complete)
    {
        // The kept reading has to go first, or Read would return the old environment. The callback
        // then edits the very instance that Current goes on to use.
        GameLoop.Current.Forget<Build>();
        complete(Read().Environment!);
    }

    private static Build Read()
    {
        var build = GameLoop.Current.Get<Build>();
        // A kept environment counts while its asset is alive; otherwise everything is read again.
        if (Alive(build.Environment))
            return build;
        var config = LastBuildConfig.LoadFromResources();
        build.Info = new(config.BuildEnvironmentData, SemanticVersion.FromApplicationVersion());
        // Set last, since Read takes a living environment as the sign of a complete reading. If
        // the version can't be parsed, this stays unset and the next call tries again. An
        // environment of another type than TSelf throws here.
        build.Environment = (TSelf)config.CurrentEnvironment!;
        return build;
    }

    private sealed class Build
    {
        public TSelf? Environment;
        public RuntimeBuildInformation? Info;
    }
}
