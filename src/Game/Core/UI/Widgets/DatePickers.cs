/*
 * Fills dropdowns with years, months and days and turns the choice into a checked date. The lists
 * begin with a placeholder at index 0, so the numbers start at index 1. On a change a picker reads
 * its dropdowns afresh through Read, and Date answers with a real date or null, which decides
 * between the valid and the invalid event. Where a picker has no list for the month or the day, 1
 * stands in.
 */
using System.Globalization;

namespace Vorn.Core;

/// <summary>Lists of numbers below a placeholder, and the date that a player picks from them.</summary>
internal static class DateOptions
{
    /// <summary>Counts down when the first year is the later one.</summary>
    public static IEnumerable<string> Years(string placeholder, int from, int to) =>
        Numbers(placeholder, Enumerable.Range(0, Math.Abs(to - from) + 1).Select(step => from + step * Math.Sign(to - from)));

    /// <summary>
    /// Culture-independent digits matter here: Read parses the same text back, and SetMonthYear
    /// looks a year up by it.
    /// </summary>
    public static IEnumerable<string> Numbers(string placeholder, IEnumerable<int> numbers) =>
        numbers.Select(number => number.ToString(CultureInfo.InvariantCulture)).Prepend(placeholder);

    /// <summary>The number chosen; none for the placeholder and for no choice.</summary>
    public static int? Read(Dropdown? dropdown) =>
        dropdown is { Value: > 0 } && int.TryParse(dropdown.Text, CultureInfo.InvariantCulture, out var number) ? number : null;

    /// <summary>
    /// Null parts fail the comparisons and give null, as do impossible days: 30 with month 2
    /// exceeds DaysInMonth. Year and month are tested first because DaysInMonth throws when they
    /// are out of range.
    /// </summary>
    public static DateTime? Date(int? year, int? month, int? day) =>
        year is >= 1 and <= 9999 && month is >= 1 and <= 12 && day >= 1 && day <= DateTime.DaysInMonth(year.Value, month.Value)
            ? new DateTime(year.Value, month.Value, day.Value) : null;
}

/// <summary>A picker that reports a date.</summary>
public abstract class AgePickerWidgetBase : Component
{
    public abstract event Action<DateTime>? OnDateSelected;
    public abstract Hook OnInvalidDateSelected { get; }
    public abstract Hook OnValidDateSelected { get; }
    public abstract void Initialize();
}

public sealed class YearPickerWidget : AgePickerWidgetBase
{
    [Authored] private Dropdown? _yearDropdown;
    /// <summary>
    /// Both ends are ages in years, counted back from the current year. With 4 and 150 in the year
    /// 2000 the list runs from 1996 down to 1850, 147 years below the placeholder.
    /// </summary>
    [Authored] private int _yearRangeMin = 4;
    [Authored] private int _yearRangeMax = 150;
    [Authored] private string _yearPlaceholder = "-";
    [Authored] private Hook _onInvalidDateSelected = new();
    [Authored] private Hook _onValidDateSelected = new();

    public override event Action<DateTime>? OnDateSelected;
    public override Hook OnInvalidDateSelected => _onInvalidDateSelected;
    public override Hook OnValidDateSelected => _onValidDateSelected;

    /// <summary>
    /// The owner has to call this: until then the list is not filled here and no change is
    /// reported.
    /// </summary>
    public override void Initialize()
    {
        var thisYear = WallClock.Instance.Now.Year;
        _yearDropdown!.SetOptions(DateOptions.Years(_yearPlaceholder, thisYear - _yearRangeMin, thisYear - _yearRangeMax));
        _yearDropdown.Changed.Add(OnChanged);
    }

    /// <summary>
    /// -1 is no choice at all, which Read treats like the placeholder.
    /// </summary>
    public void ResetPicker() => _yearDropdown!.SetSilently(-1);

    private void OnChanged(int choice)
    {
        // The argument is an index, not a year, so the year is read from the dropdown's text. It
        // is reported as 1 January.
        if (DateOptions.Date(DateOptions.Read(_yearDropdown), 1, 1) is not { } date)
        {
            OnInvalidDateSelected.Raise();
            return;
        }
        OnDateSelected?.Invoke(date);
        OnValidDateSelected.Raise();
    }
}

public sealed class MonthYearPickerWidget : Component
{
    [Authored] private Dropdown? _yearDropdown;
    [Authored] private Dropdown? _monthDropdown;
    [Authored] private string _yearPlaceholder = "-";
    [Authored] private string _monthPlaceholder = "-";
    [Authored] private int _yearRange = 150;
    /// <summary>
    /// Sets the latest year offered; _yearRange counts back from there, both ends included, so 150
    /// gives 151 years.
    /// </summary>
    [Authored] private int _minimumSupportedAge = 1;

    public event Action<DateTime>? OnDateSelected;
    public event Action? OnInvalidDateSelected;

    protected override void OnCreated()
    {
        var last = WallClock.Instance.Now.Year - _minimumSupportedAge;
        _yearDropdown!.SetOptions(DateOptions.Years(_yearPlaceholder, last, last - _yearRange));
        _monthDropdown!.SetOptions(DateOptions.Numbers(_monthPlaceholder, Enumerable.Range(1, 12)));
        _yearDropdown.Changed.Add(OnChanged);
        _monthDropdown.Changed.Add(OnChanged);
    }

    public void SetMonthYear(int month, int year)
    {
        // A month's number is also its index, since the placeholder takes 0: month 3 lies at 3.
        _monthDropdown!.Value = month;
        // Years run downwards, so the index is searched by text. A year outside the list yields
        // -1, no choice.
        _yearDropdown!.Value = _yearDropdown.Options.IndexOf(year.ToString(CultureInfo.InvariantCulture));
    }

    public void ResetMonthYear()
    {
        _monthDropdown!.SetSilently(-1);
        _yearDropdown!.SetSilently(-1);
    }

    private void OnChanged(int choice)
    {
        // Both parts are needed: after the year alone is picked, the month is still null and the
        // invalid event is raised.
        if (DateOptions.Date(DateOptions.Read(_yearDropdown), DateOptions.Read(_monthDropdown), 1) is { } date)
            OnDateSelected?.Invoke(date);
        else
            OnInvalidDateSelected?.Invoke();
    }
}

public sealed class DatePickerView : Component
{
    [Authored] private Dropdown? _yearDropdown;
    [Authored] private Dropdown? _monthDropdown;
    [Authored] private Dropdown? _dayDropdown;
    [Authored] private int _yearRange = 150;

    public event Action<DateTime>? OnDateSelected;
    public event Action? OnInvalidDateSelected;

    protected override void OnStarted()
    {
        var thisYear = WallClock.Instance.Now.Year;
        _yearDropdown!.SetOptions(DateOptions.Years("-", thisYear, thisYear - _yearRange));
        _monthDropdown!.SetOptions(DateOptions.Numbers("-", Enumerable.Range(1, 12)));
        // The days stay 1 to 31 whatever the month; Date turns down a pair such as 31 and month 4
        // when a choice is made.
        _dayDropdown!.SetOptions(DateOptions.Numbers("-", Enumerable.Range(1, 31)));
        foreach (var dropdown in (Dropdown[])[_dayDropdown, _monthDropdown, _yearDropdown])
            dropdown.Changed.Add(OnChanged);
    }

    private void OnChanged(int choice)
    {
        if (DateOptions.Date(DateOptions.Read(_yearDropdown), DateOptions.Read(_monthDropdown), DateOptions.Read(_dayDropdown)) is { } date)
            OnDateSelected?.Invoke(date);
        else
            OnInvalidDateSelected?.Invoke();
    }
}
