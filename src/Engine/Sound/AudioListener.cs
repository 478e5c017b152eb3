using System.Numerics;

namespace Vorn.Engine;

/// <summary>Where placed sounds are heard from. The first enabled one counts; without any they sound as if close by.</summary>
public sealed class AudioListener : Component
{
    private LowPassFilter? _filter;

    internal ListenerPlace Place(Vector3 before) => new(
        Transform.Position, Transform.Right, Transform.Position - before,
        Life.Alive(_filter) && _filter.IsRunning ? _filter.CutoffFrequency : SoundMixer.OpenCutoff);

    protected internal override void OnEnabled()
    {
        _filter = Get<LowPassFilter>();
        Sound.Listeners.Add(this);
    }

    protected internal override void OnDisabled() => Sound.Listeners.Remove(this);
}
