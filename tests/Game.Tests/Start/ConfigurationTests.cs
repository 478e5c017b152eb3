/*
 * Checks what the configuration classes answer when a look-up hits and, above all, when it misses.
 * The objects are built in memory and asked directly, with the flags also passing through the
 * static FeatureFlagSystem and its log lines. A miss is handled differently from method to method:
 * null, an exception, a default entry or the key itself, and callers depend on which.
 */
using Vorn.Core.Tests;

namespace Vorn.Project.Tests;

public sealed class ConfigurationTests : GameTest
{
    [Fact]
    public void FlagsAreWhatTheEnvironmentSays()
    {
        var (live, other) = (new EnvironmentConfig { Name = "live" }, new EnvironmentConfig { Name = "other" });
        var config = new FeatureFlagSystemConfig
        {
            LiveEnvironmentId = live,
            EnvironmentSpecificPlatformFeatureFlagSettings = [new() { EnvironmentId = live, FeatureFlags = [FeatureFlag.SeasonsEnabled, FeatureFlag.SeasonsEnabled] }],
        };
        FeatureFlagSystem.Load(config.GetFeatureFlagsForEnvironmentId("live")!);
        // The flag is listed twice in the settings: loading reports the duplicate and carries on,
        // and the flag still ends up on.
        Assert.Equal("Duplicate entry detected! SeasonsEnabled", Lines[^1].Message);
        Assert.Equal([(1, false), (4, false), (5, false), (8, true)], FeatureFlagSystem.AllFlagValues.Select(pair => ((int)pair.Flag, pair.IsOn)));
        FeatureFlagSystem.SetFlagState(FeatureFlag.SeasonsEnabled, false);
        Assert.False(FeatureFlagSystem.IsEnabled(FeatureFlag.SeasonsEnabled));
        Assert.Null(config.GetFeatureFlagsForEnvironmentId("other"));
        config.LiveEnvironmentId = other;
        // An environment without settings gives null when asked by id, but asking for the live
        // flags then throws.
        Assert.Throws<NullReferenceException>(config.GetLiveFlags);
    }

    /// <summary>
    /// Grades are clamped to 1 to 6, so 0 reads as 1 and 9 as "6+"; the locale chooses between
    /// "grade" and "year".
    /// </summary>
    [Theory]
    [InlineData(0, "us", "School grade 1")]
    [InlineData(3, "us", "School grade 3")]
    [InlineData(6, "us", "School grade 6+")]
    [InlineData(9, "uk", "School year 6+")]
    public void GradesAreNamedAsSchoolsDo(int grade, string locale, string label) => Assert.Equal(label, new DifficultyConfig().GetLabelForGrade(grade, locale));

    [Fact]
    public void LookUpsFallBackToSomethingUseful()
    {
        var (us, uk) = (new DifficultyConfig(), new DifficultyConfig());
        var grades = new DifficultyConfigs
        {
            LocalizedSelectGradeViewConfigs = [new() { LocaleData = new() { Key = "US" }, DifficultyConfig = us }, new() { LocaleData = new() { Key = "UK" }, DifficultyConfig = uk }],
        };
        // Locale keys match whatever their case; an unknown one such as "dk" gets the US entry.
        Assert.Same(uk, grades.GetLocalizedDifficultyConfig("uk"));
        Assert.Same(us, grades.GetLocalizedDifficultyConfig("dk"));
        Assert.Equal(2, us.GetGradeFromReadingAge(9.9f));

        var streak = new WordStreakConfig
        {
            FallbackReward = new() { Amount = 1 },
            StreakRewardTiers = [new() { StreakRequirement = 7, Reward = new() { Amount = 7 } }, new() { StreakRequirement = 3, Reward = new() { Amount = 3 } }],
        };
        // The tiers stand in descending order. Two days reach no tier and get the fallback, 5 days
        // the tier of 3, and 8 days the tier of 7.
        Assert.Equal([1, 3, 7], new[] { 2, 5, 8 }.Select(days => streak.RewardForStreak(days).Amount));

        var pauses = new TimeSpanList { Values = [UTimeSpan.Parse("00:30:00", null), UTimeSpan.Parse("1.12:00:00", null)] };
        // The argument is an index clamped to the list: -4 becomes 0 and 9 becomes 1. An empty
        // list has no end to clamp to and throws.
        Assert.Equal([0.5, 0.5, 36, 36], new[] { -4, 0, 1, 9 }.Select(time => pauses.GetClampedValue(time).AsTimeSpan.TotalHours));
        Assert.Throws<ArgumentException>(() => new TimeSpanList().GetClampedValue(0));

        var config = new GameConfig
        {
            Areas = [new AreaConfig { Name = "Quay", PrettyName = "The quay" }],
            Currencies = [new CurrencyConfig { Name = "Coins" }, new CurrencyConfig { Name = "Gems" }],
        };
        // These look-ups respect case: "quay" misses and comes back unchanged, "gems" misses and
        // yields the first currency.
        Assert.Equal(("The quay", "quay"), (config.GetAreaPrettyName("Quay"), config.GetAreaPrettyName("quay")));
        Assert.Equal(("Gems", "Coins"), (config.GetCurrencyConfigOrDefault("Gems").ItemId, config.GetCurrencyConfigOrDefault("gems").ItemId));
        config.UseTestLabPlayTestConfig();
        Assert.False(config.PlayTestConfig.Enabled);
    }
}
