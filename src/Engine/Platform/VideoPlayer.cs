namespace Vorn.Engine;

/// <summary>Plays a film from an address. This machine has no decoder for one, so preparing it ends with an error notice.</summary>
public sealed class VideoPlayer
{
    private double _startedAt;
    private float _played;

    public event Action? Prepared;
    public event Action? Ended;
    public event Action<string>? Failed;

    public string Address { get; set; } = "";
    public bool IsPrepared { get; private set; }
    public bool IsPlaying { get; private set; }
    public float SecondsPlayed => IsPlaying ? (float)(Time.RealNow - _startedAt) : _played;

    /// <summary>Replaceable, so that a test can let a film be ready.</summary>
    public static Func<string, Task<bool>> CanPlay { get => Here.CanPlay; set => Here.CanPlay = value; }

    private static State Here => GameLoop.Current.GetLasting<State>();

    public void Prepare() => PrepareAsync().Forget();

    public void Play() => (IsPlaying, _startedAt) = (IsPrepared, Time.RealNow);

    public void Stop()
    {
        if (!IsPlaying)
            return;
        (_played, IsPlaying) = (SecondsPlayed, false);
        Ended?.Invoke();
    }

    private async Task PrepareAsync()
    {
        await Frames.Next();
        IsPrepared = await CanPlay(Address);
        if (IsPrepared)
            Prepared?.Invoke();
        else
            Failed?.Invoke("Cannot play video on this device.");
    }

    private sealed class State
    {
        public Func<string, Task<bool>> CanPlay = _ => Task.FromResult(false);
    }
}
