/*
 * Holds a progress document in memory with the currency, food and item controllers built over it.
 * They share one Config and one Storage, so what one of them changes shows in Document and in the
 * others. Saving writes nothing; it is only counted and announced.
 */
using Vorn.Core.Tests;
using Vorn.Project.Storage;

namespace Vorn.Project.Tests;

/// <summary>Base of tests that work on a progress document alone, with a device clock in their hand.</summary>
public abstract class ProgressTest : GameTest
{
    protected ProgressTest()
    {
        Loop.Clock = Device;
        Analytics.StartTracking(null);
        Currency = new(Config, Storage);
        Food = new(Config, Storage);
        // Comes last because it takes the currency and food controllers made just before.
        Items = new(Config, Storage, Currency, Food);
    }

    protected DeviceClock Device { get; } = new();
    protected WallClock Clock => WallClock.Instance;
    protected MemoryStorage Storage { get; } = new();
    protected ProfileStateDocument Document => Storage.Value;
    protected GameConfigService Config { get; } = new(new GameConfig { Name = "GameConfig" });
    protected ProjectAnalytics Analytics { get; } = new(null, usesDevEnvironment: false);
    protected CurrencyProfileController Currency { get; }
    protected FoodProfileController Food { get; }
    protected ItemProfileHelper Items { get; }

    protected static HatConfig Hat(string name) => new() { Name = name };

    protected static ItemConfigValue Some(ItemConfigBase item, int amount = 1) => new() { Item = item, Amount = amount };

    protected sealed class MemoryStorage : IProfileStorage<ProfileStateDocument>
    {
        public event Action? OnStorageSaved;

        public ProfileStateDocument Value { get; set; } = new();
        public int Saves { get; private set; }

        public void Save() => SaveInBackground();

        /// <summary>
        /// Save ends here too, so Saves counts both ways. The count rises before the event, so a
        /// listener already sees the new number.
        /// </summary>
        public void SaveInBackground()
        {
            Saves++;
            OnStorageSaved?.Invoke();
        }
    }
}
