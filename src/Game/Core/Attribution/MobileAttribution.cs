namespace Vorn.Core;

/// <summary>
/// Tells the install-attribution service what leads parents here. It runs only while a parent-facing section is open;
/// on this device its calls end in a local file.
/// </summary>
public sealed class MobileAttribution : Component
{
    internal static Reports Service => GameLoop.Current.Get<Receiver>().Reports;

    private bool _debug;

    public void Construct(string devKey, string iosAppId, bool debug)
    {
        _debug = debug;
        KeepAcrossScenes(Entity);
    }

    public void CustomEvent(string name, Dictionary<string, string>? parameters = null)
    {
        if (_debug)
            Log.Info($"Attribution event {name}" + string.Concat((parameters ?? []).Select(parameter => $"\n  {parameter.Key}: {parameter.Value}")));
        Service.Add(name, parameters);
    }

    public void CompleteRegistration() => CustomEvent("af_complete_registration");

    public void SetCustomerUserId(string userId) => Service.Add("customerUserId", userId);

    public static void SetConsent(bool acceptedPrivacyPolicy) =>
        Service.Add("consent", new { isUserSubjectToGdpr = acceptedPrivacyPolicy, dataUsage = false, adsPersonalisation = false });

    private sealed class Receiver
    {
        public Reports Reports { get; } = new("attribution.jsonl");
    }
}

/// <summary>The one switch for tracking in a game for children: on where parents are addressed, off everywhere else.</summary>
public sealed class ParentSection
{
    /// <summary>The cloud platform's own collection, apart from the game's analytics events.</summary>
    internal static Reports Collection => GameLoop.Current.Get<Receiver>().Reports;

    public bool InParentSection { get; private set; }

    public void Enter()
    {
        Collection.Enabled = true;
        MobileAttribution.Service.Enabled = true;
        InParentSection = true;
    }

    public void Exit()
    {
        Collection.Enabled = false;
        MobileAttribution.Service.Enabled = false;
        InParentSection = false;
    }

    private sealed class Receiver
    {
        public Reports Reports { get; } = new("collection.jsonl");
    }
}
