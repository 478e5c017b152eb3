/*
 * Turns announcement events into banners. While the view is active, OnShow hands an event to Show,
 * which restarts the latest text banner, makes a custom one or makes a new text banner. While it
 * is inactive, events wait in a queue that Replay works off once the view is enabled. OnLateFrame
 * destroys text banners that have gone to sleep and rebuilds the layout if the stack has changed,
 * and OnDisabled destroys what is showing and empties the queue.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>
/// Stacks the banners that are raised. One that is raised again while it shows starts anew; what comes while the HUD is away
/// is shown when it returns, one after the other.
/// </summary>
public sealed class AnnouncementHudView : Component
{
    private const float ReplayInterval = 0.5f;

    [Authored] private AnnouncementHudTextDisplay? _defaultDisplayTemplate;
    [Authored] private Transform? _displayRoot;
    [Authored] private Image? _messagesBackground;
    [Authored] private List<CustomAnnouncementDisplay> _customAnnouncementDisplayTemplates = [];
    [Authored] private Transform? _customAnnouncementDisplayParent;

    private readonly Listening _listening = new();
    private readonly List<ShowHudAnnouncementEvent> _queuedEvents = [];
    private readonly List<AnnouncementHudDisplay> _activeDisplays = [];
    private readonly List<CustomAnnouncementDisplay> _activeCustomDisplays = [];
    /// <summary>
    /// Belongs together with _lastDisplay: the latest text banner that came from an event.
    /// ShowMessage and custom banners leave both untouched, so a text banner can still be restarted
    /// after one of those has appeared.
    /// </summary>
    private ShowHudAnnouncementEvent? _lastEvent;
    private AnnouncementHudTextDisplay? _lastDisplay;
    private bool _layoutDirty;

    /// <summary>A plain line in the banner's own colours.</summary>
    public void ShowMessage(string text) => CreateTextDisplay().Show(text);

    /// <summary>New banners stand on top.</summary>
    public AnnouncementHudDisplay CreateAnnouncementDisplay(AnnouncementHudDisplay template)
    {
        // The caller has to show the banner before the next late frame, because OnLateFrame
        // destroys any display in the list whose entity is not active.
        var display = Instantiate(template, _displayRoot);
        display.Transform.SiblingIndex = 0;
        _activeDisplays.Add(display);
        _layoutDirty = true;
        return display;
    }

    protected override void OnCreated()
    {
        // Subscribed on creation and not on enabling, so that events still arrive, and are queued,
        // while the view is disabled.
        _listening.To<ShowHudAnnouncementEvent>(OnShow);
        // What waits was meant for somebody else.
        _listening.To<StartNewSessionEvent>(_ => _queuedEvents.Clear());
    }

    protected override void OnRemoved() => _listening.Dispose();

    protected override void OnEnabled() => Start(Replay());

    protected override void OnDisabled()
    {
        foreach (var display in _activeDisplays)
            Destroy(display.Entity);
        foreach (var display in _activeCustomDisplays)
            if (Alive(display))
                Destroy(display.Entity);
        _activeDisplays.Clear();
        _activeCustomDisplays.Clear();
        _queuedEvents.Clear();
        (_lastEvent, _lastDisplay) = (null, null);
    }

    protected override void OnLateFrame()
    {
        // Runs backwards, so that removing an entry does not shift those still to be checked.
        for (var i = _activeDisplays.Count - 1; i >= 0; i--)
            if (!_activeDisplays[i].IsShowing)
            {
                Destroy(_activeDisplays[i].Entity);
                _activeDisplays.RemoveAt(i);
                _layoutDirty = true;
            }
        // Custom banners destroy themselves when their time is over; here the list just lets go of
        // the dead ones.
        _activeCustomDisplays.RemoveAll(static display => !Alive(display));
        if (!Alive(_lastDisplay))
            _lastEvent = null;
        if (_messagesBackground != null)
            _messagesBackground.Enabled = _activeDisplays.Count > 0;
        // Several banners that come or go in one frame cost a single rebuild.
        if (!_layoutDirty)
            return;
        _layoutDirty = false;
        ObjectUtilities.RebuildUiLayout(_displayRoot!.Entity);
    }

    private void OnShow(ShowHudAnnouncementEvent announcement)
    {
        // An event that arrives while Replay is still at work is shown at once, ahead of those
        // that wait.
        if (Entity.ActiveInScene)
            Show(announcement);
        else
            _queuedEvents.Add(announcement);
    }

    private IEnumerator Replay()
    {
        while (_queuedEvents.Count > 0)
        {
            // The wait comes before each banner, so three queued events show after about 0.5, 1
            // and 1.5 seconds.
            yield return Wait.Seconds(ReplayInterval);
            // A new session may have emptied the queue during the wait, and reading its first
            // entry would then throw.
            if (_queuedEvents.Count == 0)
                yield break;
            var next = _queuedEvents[0];
            _queuedEvents.RemoveAt(0);
            Show(next);
        }
    }

    private void Show(ShowHudAnnouncementEvent announcement)
    {
        var (config, message) = announcement;
        // The same configuration as the text banner that still shows: that banner starts over and
        // no second one is stacked. This returns before the audio is played, so a restart is
        // silent.
        if (_lastEvent?.Config == config && Alive(_lastDisplay) && _lastDisplay.Display.IsShowing)
        {
            if (message == "")
                _lastDisplay.Display.Show();
            else
                _lastDisplay.Show(message);
            return;
        }
        config.Audio?.PlayOneShot();
        if (config.TemplateOverrideName != "")
        {
            ShowCustom(config, message);
            return;
        }
        _lastDisplay = CreateTextDisplay();
        _lastDisplay.Show(message == "" ? config.Message : message, config.FontColor, config.BackgroundColor);
        _lastEvent = announcement;
    }

    private void ShowCustom(AnnouncementConfig config, string message)
    {
        // Templates are matched by name, exactly. Without a match an error is logged and no banner
        // appears.
        if (_customAnnouncementDisplayTemplates.Find(template => template.Name == config.TemplateOverrideName) is not { } template)
        {
            Log.Error($"There is no announcement template {config.TemplateOverrideName}; add it to the announcement view.", this);
            return;
        }
        var display = Instantiate(template, _customAnnouncementDisplayParent);
        display.Show(config, message);
        _activeCustomDisplays.Add(display);
    }

    /// <summary>
    /// The copy is made through the display component and the text component is then fetched from
    /// it, so the template needs both on the same entity.
    /// </summary>
    private AnnouncementHudTextDisplay CreateTextDisplay() =>
        CreateAnnouncementDisplay(_defaultDisplayTemplate!.Display).Get<AnnouncementHudTextDisplay>()!;
}
