using System.Collections;

namespace Vorn.Project;

/// <summary>
/// Shows the child something in the world: one look after the other, each with a line in a speech bubble. A look begins
/// with a cut behind a short fade, or with a flight of the camera.
/// </summary>
public sealed class CameraFocusSequenceRunner : Component
{
    [Authored] private Camera _mainCamera = null!;
    [Authored] private VirtualCamera _focusCamera = null!;
    [Authored] private FtueMessageHudView _ftueMessageHudView = null!;
    [Authored] private Entity _messageCanvas = null!;
    [Authored] private ScreenFaderView _screenFader = null!;
    [Authored] private float _fadeDuration = 0.5f;

    /// <summary>The rig goes to cameras of this name without a flight.</summary>
    [Authored] private string _cutCameraName = "CutCamera";

    private readonly List<VirtualCamera> _temporaryCameras = [];
    private Routine? _sequence;
    private bool _isCovered;

    /// <summary>One look.</summary>
    public sealed class SequenceStep
    {
        public string Message = "";
        public Entity? PortraitTemplate;

        /// <summary>What to look at from where the focus camera stands, unless the step has a camera of its own.</summary>
        public Transform? Target;
        public bool CameraCut = true;
        public string? OverrideCameraName;
        public VirtualCamera? OverrideCamera;
        public AudioEvent? Audio;
        public AudioEvent? Voice;
        public AudioEvent? Music;
        public bool MuteMusic;
        public bool MuteCharacterSFX;
        public bool RequiresTapToContinue = true;
        public Action? OnStepFocused;
        public Action? OnStepConcluded;
    }

    public FtueMessageHudView FtueMessageHudView => _ftueMessageHudView;
    public bool IsPlaying => _sequence is { IsDone: false };

    /// <param name="tapToContinueDelayOverride">Seconds until a press goes on; 0 or less for the bubble's own.</param>
    public void ShowSequence(IReadOnlyList<SequenceStep> steps, Action onDone, float tapToContinueDelayOverride = -1) =>
        Begin(steps, onDone, startsFaded: false, tapToContinueDelayOverride);

    /// <summary>The screen is covered at once: for a sequence that takes over from a loading screen.</summary>
    public void ShowSequenceFromFaded(IReadOnlyList<SequenceStep> steps, Action onDone) => Begin(steps, onDone, startsFaded: true, -1);

    /// <summary>Ends a sequence halfway, as if it had never begun. Its callback doesn't come.</summary>
    public void Abort()
    {
        if (!IsPlaying)
            return;
        _sequence!.Stop();
        if (_isCovered)
            _screenFader.FadeIn(0, null);
        CleanUp();
    }

    /// <summary>For developers: from the child to the nearest paint and the nearest wall, twice, and back.</summary>
    public void TestSequence()
    {
        SequenceStep[] sights =
        [
            new() { Message = "Find spraycans", Target = FindClosestOfType<CurrencyPickup>(static _ => true) },
            new() { Message = "Find wall", Target = FindClosestOfType<GraffitiObject>(static wall => wall.EnabledForTagging) },
        ];
        ShowSequence([new() { Message = "Welcome!", CameraCut = false }, .. sights, .. sights, new() { Message = "Return to me" }], static () => { });
    }

    protected override void OnCreated()
    {
        _focusCamera.Entity.SetActive(false);
        _messageCanvas.SetActive(false);
        _ftueMessageHudView.Construct();
    }

    protected override void OnDisabled() => Abort();

    private static Transform? FindClosestOfType<T>(Func<T, bool> filter) where T : Component
    {
        var origin = FindFirst<PawnController>()!.WorldPosition;
        return FindAll<T>().Where(filter).MinBy(found => Vector3.DistanceSquared(origin, found.Transform.Position))?.Transform;
    }

    private void Begin(IReadOnlyList<SequenceStep> steps, Action onDone, bool startsFaded, float tapDelay)
    {
        Abort();
        _mainCamera.Enabled = true;
        if (steps.Count == 0)
            onDone();
        else
            _sequence = Start(Play(steps, onDone, startsFaded, tapDelay));
    }

    private IEnumerator Play(IReadOnlyList<SequenceStep> steps, Action onDone, bool startsFaded, float tapDelay)
    {
        var cameras = steps.Select(Prepare).ToList();
        _messageCanvas.SetActive(true);
        if (steps[0].CameraCut && startsFaded)
        {
            _isCovered = true;
            _screenFader.SetFadedOut();
        }
        else if (steps[0].CameraCut)
            yield return FadeOut();
        for (var i = 0; i < steps.Count; i++)
        {
            var (step, isDone) = (steps[i], false);
            // Whoever fails here must not keep the child in a look that never ends.
            Guard.Call(step, static look => look.OnStepFocused?.Invoke());
            _ftueMessageHudView.ShowMessage(step.Message, null, step.PortraitTemplate, step.RequiresTapToContinue, step.Voice, () => isDone = true, tapDelay);
            step.Audio?.PlayOneShot();
            step.Music?.PlayOneShotMusic();
            var camera = Alive(cameras[i]) ? cameras[i] : null;
            var wasActive = camera?.Entity.Active ?? false;
            try
            {
                if (camera != null)
                {
                    camera.Entity.SetActive(true);
                    camera.Enabled = true;
                }
                if (step.CameraCut)
                    yield return FadeIn();
                while (!isDone)
                    yield return null;
                Guard.Call(step, static look => look.OnStepConcluded?.Invoke());
                if (i + 1 < steps.Count && steps[i + 1].CameraCut)
                    yield return FadeOut();
            }
            finally
            {
                // Also when the sequence is broken off: nobody else would take the picture back from it.
                if (Alive(camera))
                {
                    camera.Enabled = false;
                    camera.Entity.SetActive(wasActive);
                }
            }
        }
        if (steps[^1].CameraCut)
            yield return FadeIn();
        CleanUp();
        onDone();
    }

    private VirtualCamera? Prepare(SequenceStep step)
    {
        if (step.MuteCharacterSFX)
            MusicController.Instance?.FocusSequence();
        if (step.MuteMusic)
            MusicController.Instance?.FocusSequenceNoMusic();
        var camera = step.OverrideCamera;
        if (camera == null)
        {
            if (step.Target == null)
                return null;
            camera = Instantiate(_focusCamera, Transform);
            (camera.Follow, camera.LookAt) = (step.Target, step.Target);
            _temporaryCameras.Add(camera);
        }
        camera.Name = !string.IsNullOrEmpty(step.OverrideCameraName) ? step.OverrideCameraName : step.CameraCut ? _cutCameraName : _focusCamera.Name;
        camera.Enabled = false;
        return camera;
    }

    private void CleanUp()
    {
        foreach (var camera in _temporaryCameras)
            Destroy(camera.Entity);
        _temporaryCameras.Clear();
        _isCovered = false;
        _ftueMessageHudView.HideMessageImmediately();
        _messageCanvas.SetActive(false);
        MusicController.Instance?.FocusSequenceEnd();
    }

    private IEnumerator FadeOut()
    {
        _isCovered = true;
        _screenFader.FadeOut(0, _fadeDuration, null);
        yield return Wait.Seconds(_fadeDuration);
    }

    private IEnumerator FadeIn()
    {
        _screenFader.FadeIn(_fadeDuration, null);
        yield return Wait.Seconds(_fadeDuration);
        _isCovered = false;
    }
}
