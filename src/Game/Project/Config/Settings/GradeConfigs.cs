/*
 * Turns school grades into ages, birth dates and button labels. DifficultyConfigs picks the
 * DifficultyConfig for a locale, and that one converts grades by adding or subtracting AgeMapping.
 * Only the label is limited to the range from FirstGrade to LastGrade; the conversions take any
 * number.
 */
namespace Vorn.Project;

/// <summary>School grades for each language.</summary>
public sealed class DifficultyConfigs : Asset
{
    [Authored] public List<LocalizedDifficultyConfig> LocalizedSelectGradeViewConfigs = [];

    /// <summary>Keys stand in capitals. The first entry serves for a language that has none.</summary>
    public DifficultyConfig GetLocalizedDifficultyConfig(string locale)
    {
        // The invariant form keeps the key independent of the device's language; Turkish casing,
        // for one, would give "i" a dotted capital.
        var key = locale.ToUpperInvariant();
        if (LocalizedSelectGradeViewConfigs.Find(localized => localized.LocaleData.Key == key) is { } found)
            return found.DifficultyConfig;
        Log.Error($"Unable to find SelectGradeViewConfig for locale: {key}. Returning first entry as a fallback.");
        // Relies on at least one authored entry.
        return LocalizedSelectGradeViewConfigs[0].DifficultyConfig;
    }

    [AuthoredRecord]
    public sealed class LocalizedDifficultyConfig
    {
        public LocaleData LocaleData;
        public DifficultyConfig DifficultyConfig = new();
    }

    [AuthoredRecord]
    public struct LocaleData
    {
        public string PrettyLocale;
        public string Key;
    }
}

public sealed class DifficultyConfig : Asset
{
    [Authored] public string HeaderText = "Select your child's grade";
    [Authored] public string DropDownHeaderText = "Child's grade";
    [Authored] public int FirstGrade = 1;
    [Authored] public int LastGrade = 6;

    /// <summary>A child of grade 0 is so old.</summary>
    [Authored] public int AgeMapping = 7;
    [Authored] public string FirstGradeButtonLabelPostFix = "";
    [Authored] public string LastGradeButtonLabelPostFix = "+";
    [Authored] public string ButtonLabelFormat = "{0} {1}{2}";

    public double GetReadingAgeForGrade(int grade) => grade + AgeMapping;
    /// <summary>
    /// Goes back whole years from now and keeps today's month, day and time: grade 3 with
    /// AgeMapping 7 gives this day ten years ago.
    /// </summary>
    public DateTime GetBirthYearForGrade(int grade) => WallClock.Instance.Now.AddYears(-(grade + AgeMapping));
    /// <summary>
    /// Months are dropped before subtracting: 9.8 with AgeMapping 7 gives grade 2, and 6.5 gives
    /// -1.
    /// </summary>
    public int GetGradeFromReadingAge(float readingAge) => (int)MathF.Floor(readingAge) - AgeMapping;

    public static string GetLocalizedDifficultyTerm(string locale) => locale == "us" ? "School grade" : "School year";

    public string GetLabelForGrade(int grade, string locale)
    {
        var shown = Math.Clamp(grade, FirstGrade, LastGrade);
        // With the default range and postfixes, grade 3 gets none, while 6 and 9 both show "6+".
        // If first and last grade are the same, the first grade's postfix wins.
        var postFix = shown == FirstGrade ? FirstGradeButtonLabelPostFix : grade < LastGrade ? "" : LastGradeButtonLabelPostFix;
        return string.Format(ButtonLabelFormat, GetLocalizedDifficultyTerm(locale), shown, postFix);
    }
}
