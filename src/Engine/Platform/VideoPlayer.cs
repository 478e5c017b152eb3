using SkiaSharp;

namespace Vorn.Engine;

/// <summary>Plays one film without sound from an address: a moving WebP or GIF, which is what is known here without another library.</summary>
public sealed class VideoPlayer : IDisposable
{
    private readonly CancellationTokenSource _closed = new();
    private SKCodec? _film;
    private SKCodecFrameInfo[] _frames = [];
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

    /// <summary>Nothing is told from now on, also of a film that is still on its way.</summary>
    public void Dispose()
    {
        _closed.Cancel();
        _film?.Dispose();
        IsPlaying = false;
    }

    private async Task PrepareAsync()
    {
        using var request = new WebRequest(Address);
        request.Send();
        while (!request.IsDone)
            await Frames.Next(_closed.Token);
        _film = request.Result == WebResult.Success ? SKCodec.Create(new SKMemoryStream(request.Data)) : null;
        _frames = _film?.FrameInfo ?? [];
        if (_frames.Length < 2)
        {
            Failed?.Invoke(request.Error ?? "Cannot play video on this device.");
            return;
        }
        _pixels = new uint[_film!.Info.Width * _film.Info.Height];
        Picture = new(_film.Info.Width, _film.Info.Height, _pixels);
        ShowNext();
        Prepared?.Invoke();
    }

    private async Task PlayAsync()
    {
        while (true)
        {
            await Frames.Next(_closed.Token);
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
        if (_frame + 1 == _frames.Length)
            return false;
        _frame++;
        _frameEnd += _frames[_frame].Duration / 1000.0;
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
