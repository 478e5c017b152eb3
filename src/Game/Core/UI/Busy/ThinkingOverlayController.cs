/*
 * Clones the template once, in the constructor, keeps that clone across scene changes and starts
 * it faded out; the other methods pass their call on to the one clone.
 */
using Vorn.Core.ErrorHandling;

namespace Vorn.Core;

/// <summary>Keeps one busy overlay for the whole process.</summary>
public sealed class ThinkingOverlayController : IAwaitUI
{
    private readonly ThinkingOverlay _instance;

    public ThinkingOverlayController(ThinkingOverlay template)
    {
        _instance = Instantiate(template);
        KeepAcrossScenes(_instance.Entity);
        _instance.SetFadedOut();
    }

    public void Show() => _instance.SetActive(true);
    public void Hide() => _instance.SetActive(false);
    public void FadeOutAndHide() => _instance.FadeOut();
    public void SetFadedIn() => _instance.SetFadedIn();
}
