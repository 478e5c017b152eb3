namespace Vorn.Project;

/// <summary>What the parent has said so far on the way in; never stored.</summary>
public sealed class OnboardingInputData
{
    public string Name = "";
    public string Locale = WordData.kDefaultLocale;
    public DateTime BirthYear;
    public double ReadingAge;
    public string Email = "";
    public bool TermsAccepted;
    public bool UpdatesAccepted;

    /// <summary>Makes the child that was described here, and loads it.</summary>
    public async Task CreateProfileAsync(ProfileController profileController, CancellationToken ct)
    {
        if (string.IsNullOrWhiteSpace(Name))
            Name = "Anonymous";
        await profileController.CreateAndLoadProfileAsync(Name, BirthYear, ReadingAge, Locale, ct);
        ct.ThrowIfCancellationRequested();
    }
}
