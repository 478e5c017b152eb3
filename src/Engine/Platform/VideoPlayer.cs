using SkiaSharp;

namespace Vorn.Engine;

/// <summary>Plays a film without sound from an address: a moving WebP or GIF, which is what is known here without another library.</summary>
public sealed class VideoPlayer
{
    private SKCodec? _film;
    private uint[] _pixels = [];
    private int _frame = -1;
    private double _frameEnd;

    public event Action? Prepared;
    public event Action? Ended;
    public event Action<string>? Failed;

    public string Address { get; set; } = "";

    /// <summary>Shows the film. None before it is prepared.</summary>
    public Texture? Picture { get; private set; }

    public bool IsPlaying { get; private set; }
    public float SecondsPlayed { get; private set; }

    public void Prepare() => PrepareAsync().Forget();

    public void Play()
    {
        if (Picture == null || IsPlaying)
            return;
        IsPlaying = true;
        PlayAsync().Forget();
    }

    public void Stop() => IsPlaying = false;

    private async Task PrepareAsync()
    {
        using var request = new WebRequest(Address);
        request.Send();
        while (!request.IsDone)
            await Frames.Next();
        _film = request.Result == WebResult.Success ? SKCodec.Create(new SKMemoryStream(request.Data)) : null;
        if (_film is not { FrameCount: > 1 })
        {
            Failed?.Invoke(request.Error ?? "Cannot play video on this device.");
            return;
        }
        _pixels = new uint[_film.Info.Width * _film.Info.Height];
        Picture = new(_film.Info.Width, _film.Info.Height, _pixels);
        ShowNext();
        Prepared?.Invoke();
    }

    private async Task PlayAsync()
    {
        while (true)
        {
            await Frames.Next();
            if (!IsPlaying)
                return;
            SecondsPlayed += Time.UnscaledDelta;
            while (SecondsPlayed >= _frameEnd)
                if (!ShowNext())
                {
                    (IsPlaying, SecondsPlayed) = (false, (float)_frameEnd);
                    Ended?.Invoke();
                    return;
                }
        }
    }

    private bool ShowNext()
    {
        if (_frame + 1 == _film!.FrameCount)
            return false;
        _frame++;
        _frameEnd += _film.FrameInfo[_frame].Duration / 1000.0;
        // Most frames are changes of the one before, which still stands there.
        if (Decode(_frame - 1) != SKCodecResult.Success)
            Decode(-1);
        Picture!.Replace(_pixels);
        return true;
    }

    private unsafe SKCodecResult Decode(int before)
    {
        fixed (uint* pixels = _pixels)
            return _film!.GetPixels(new(_film.Info.Width, _film.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)pixels, new SKCodecOptions(_frame, before));
    }
}
