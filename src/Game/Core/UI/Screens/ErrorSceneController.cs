/*
 * Logs the exception, adds the error scene if it is not loaded yet, then finds the controller in
 * it and fills one of its two roots. Without a debugger attached, the other scenes are unloaded
 * and the text fills the screen; with one, they stay and a counter goes up.
 */
namespace Vorn.Core;

/// <summary>Tells of an error that the game can't go on from. Developers get a small counter instead and play on.</summary>
public sealed class ErrorSceneController : Component
{
    private const string SceneName = "Error";

    [Authored] private Entity? _fullscreenErrorRoot;
    [Authored] private Label? _fullscreenErrorHeader;
    [Authored] private Label? _fullscreenErrorMessage;
    [Authored] private Entity? _debugErrorRoot;
    [Authored] private Label? _debugErrorCountText;

    private int _errorCount;

    public static void Open(string header, string message, Exception exception)
    {
        Log.Exception(exception);
        // The caller is not held up: it goes on while the scene loads.
        ShowAsync(header, message, exception).Forget();
    }

    private static async Task ShowAsync(string header, string message, Exception exception)
    {
        var isDevelopment = System.Diagnostics.Debugger.IsAttached;
        if (!Scenes.IsLoaded(SceneName))
        {
            // Listed before the error scene is added, or that scene would be unloaded with the
            // rest.
            var others = isDevelopment ? [] : Scenes.Loaded.ToArray();
            await Scenes.LoadAdditive(SceneName).Completed;
            foreach (var scene in others)
                Scenes.Unload(scene);
        }
        if (FindFirst<ErrorSceneController>(includeInactive: true) is not { } controller)
            return;
        if (isDevelopment)
            controller._errorCount++;
        controller.Show(isDevelopment, header, string.IsNullOrEmpty(message) ? exception.ToString() : $"{message}\n{exception}");
    }

    private void Show(bool isDevelopment, string header, string text)
    {
        _fullscreenErrorRoot?.SetActive(!isDevelopment);
        _debugErrorRoot?.SetActive(isDevelopment);
        // Exception texts can hold angle brackets, in generic type names for instance, which the
        // label could take for markup; hence the escaping.
        if (isDevelopment)
            _debugErrorCountText!.Text = $"{_errorCount}";
        else
            (_fullscreenErrorHeader!.Text, _fullscreenErrorMessage!.Text) = (header, RichText.Escape(text));
    }
}
