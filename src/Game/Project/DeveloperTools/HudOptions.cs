/*
 * Puts the HUD's overlays, messages and input mode into a wanted state by hand, and tunes the
 * touch controls while the game runs. The test actions of the first class hide the console panel
 * before they show a message or an overlay, so the panel does not cover it. The rating overlay is
 * shown through an event but hidden by a direct call. The second class stores nothing: its
 * properties read from and write to the HUD view, so they show the values in use.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>What lies over the town, without a reason for it, or not at all.</summary>
public sealed class HudOptions(
    HudView hud, ProfileController profile, RateAppOverlayController rateApp, HubworldIdleCountdown idleCountdown, Func<StarOverlayController> makeStarOverlay) : IDebugCategory
{
    private static readonly string[] Announcements = ["VERY LONG AND BORING TEXT", "very short text", "lol: ok"];

    /// <summary>
    /// Made on the first press of the star test and used again afterwards, so the factory runs at
    /// most once for this object.
    /// </summary>
    private StarOverlayController? _starOverlay;
    private bool _hubIdlePopupDisabled;

    public string CategoryName => "Hud";

    /// <summary>
    /// The assignment inside the call stores the new value and passes the same one on. Reading
    /// gives this stored copy, not the countdown's own state, so a change made elsewhere does not
    /// show here.
    /// </summary>
    public bool Disable_HubIdle_Popups { get => _hubIdlePopupDisabled; set => idleCountdown.Debug_Disable_HubIdle(_hubIdlePopupDisabled = value); }

    /// <summary>Off, the game plays on as on a tablet, with the mouse for a finger.</summary>
    public bool Desktop_Mode_Enabled
    {
        get => GameInput.DesktopModeEnabled;
        set
        {
            // The panel gives the mouse back to whom it took it from.
            DeveloperConsole.Current.HidePanel();
            GameInput.DesktopModeEnabled = value;
        }
    }

    public void PrintInputStateLog()
    {
        // Before an instance exists there is no state to print; the miss is logged as an error and
        // nothing is thrown.
        if (GameInput.Instance is { } input)
            input.PrintInputStateLog();
        else
            Log.Error("Unable to find GameInput instance. Cannot print log.");
    }

    public void ToggleCurrentSpeedHud() => hud.Speed.Entity.SetActive(!hud.Speed.Entity.Active);
    public void ToggleDebugHudView() => hud.DebugHudView.ToggleActiveState();
    public void Test_Hud_FtueMessage_TapToContinue() => ShowFtueMessage(requireTap: true);
    public void Test_Hud_FtueMessage() => ShowFtueMessage(requireTap: false);

    public bool UI_Visible
    {
        get => hud.Entity.Active;
        set
        {
            // The two flags are opposites: writing false sets DebugHudDisabled to true and turns
            // the entity off. Change both together, because the getter looks at the entity alone.
            hud.DebugHudDisabled = !value;
            hud.Entity.SetActive(value);
        }
    }

    public void Test_Announcement_Text()
    {
        DeveloperConsole.Current.HidePanel();
        hud.Annoucements.ShowMessage(Announcements[RandomUtilities.Range(0, Announcements.Length)]);
    }

    public void Test_StarOverlay()
    {
        DeveloperConsole.Current.HidePanel();
        (_starOverlay ??= makeStarOverlay()).ShowStarOverlay(profile.CollectedStarCount, static () => { });
    }

    /// <summary>Between as large as the window allows and as large as on every other screen. Nothing of the console is then in the picture by accident.</summary>
    public void ToggleHudSizeForScreenshots()
    {
        var canvas = hud.Canvas!;
        // The present scaling decides the direction, so no flag is needed. From Stage the test is
        // true: scaling becomes Physical and the corner gesture goes off. On the next press it is
        // false: scaling returns to Stage and the gesture works again.
        var isForScreenshots = canvas.Scaling != CanvasScaling.Physical;
        canvas.Scaling = isForScreenshots ? CanvasScaling.Physical : CanvasScaling.Stage;
        DeveloperConsole.Current.GestureEnabled = !isForScreenshots;
        if (isForScreenshots)
            Log.Info("Taps into the corner don't open the console while screenshots are taken. F12 still does.");
    }

    public void Test_RateApp()
    {
        // An overlay that is up is closed first. Otherwise it opens only if CanRateApp agrees; if
        // not, the press does nothing and logs nothing.
        if (rateApp.IsVisible)
            rateApp.Hide();
        else if (rateApp.CanRateApp)
            ShowRateApp();
    }

    public void Force_Show_RateApp()
    {
        // Unlike the test above, this does not ask CanRateApp. The one thing that stops it is an
        // overlay already on screen.
        if (rateApp.IsVisible)
            Log.Error("Cannot open RateApp as it is already visible");
        else
            ShowRateApp();
    }

    public void Test_SetApplicationWindowed() => Window.IsFullScreen = false;
    public void Test_SetApplicationFullscreen() => Window.IsFullScreen = true;

    private static void ShowRateApp()
    {
        DeveloperConsole.Current.HidePanel();
        new RateAppEvent().Raise();
    }

    /// <summary>
    /// Both message tests come through here and differ only in whether a tap is required. The
    /// callback just logs, which shows in the log that it was reached.
    /// </summary>
    private void ShowFtueMessage(bool requireTap)
    {
        DeveloperConsole.Current.HidePanel();
        hud.FtueMessage.ShowMessage("just a test", null, null, requireTap, null, static () => Log.Info("tapped!"));
    }
}

/// <summary>Sizes and places of what thumbs press. They are seen with <see cref="HudOptions.Desktop_Mode_Enabled"/> off.</summary>
public sealed class HudPlacementsOptions(HudView hud) : IDebugCategory
{
    public string CategoryName => "Hud Placements";

    public bool JoyStick_FixedPosition { get => hud.JoyStick.FixedPosition; set => hud.JoyStick.FixedPosition = value; }
    public bool JoyStick_FadeWhenActive { get => hud.JoyStick.FadeWhenActive; set => hud.JoyStick.FadeWhenActive = value; }
    [Option(Step = 5)] public float JoyStick_FingerFollowDistance { get => hud.JoyStick.FollowFingerRadius; set => hud.JoyStick.FollowFingerRadius = value; }
    public void JoyStick_Render_Input_Area_Toggle() => hud.DebugRenderJoystickInputAreaToggle();
    /// <summary>
    /// Width and height are read from one size, as X and Y, but written through separate setters,
    /// so changing one passes nothing for the other.
    /// </summary>
    public float Joystick_Input_Area_Width { get => hud.DebugGetJoystickInputAreaSize().X; set => hud.DebugSetJoystickInputAreaWidth(value); }
    public float Joystick_Input_Area_Height { get => hud.DebugGetJoystickInputAreaSize().Y; set => hud.DebugSetJoystickInputAreaHeight(value); }
    public float Joystick_Size { get => hud.DebugGetJoystickSize(); set => hud.DebugSetJoystickSize(value); }

    /// <summary>
    /// The anchor is limited to 0 to 1 in steps of 0.05, unlike the sizes and button positions
    /// below, which carry no limits here.
    /// </summary>
    [Option(Least = 0, Most = 1, Step = 0.05)]
    public float Joystick_AnchorPos_X { get => hud.DebugGetJoystickAnchorPositionX(); set => hud.DebugSetJoystickAnchorPositionX(value); }

    [Option(Least = 0, Most = 1, Step = 0.05)]
    public float Joystick_AnchorPos_Y { get => hud.DebugGetJoystickAnchorPositionY(); set => hud.DebugSetJoystickAnchorPositionY(value); }

    public float JumpButton_Size { get => hud.DebugGetJumpButtonSize(); set => hud.DebugSetJumpButtonSize(value); }
    public float JumpButton_Pos_X { get => hud.DebugGetJumpButtonPositionX(); set => hud.DebugSetJumpButtonPositionX(value); }
    public float JumpButton_Pos_Y { get => hud.DebugGetJumpButtonPositionY(); set => hud.DebugSetJumpButtonPositionY(value); }
    public float FoodButton_Size { get => hud.DebugGetFoodButtonSize(); set => hud.DebugSetFoodButtonSize(value); }
    public float FoodButton_Pos_X { get => hud.DebugGetFoodButtonPositionX(); set => hud.DebugSetFoodButtonPositionX(value); }
    public float FoodButton_Pos_Y { get => hud.DebugGetFoodButtonPositionY(); set => hud.DebugSetFoodButtonPositionY(value); }
}
