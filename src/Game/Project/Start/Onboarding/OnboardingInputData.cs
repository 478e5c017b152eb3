namespace Vorn.Project;

/// <summary>What the parent has said about the child so far; never stored.</summary>
public sealed class OnboardingInputData
{
    public string Name = "";
    public string Locale = WordData.kDefaultLocale;
    public DateTime BirthYear;
    public double ReadingAge;
}
