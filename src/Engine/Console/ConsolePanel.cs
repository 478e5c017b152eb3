/*
 * Shows the console's options, information and log in one window that is rebuilt rather than
 * patched. Create makes it inactive, and switching its entity on or off opens or closes it. Fill
 * destroys the old body, builds the current page and collects delegates in _readings; Read runs
 * these to refresh the values in place. OnFrame decides between the two: a changed Version or a
 * new log line leads to Fill, otherwise Read follows at intervals. The chosen page, category and
 * search text outlive a rebuild, since they are held outside the body.
 */
namespace Vorn.Engine;

/// <summary>The console's window: options, information and log beside the running game.</summary>
internal sealed class ConsolePanel : Component
{
    private const int Order = 30_000;
    private const float Width = 800, Margin = 16, Categories = 236;
    private const double SecondsBetweenReadings = 0.25;
    /// <summary>
    /// The console itself keeps up to 500 entries; the page builds labels for the newest 100 only.
    /// </summary>
    private const int MostEntries = 100;
    private const int MostFound = 60;

    private static readonly string[] Pages = ["Options", "Information", "Log"];

    /// <summary>
    /// In the order of Pages, since Fill paints them by the same index.
    /// </summary>
    private readonly List<Button> _tabs = [];
    /// <summary>
    /// These hold on to controls of the present body, so they are cleared whenever it is replaced.
    /// </summary>
    private readonly List<Action> _readings = [];
    private DeveloperConsole _console = null!;
    private Transform _board = null!;
    private TextField _search = null!;
    private Entity? _body;
    private string _page = Pages[0];
    /// <summary>
    /// Null until a category is clicked. It may name one that has gone since; FillOptions then
    /// falls back to the first.
    /// </summary>
    private string? _category;
    /// <summary>
    /// What the last Fill showed; only if this is unchanged does the scroll position carry over.
    /// </summary>
    private (string Page, string? Category, string Search) _shown;
    private int _version;
    /// <summary>
    /// Held as an object so that it is compared by reference: two log entries with equal contents
    /// still count as different.
    /// </summary>
    private object? _newest;
    private double _read;

    public static ConsolePanel Create(DeveloperConsole console)
    {
        var canvas = Canvas.Create("Developer console", Order).Entity;
        // Must come before the component is added: OnEnabled calls Fill, which needs _console and
        // the parts made by Build.
        canvas.SetActive(false);
        Life.KeepAcrossScenes(canvas);
        var panel = canvas.Add<ConsolePanel>();
        panel._console = console;
        panel.Build();
        return panel;
    }

    protected internal override void OnEnabled()
    {
        Input.Devices.IsMouseLent = true;
        // The game's camera stays as it is while the mouse is at work here.
        GameLoop.Current.Add(Phase.Pointer, Input.Devices.DropMouseMovement, order: 10);
        // OnFrame does not keep the page up to date while the panel is closed, so it is built
        // afresh on each opening.
        Fill();
    }

    /// <summary>
    /// Undoes what OnEnabled did; the phase and the method have to match for the removal to find
    /// its entry.
    /// </summary>
    protected internal override void OnDisabled()
    {
        Input.Devices.IsMouseLent = false;
        GameLoop.Current.Remove(Phase.Pointer, Input.Devices.DropMouseMovement);
    }

    protected internal override void OnFrame()
    {
        if (Input.WasPressed(Key.F) && (Input.IsHeld(Key.LeftControl) || Input.IsHeld(Key.RightControl)))
            _search.TakeFocus();
        // A changed Version rebuilds any page. A new log line does so only on the log page and
        // only while the list stands at its top, so that someone reading further down is not
        // disturbed.
        if (_version != _console.Version || _page == "Log" && _newest != Newest && MainList!.VerticalPosition < 0.01f)
            Fill();
        else if (Time.RealNow - _read > SecondsBetweenReadings)
            Read();
    }

    /// <summary>
    /// On the options page the categories are the first list and the options the second, so the
    /// last one is the long one on each page. Null before the first Fill.
    /// </summary>
    private ScrollView? MainList => _body?.GetAllInChildren<ScrollView>().LastOrDefault();

    private object? Newest => _console.Entries.FirstOrDefault();

    private void Build()
    {
        _board = ConsoleParts.Add<Surface>(Transform, "stretch left", new(Margin, 0), new(Width, -2 * Margin)).Transform;
        var x = 24f;
        foreach (var page in Pages)
        {
            var tab = ConsoleParts.Add<Button>(_board, "top left", new(x, -18), new(150, 60));
            tab.Clicked.Add(() => Open(page));
            ConsoleParts.Word(tab, page, "small", Font.Bold);
            _tabs.Add(tab);
            x += 158;
        }
        // After three tabs x is 24 + 3 * 158 = 498, so the field is 800 - 498 - 94 = 208 wide and
        // ends at 706, 12 short of the close button.
        _search = ConsoleParts.Add<TextField>(_board, "top left", new(x, -18), new(Width - x - 94, 60));
        (_search.Icon, _search.Placeholder) = ("search", "Find");
        // Typing leads to the options from whichever page is open, and each change of the text
        // fills the list again.
        _search.Changed.Add(_ => Open(Pages[0]));
        var close = ConsoleParts.Add<Button>(_board, "top right", new(-22, -18), new(60));
        close.Clicked.Add(_console.HidePanel);
        ConsoleParts.Icon(close, "close", 40);
    }

    private void Open(string page)
    {
        _page = page;
        Fill();
    }

    private void Fill()
    {
        // The last list is the long one; it stays where it was when only its contents changed.
        var scrolled = _shown == (_page, _category, _search.Text) ? MainList?.VerticalPosition ?? 0 : 0;
        _shown = (_page, _category, _search.Text);
        (_version, _newest) = (_console.Version, Newest);
        _readings.Clear();
        if (_body != null)
        {
            // Switched off first, so that the old body is out of the picture before the new one is
            // built.
            _body.SetActive(false);
            Life.Destroy(_body);
        }
        for (var i = 0; i < Pages.Length; i++)
            _tabs[i].Paint = Pages[i] == _page ? "sun" : "plain";
        // Leaves 20 at the sides and the bottom and 100 at the top, where the tabs reach down to
        // 78.
        var body = ConsoleParts.Add<UiRect>(_board, "stretch", new(0, -40), new(-40, -120));
        _body = body.Entity;
        switch (_page)
        {
            case "Options": FillOptions(_body.Transform); break;
            case "Information": FillInformation(ConsoleParts.List(_body.Transform, 0, 0)); break;
            default: FillLog(ConsoleParts.List(_body.Transform, 0, 0)); break;
        }
        // The new content needs its height before a scroll position can be applied to it.
        Layout.Rebuild(body);
        MainList!.VerticalPosition = scrolled;
        // Value labels are built empty; reading now fills them without waiting for the next
        // interval.
        Read();
    }

    private void Read()
    {
        _read = Time.RealNow;
        foreach (var reading in _readings)
            Guard.Call(reading);
    }

    private void FillOptions(Transform body)
    {
        var categories = _console.Options.GroupBy(static option => option.Category).ToList();
        var isSearching = _search.Text.Trim() != "";
        // Stays null during a search, so no category is marked and the loop at the end adds no
        // rows.
        var chosen = isSearching ? null : categories.Find(category => category.Key == _category) ?? categories.FirstOrDefault();
        var names = ConsoleParts.List(body, 0, Categories);
        foreach (var category in categories)
        {
            var row = ConsoleParts.Add<ListRow>(names, "top left", default, new(0, 42));
            row.IsChosen = category == chosen;
            row.Clicked.Add(() => OpenCategory(category.Key));
            ConsoleParts.Word(row, category.Key, "small", row.IsChosen ? Font.Bold : Font.Medium, 16, "left");
        }
        var options = ConsoleParts.List(body, Categories + 16, 0);
        if (isSearching)
            FillFound(options);
        else if (chosen == null)
            ConsoleParts.Text(options, "There are no options yet.", "small", Palette.Soft);
        foreach (var option in chosen ?? Enumerable.Empty<ConsoleOption>())
            ConsoleOptionRow.Add(options, option, _console, _readings);
    }

    private void FillFound(Transform list)
    {
        // Search also covers options that no category shows. The limit bounds how many rows one
        // keystroke can build.
        var found = _console.Search(_search.Text).Take(MostFound).ToList();
        foreach (var category in found.GroupBy(static option => option.Category))
        {
            ConsoleParts.Text(list, category.Key, "small", Palette.Soft, Font.Bold);
            foreach (var option in category)
                ConsoleOptionRow.Add(list, option, _console, _readings);
        }
        if (found.Count is 0 or MostFound)
            ConsoleParts.Text(list, found.Count == 0 ? "Nothing is called that." : "There are more; another word narrows them down.", "small", Palette.Soft);
    }

    private void OpenCategory(string category)
    {
        _category = category;
        // Set silently because a change would call Open and fill once more. The text has to go, as
        // FillOptions ignores the category while there is any.
        _search.SetSilently("");
        Fill();
    }

    private void FillInformation(Transform list)
    {
        foreach (var section in _console.Infos.GroupBy(static info => info.Section))
        {
            ConsoleParts.Text(list, section.Key, "body", Palette.Ink, Font.Bold);
            foreach (var info in section)
            {
                var row = ConsoleParts.Add<UiRect>(list, "top left", default, new(0, 40)).Transform;
                ConsoleParts.Word(row, info.Title, "small", Font.Medium, 8, "left", Palette.Soft);
                var value = ConsoleParts.Word(row, "", "small", Font.Bold, 16, "right");
                _readings.Add(() => value.Text = info.Value());
            }
        }
    }

    private void FillLog(Transform list)
    {
        foreach (var entry in _console.Entries.Take(MostEntries))
        {
            // Kinds other than Info and Warning are shown as errors.
            var (mark, color) = entry.Line.Kind switch
            {
                LogKind.Info => ("", Palette.Ink),
                LogKind.Warning => ("Warning: ", Color.Parse("#8a5200")),
                _ => ("Error: ", Palette.Wrong),
            };
            var text = ConsoleParts.Text(list, $"{entry.Time:HH:mm:ss}  {mark}{entry.Preview}", "tiny", color);
            text.CatchesPointer = true;
            // Starts with the same time and mark as the short text, so unfolding seems to extend
            // the line. Trim removes the line break left over when there is no stack.
            text.Entity.Add<ConsoleUnfolder>().Whole = $"{entry.Time:HH:mm:ss}  {mark}{entry.Line.Message}\n{entry.Line.Stack}".Trim();
        }
    }
}

/// <summary>Pressed, a shortened line shows all that it has to say.</summary>
internal sealed class ConsoleUnfolder : Component, IPointerClick
{
    public string Whole = "";

    public void OnPointerClick(PointerEvent pointer)
    {
        // Swapping keeps the text that is not shown in Whole, so a second press folds the line
        // again. It needs a Label on the same entity.
        var label = Get<Label>()!;
        (label.Text, Whole) = (Whole, label.Text);
    }
}
