using System.Numerics;

namespace Vorn.Engine;

/// <summary>
/// What developers reach while the game runs: options by category, rows of information, the log, and pins that stay on the
/// screen. F12 or the key beside the 1 opens it, and so do five quick taps into the upper left corner. All of it can be
/// used without the panel.
/// </summary>
public sealed class DeveloperConsole : IDisposable
{
    private const int MostEntries = 500;
    private const float Corner = 90;
    private const int Taps = 5;
    private const double TapSeconds = 2;

    private readonly List<IOptionContainer> _containers = [];
    private readonly List<(object Owner, ConsoleOption Option)> _loose = [];
    private readonly List<ConsoleInfo> _infos = [];
    private readonly LinkedList<ConsoleEntry> _entries = [];
    private readonly HashSet<string> _pins = [];
    private readonly List<double> _taps = [];
    private ConsolePanel? _panel;
    private ConsolePins? _pinStrip;

    public static DeveloperConsole Current => GameLoop.Current.Get<DeveloperConsole>();

    public bool IsInitialised { get; private set; }
    public bool IsOpen => _panel is { IsRunning: true };

    /// <summary>The taps into the corner; the keys always work.</summary>
    public bool GestureEnabled { get; set; } = true;

    public IReadOnlyList<ConsoleInfo> Infos => _infos;

    /// <summary>The log since the start, newest first.</summary>
    public IReadOnlyCollection<ConsoleEntry> Entries => _entries;

    /// <summary>Grows whenever options, rows or pins change.</summary>
    internal int Version { get; private set; }

    /// <summary>Told which option was pinned, or is no longer.</summary>
    public event Action<ConsoleOption, bool>? PinChanged;

    /// <summary>By category, each in its order.</summary>
    public IEnumerable<ConsoleOption> Options =>
        _containers.SelectMany(static container => container.GetOptions()).Concat(_loose.Select(static loose => loose.Option))
            .OrderBy(static option => option.Category, StringComparer.Ordinal).ThenBy(static option => option.Sort);

    /// <summary>What no category shows now; it can be found, pinned and run all the same.</summary>
    public Func<IEnumerable<ConsoleOption>>? OutOfSight { get; set; }

    internal IEnumerable<ConsoleOption> All => Options.Concat(OutOfSight?.Invoke() ?? []).Distinct();

    /// <summary>Options that have every one of the words in their name or their category's.</summary>
    public IEnumerable<ConsoleOption> Search(string words)
    {
        var wanted = words.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return All.Where(option => Array.TrueForAll(wanted, word => $"{option.Category} {option.Name} {option.Title}".Contains(word, StringComparison.OrdinalIgnoreCase)))
            .OrderBy(static option => option.Category, StringComparer.Ordinal).ThenBy(static option => option.Sort);
    }

    public void Initialise()
    {
        if (IsInitialised)
            return;
        IsInitialised = true;
        GameLoop.Current.Add(Phase.Input, ListenForOpening, order: 50);
        Log.Written += Keep;
    }

    public void Dispose() => Log.Written -= Keep;

    public void ShowPanel()
    {
        if (!IsInitialised || IsOpen)
            return;
        if (!Life.Alive(_panel))
            _panel = ConsolePanel.Create(this);
        _panel.Entity.SetActive(true);
    }

    public void HidePanel()
    {
        if (Life.Alive(_panel))
            _panel.Entity.SetActive(false);
    }

    /// <summary>For measurements that it must not disturb; the next showing builds it anew.</summary>
    public void DestroyPanel()
    {
        HidePanel();
        Life.Destroy(_panel?.Entity);
        _panel = null;
    }

    public void AddContainer(IOptionContainer container)
    {
        if (_containers.Contains(container))
            return;
        _containers.Add(container);
        container.Added += NoteChange;
        container.Removed += NoteChange;
        Changed();
    }

    public void RemoveContainer(IOptionContainer container)
    {
        if (!_containers.Remove(container))
            return;
        container.Added -= NoteChange;
        container.Removed -= NoteChange;
        Changed();
    }

    /// <summary>Its public members become options, in the categories that they name themselves.</summary>
    public void AddObject(object target, string category = "General")
    {
        _loose.AddRange(ObjectOptions.Scan(target, category).Select(option => (target, option)));
        Changed();
    }

    public void RemoveObject(object target)
    {
        _loose.RemoveAll(loose => loose.Owner == target);
        Changed();
    }

    /// <summary>Takes the place of an earlier one with the same name and category.</summary>
    public ConsoleOption AddBool(string name, Func<bool> get, Action<bool> set, string category, int sort = 0)
    {
        _loose.RemoveAll(loose => loose.Owner == this && loose.Option.Name == name && loose.Option.Category == category);
        var option = new ConsoleOption { Name = name, Category = category, Sort = sort, Type = typeof(bool), Get = () => get(), Set = value => set((bool)value!) };
        _loose.Add((this, option));
        Changed();
        return option;
    }

    public void Remove(ConsoleOption option)
    {
        _loose.RemoveAll(loose => loose.Option == option);
        Changed();
    }

    public void AddInfo(string section, string title, string value, bool isPrivate = false) => AddInfo(section, title, () => value, isPrivate);

    /// <summary>The value is read whenever it is shown. Takes the place of an earlier row with the same title.</summary>
    public void AddInfo(string section, string title, Func<string> value, bool isPrivate = false)
    {
        _infos.RemoveAll(info => info.Section == section && info.Title == title);
        _infos.Add(new(section, title, value, isPrivate));
        Changed();
    }

    /// <summary>The first option of this name, in any category. Null when there is none.</summary>
    public ConsoleOption? Find(string name, string? category = null) =>
        All.FirstOrDefault(option => option.Name == name && (category == null || option.Category == category));

    /// <summary>Runs an option as its button would.</summary>
    public void Run(string category, string name) =>
        (Find(name, category) is { Run: { } run } ? run : throw new KeyNotFoundException($"The console has nothing to run that is called {category}/{name}.")).Invoke();

    public bool IsPinned(ConsoleOption option) => _pins.Contains(option.Name);

    /// <summary>A name that no option has yet waits for one.</summary>
    public void PinByName(string name) => SetPinned(name, true);

    public void Unpin(string name) => SetPinned(name, false);

    private void SetPinned(string name, bool pinned)
    {
        if (!(pinned ? _pins.Add(name) : _pins.Remove(name)))
            return;
        if (IsInitialised && !Life.Alive(_pinStrip))
            _pinStrip = ConsolePins.Create(this);
        Changed();
        if (Find(name) is { } option)
            PinChanged?.Invoke(option, pinned);
    }

    private void NoteChange(ConsoleOption option) => Changed();

    private void Changed() => Version++;

    private void Keep(LogLine line)
    {
        _entries.AddFirst(new ConsoleEntry(line, DateTime.Now));
        if (_entries.Count > MostEntries)
            _entries.RemoveLast();
    }

    private void ListenForOpening()
    {
        if (!Input.WasPressed(Key.F12) && (Input.KeyboardTaken || !Input.WasPressed(Key.Grave)) && !WasTappedOpen())
            return;
        if (IsOpen)
            HidePanel();
        else
            ShowPanel();
    }

    private bool WasTappedOpen()
    {
        if (!GestureEnabled || !IsTapInCorner())
            return false;
        _taps.RemoveAll(static at => Time.RealNow - at > TapSeconds);
        _taps.Add(Time.RealNow);
        if (_taps.Count < Taps)
            return false;
        _taps.Clear();
        return true;
    }

    private static bool IsTapInCorner()
    {
        if (!Input.CursorLocked && Input.WasPressed(MouseButton.Left) && IsCorner(Input.MousePosition))
            return true;
        foreach (var touch in Input.Touches)
            if (touch.Phase == TouchPhase.Began && IsCorner(touch.Position))
                return true;
        return false;

        static bool IsCorner(Vector2 place) => place.X < Corner * Window.Scale && place.Y > Screen.Size.Y - Corner * Window.Scale;
    }
}
