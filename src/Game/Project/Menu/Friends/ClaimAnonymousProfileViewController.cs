/*
 * Runs the form in which a name is claimed and hands the outcome back as a task.
 * ClaimAnonymousUserProfile starts a fresh _result and shows the emptied form; the buttons, wired
 * once in the constructor, finish that task later. Next goes through Claim, which asks the profile
 * service: success ends in Continue, a refused name leaves the form open and the task pending, and
 * another failure ends in GoBack.
 */
using Vorn.Core.VornBackend;

namespace Vorn.Project;

public enum CreateProfileViewResult { Continue = 0, GoBack = 1 }

/// <summary>Lets a child choose the name by which friends find it.</summary>
public sealed class ClaimAnonymousProfileViewController
{
    private readonly ScreenViewController _screens;
    private readonly ClaimAnonymousProfileView _view;
    private readonly ProjectAnalytics _analytics;
    private readonly PopupViewController _popups;
    private readonly ProfileController _profile;
    private TaskCompletionSource<CreateProfileViewResult> _result = new();
    private CancellationToken _ct;

    public ClaimAnonymousProfileViewController(
        ScreenViewController screens, ClaimAnonymousProfileView viewInstance, ProjectAnalytics analytics, PopupViewController popups, ProfileController profile)
    {
        (_screens, _view, _analytics, _popups, _profile) = (screens, viewInstance, analytics, popups, profile);
        _view.NameInputField.Changed.Add(_ => _view.NextButton.Interactable = true);
        _view.NextButton.onClick.Add(() => Claim().Forget());
        _view.BackButton.onClick.Add(() => _result.TrySetResult(CreateProfileViewResult.GoBack));
    }

    public Task<CreateProfileViewResult> ClaimAnonymousUserProfile(CancellationToken ct)
    {
        (_result, _ct) = (new(), ct);
        // The form says itself what it is for, and in the street somebody may just have begun to speak.
        VoiceOverAudioController.SilenceEverybody();
        _screens.NavigateTo(_view, static view =>
        {
            view.NameInputField.SetSilently("");
            view.NextButton.Interactable = false;
        });
        return _result.Task;
    }

    private async Task Claim()
    {
        // Both are taken before the await: the popup must name what was sent, even if the field is
        // edited meanwhile, and a late answer must finish the task of the opening it belongs to,
        // not one that a newer call has put into _result.
        var (gamerTag, result) = (_view.NameInputField.Text, _result);
        // One name at a time.
        _view.NextButton.Interactable = false;
        try
        {
            await _profile.ClaimAnonymousProfileAndCreatePublicProfileAsync(gamerTag, _ct);
            // Back may have been pressed while the service was busy; TrySetResult then keeps
            // GoBack instead of throwing.
            result.TrySetResult(CreateProfileViewResult.Continue);
            return;
        }
        catch (DuplicateErrorException)
        {
            _popups.OpenAcceptPopup($"The profile name: <b>{RichText.Escape(gamerTag)}</b> is taken.\nPlease try another.", null);
        }
        catch (ValidationErrorException refusal)
        {
            _popups.OpenAcceptPopup(RichText.Escape(refusal.Error?.Message ?? "Please try another."), null);
        }
        catch (Exception failure)
        {
            // Cancelling is not reported as an error, yet it still ends the task, so the awaiting
            // caller is not left hanging.
            if (failure is not OperationCanceledException)
            {
                _analytics.Onboarding_WithStepError("student_info_invalid_gamertag", failure.Message);
                Log.Exception(failure);
            }
            result.TrySetResult(CreateProfileViewResult.GoBack);
            return;
        }
        if (Alive(_view))
            _view.NextButton.Interactable = true;
    }
}
