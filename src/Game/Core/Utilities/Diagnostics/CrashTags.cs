namespace Vorn.Core;

/// <summary>What a crash report says beside the error: the account, the area, the device.</summary>
public static class CrashTags
{
    private static readonly Dictionary<string, string> Values = [];

    public static IReadOnlyDictionary<string, string> All => Values;

    public static void Set(string key, string value) => Values[key] = value;
    public static void Remove(string key) => Values.Remove(key);
}
