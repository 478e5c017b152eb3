/*
 * Shows the two sorts of banner. AnnouncementHudTextDisplay sets text and colours and then starts
 * its AnnouncementHudDisplay, which plays the curves by a timer and puts its entity to sleep at
 * the end without destroying it, so whoever made the banner watches IsShowing and cleans up.
 * CustomAnnouncementDisplay fills the labels it has and destroys its own entity once its duration
 * has passed.
 */
namespace Vorn.Project;

/// <summary>Lets a banner grow and fade along its curves; it sleeps when its time is over.</summary>
[Needs(typeof(CanvasGroup))]
public sealed class AnnouncementHudDisplay : Component
{
    [Authored] private CanvasGroup? _canvasGroup;
    [Authored] private float _duration = 1.5f;
    [Authored] private Curve _fadeCurve = Curve.Linear((0, 0), (0.1f, 1), (0.85f, 1), (1, 0));
    [Authored] private Curve _scaleCurve = Curve.Smooth((0, 0.6f), (0.12f, 1.08f), (0.2f, 1), (1, 1));

    private float _timer;

    public bool IsShowing => Entity.Active;

    public void Show()
    {
        _timer = 0;
        Entity.SetActive(true);
        // Applied at once, so a banner that starts anew is not drawn with the alpha and scale it
        // had before.
        Apply();
    }

    public void Hide() => Entity.SetActive(false);

    protected override void OnFrame()
    {
        _timer += Time.Delta;
        if (_timer > _duration)
            Hide();
        Apply();
    }

    private void Apply()
    {
        // The part of the duration that has passed. With the default 1.5 seconds, the banner is
        // opaque from 0.15 s (share 0.1) and begins to fade at 1.275 s (share 0.85). The floor of
        // 0.01 keeps a duration of zero from dividing by zero.
        var share = _timer / MathF.Max(0.01f, _duration);
        (_canvasGroup ??= Get<CanvasGroup>()!).Alpha = _fadeCurve.Evaluate(share);
        Transform.LocalScale = new(_scaleCurve.Evaluate(share));
    }
}

/// <summary>The usual banner: a line of text on a coloured stroke.</summary>
public sealed class AnnouncementHudTextDisplay : Component
{
    [Authored] private Label? _label;
    [Authored] private Image? _background;
    [Authored] private AnnouncementHudDisplay? _display;

    private Color? _defaultFontColor, _defaultBackgroundColor;

    [AuthoredRecord]
    public sealed class MessageDisplayConfig
    {
        public string Message = "";
        public Color BackgroundColor = Color.White;
        public Color FontColor = Color.White;
    }

    public AnnouncementHudDisplay Display => _display!;

    protected override void OnCreated() => RememberColors();

    public void Show(string text)
    {
        // Needed here too, because Show may come before OnCreated has run, and the colours must be
        // read before they are overwritten.
        RememberColors();
        Show(text, _defaultFontColor!.Value, _defaultBackgroundColor!.Value);
    }

    public void Show(MessageDisplayConfig config) => Show(config.Message, config.FontColor, config.BackgroundColor);

    public void Show(string message, Color fontColor, Color backgroundColor)
    {
        (_label!.Text, _label.Color, _background!.Color) = (message, fontColor, backgroundColor);
        Display.Show();
        ObjectUtilities.RebuildUiLayout(Entity);
    }

    private void RememberColors()
    {
        // Assigned the first time alone; later calls would otherwise take the colours of the last
        // message for the defaults.
        _defaultFontColor ??= _label!.Color;
        _defaultBackgroundColor ??= _background!.Color;
    }
}

/// <summary>A banner of its own kind.</summary>
public sealed class CustomAnnouncementDisplay : Component
{
    [Authored] private Label? _label;
    [Authored] private Label? _labelShadow;
    /// <summary>0 stays until the HUD goes.</summary>
    [Authored] private float _duration;

    public void Show(AnnouncementConfig config, string messageOverride)
    {
        var text = messageOverride == "" ? config.Message : messageOverride;
        if (_label != null)
            _label.Text = text;
        if (_labelShadow != null)
            _labelShadow.Text = text;
        if (_duration > 0)
            Start(Leave());
        if (!config.DetachFromHUD)
            return;
        // Without a parent, scale one and position zero count from the scene and no longer from
        // the HUD.
        Transform.SetParent(null);
        (Transform.LocalScale, Transform.Position) = (Vector3.One, Vector3.Zero);
    }

    private System.Collections.IEnumerator Leave()
    {
        yield return Wait.Seconds(_duration);
        Destroy(Entity);
    }
}
