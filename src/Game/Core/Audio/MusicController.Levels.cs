/*
 * Writes the controller's mixer parameters in two ways. Callers ask for fades, each run as a
 * routine that is remembered on its ParameterSetting, so asking again with the same setting
 * replaces the running fade. Apart from that, OnFrame works out how near the pawn is to the
 * registered objects, moves _currentDucking towards the strongest result and writes it to the
 * mixer in decibels.
 */
using System.Collections;

namespace Vorn.Core;

/// <summary>The mixer's parameters: faded on request, and music that steps back near certain objects.</summary>
public sealed partial class MusicController
{
    [Authored] private Entity? _pawn;
    [Authored] private List<DuckingObject> _duckingObjects = [];
    [Authored] private float _duckingSeekTime = 6;
    private float _currentDucking;
    private float _goalDucking;

    public void RegisterDuckingObject(DuckingObject duckingObject)
    {
        if (!_duckingObjects.Contains(duckingObject))
            _duckingObjects.Add(duckingObject);
    }

    public void RemoveDuckingObject(DuckingObject duckingObject) => _duckingObjects.Remove(duckingObject);

    public void FadeToParameterSettings(List<ParameterSetting> settings, float time)
    {
        foreach (var setting in settings)
            FadeToParameterSetting(setting, time);
    }

    public void FadeToParameterSetting(ParameterSetting setting, float time)
    {
        // Two routines for one setting would both write its parameter in every frame. The new fade
        // starts from the mixer's present value, so it goes on from where the old one got to.
        setting.FadeRoutine?.Stop();
        if (_mixer.TryGetFloat(setting.parameter, out var origin))
            setting.FadeRoutine = Start(Fade(setting.parameter, origin, setting.value, time, setting.logScale));
        else
            Log.Warning($"Tried to set {setting.parameter} but parameter wasn't found", this);
    }

    public void FadeExposedParameter(string name, float target, float time, bool logScale) =>
        FadeToParameterSetting(new(name, target, logScale), time);

    protected override void OnFrame()
    {
        // Runs backwards because RemoveAt shifts the later entries down. Dead objects have to go
        // before the loop below reads their positions.
        for (var i = _duckingObjects.Count - 1; i >= 0; i--)
            if (!Alive(_duckingObjects[i].Transform))
                _duckingObjects.RemoveAt(i);

        // The pawn comes with a later scene.
        if (_duckingObjects.Count > 0 && !Alive(_pawn))
            _pawn = FindByTag("Player");
        _goalDucking = 0;
        // Without a living pawn the goal stays 0, and the music comes back up.
        if (Alive(_pawn))
            foreach (var near in _duckingObjects)
                if (near.MusicDuckingDistance > 0)
                {
                    var distance = Vector3.Distance(_pawn.Transform.Position, near.Transform!.Position);
                    // The curve is read at a share of the object's own range: 5 away with a range
                    // of 20 reads it at 0.25. The strongest object counts; they do not add up.
                    _goalDucking = Math.Max(_goalDucking, near.MusicDuckingCurve.Evaluate(distance / near.MusicDuckingDistance));
                }
        // Going from 0 to 1 takes _duckingSeekTime seconds: at 6, a frame of 0.06 seconds moves it
        // by 0.01. A time of 0 or less jumps at once.
        var step = _duckingSeekTime > 0 ? Time.Delta / _duckingSeekTime : 1;
        _currentDucking += Math.Clamp(_goalDucking - _currentDucking, -step, step);
        // A share of 0 gives 0 decibels and 0.5 about -6. The lower clamp keeps the logarithm away
        // from 0 and ends at -60.
        _mixer.SetFloat("DistanceDucking", 20 * MathF.Log10(Math.Clamp(1 - _currentDucking, 0.001f, 1)));
    }

    private void FadeToDefaults() => FadeToParameterSettings(_defaultParameterSettings, 1);

    private IEnumerator Fade(string parameter, float origin, float target, float time, bool logScale)
    {
        for (var t = 0f; t < time;)
        {
            t += Time.Delta;
            var value = float.Lerp(origin, target, Math.Clamp(t / time, 0, 1));
            // With logScale the value is taken as a share of the range from -80 to 0 before it
            // becomes decibels again: -40 is 0.5, which is written as about -6.
            _mixer.SetFloat(parameter, logScale ? 20 * MathF.Log10(Math.Clamp((value + 80) / 80, 0.001f, 1)) : value);
            yield return null;
        }
        // Also serves a time of 0, for which the loop does not run at all.
        _mixer.SetFloat(parameter, target);
    }
}
