namespace Vorn.Core;

/// <summary>Turns a profile of the version before into one of its own.</summary>
public interface IProfileMigrator
{
    int ToVersion { get; }
    string Migrate(string profile);
}

/// <summary>All that every version of a profile has.</summary>
public sealed class VersionedProfileTemplate
{
    public int Version;
}

/// <summary>Brings a profile that is stored as JSON up to date, one version after another.</summary>
public sealed class ProfileMigrator
{
    private readonly IProfileMigrator[] _migrators;
    private readonly int _latestVersion;

    public ProfileMigrator(int latestVersion, IProfileMigrator[] migrators)
    {
        _migrators = migrators;
        _latestVersion = latestVersion;
        for (var version = 1; version <= latestVersion; version++)
            if (!migrators.Any(migrator => migrator.ToVersion == version))
                throw new ArgumentException($"Missing migrator for version {version}");
    }

    public string MigrateProfile(string profile)
    {
        var stored = Json.Read<VersionedProfileTemplate>(profile)!.Version;
        for (var version = stored + 1; version <= _latestVersion; version++)
        {
            Log.Info($"Migrating profile from {version - 1} to {version}");
            profile = _migrators.First(migrator => migrator.ToVersion == version).Migrate(profile);
        }
        return profile;
    }
}

/// <summary>Gives up on what was stored and begins anew.</summary>
public sealed class ResettingProfileMigrator(int toVersion) : IProfileMigrator
{
    public int ToVersion { get; } = toVersion;

    public string Migrate(string profile)
    {
        Log.Info($"ProfileMigration: Unsupported previous version of {ToVersion}. Wiping existing profile");
        return Json.Write(new VersionedProfileTemplate { Version = ToVersion });
    }
}
