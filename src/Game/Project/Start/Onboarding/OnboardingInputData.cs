namespace Vorn.Project;

/// <summary>What the parent has said so far on the way in; never stored.</summary>
public sealed class OnboardingInputData
{
    public string Name = "";
    public string Locale = WordData.kDefaultLocale;
    public DateTime BirthYear;
    public double ReadingAge;

    /// <summary>Without the blanks that copied text brings along: nobody sees them in the field.</summary>
    public string Email { get; set => field = value.Trim(); } = "";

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
