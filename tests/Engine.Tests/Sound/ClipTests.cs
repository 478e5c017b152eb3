/*
 * Checks that sound files open with the right name, length and values, that unused music frees its
 * samples, and that damaged files are refused. Clips come from the content folder or are written
 * into a temporary folder that is deleted after each test. Clips opened asynchronously go through
 * Finish, which keeps the loop running until they are there.
 */
using System.Buffers.Binary;

namespace Vorn.Engine.Tests;

public sealed class ClipTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory();

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public void FilesTellTheirLengthBeforeTheyAreDecoded()
    {
        using var loop = new TestLoop();
        var sounds = Path.Combine(ContentFolder(), "sounds");
        foreach (var (name, channels) in new[] { ("interface/click_1", 1), ("step/snow_2", 1), ("music/quiz_win", 2) })
        {
            var clip = AudioClip.Open(Path.Combine(sounds, name + ".ogg"), name);
            Assert.Equal((name, channels, 44_100), (clip.Name, clip.Channels, clip.Rate));
            // SampleCount counts per channel, so a stereo clip needs twice as many values. The ten
            // extra places show that Read returns what it wrote and not the size of the array.
            var values = new float[clip.SampleCount * channels + 10];
            Assert.Equal(clip.SampleCount * channels, clip.Read(values));
            Assert.InRange(values.Max(Math.Abs), 0.1f, 1);
        }

        // The name holds what would break an address.
        var path = Path.Combine(_folder.FullName, "100% #1 &.wav");
        File.WriteAllBytes(path, Wave(frames: 2205));
        var wave = Finish(loop, AudioClip.OpenAsync(path));
        // 2205 frames at 22,050 a second last 0.1 seconds.
        Assert.Equal(0.1f, wave.Length, 4);
        var first = new float[1];
        Assert.Equal(1, wave.Read(first, firstFrame: 100));
        // 16,384 out of 32,768 is 0.5.
        Assert.Equal(0.5f, first[0], 3);
        Assert.Empty(loop.Lines);
    }

    [Fact]
    public void MusicThatNobodyPlaysGivesItsMemoryBackAndCanPlayAgain()
    {
        using var loop = new TestLoop();
        var source = new Entity("Source").Add<AudioSource>();
        source.Clip = AudioClip.Open(Path.Combine(ContentFolder(), "sounds/music/calm/square.ogg"));
        source.Play();
        // Frames of half a second make 40 seconds pass quickly. While the music plays its samples
        // must stay, but within 35 seconds after the stop they must be gone.
        loop.Frames(80, 0.5f);
        Assert.NotNull(source.Clip.Samples);
        source.Stop();
        loop.Frames(70, 0.5f);
        Assert.Null(source.Clip.Samples);
        source.Play();
        using var heard = new Recording();
        // The samples have to be loaded again first, so the sound may begin some frames late; the
        // low threshold allows for that.
        loop.Frames(50);
        Assert.True(heard.Level(0, 1) > 0.01f);
    }

    [Fact]
    public void DamagedFilesAreRefusedWithAReason()
    {
        using var loop = new TestLoop();
        var path = Path.Combine(_folder.FullName, "bad.ogg");
        File.WriteAllText(path, "<html>404</html>");
        Assert.Throws<InvalidDataException>(() => Finish(loop, AudioClip.OpenAsync(path)));
        Assert.Throws<FileNotFoundException>(() => Finish(loop, AudioClip.OpenAsync(path + "x")));

        // The first and the last page are whole, the rest is not: it opens, and then plays nothing.
        var ogg = File.ReadAllBytes(Path.Combine(ContentFolder(), "sounds/interface/click_1.ogg"));
        // Clears everything from byte 60 up to the last page. The length can still be told from
        // the intact ends, so the damage shows only when the sound is decoded.
        Array.Clear(ogg, 60, ogg.AsSpan().LastIndexOf("OggS"u8) - 60);
        File.WriteAllBytes(path, ogg);
        var source = new Entity("Source").Add<AudioSource>();
        source.Clip = AudioClip.Open(path);
        source.Play();
        loop.Frames(3);
        Assert.False(source.IsPlaying);
        Assert.Contains(loop.Lines, line => line.Kind == LogKind.Error && line.Message.StartsWith("Sound bad can't be read"));
    }

    private static AudioClip Finish(TestLoop loop, Task<AudioClip> opening)
    {
        loop.Until(() => opening.IsCompleted);
        // Throws the task's own exception rather than an AggregateException, which Assert.Throws
        // needs to match the exact type.
        return opening.GetAwaiter().GetResult();
    }

    /// <summary>
    /// Builds a mono file of 16 bits a sample: a header of 44 bytes, then two bytes per frame, all
    /// with the same value.
    /// </summary>
    private static byte[] Wave(int frames)
    {
        var file = new byte[44 + frames * 2];
        "RIFF"u8.CopyTo(file);
        "WAVEfmt "u8.CopyTo(file.AsSpan(8));
        "data"u8.CopyTo(file.AsSpan(36));
        // Two entries fill a pair of 16-bit fields with one number, low half first: at 20 the
        // format 1 and one channel, at 32 two bytes per frame and 16 bits. For 2205 frames the
        // sizes are 4446 at 4 and 4410 at 40.
        foreach (var (at, value) in new[] { (4, file.Length - 8), (16, 16), (20, 0x0001_0001), (24, 22_050), (28, 44_100), (32, 0x0010_0002), (40, frames * 2) })
            BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(at), value);
        for (var i = 0; i < frames; i++)
            BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(44 + i * 2), 16_384);
        return file;
    }

    /// <summary>
    /// Climbs from the test binaries towards the root until a folder holds "content"; one of them
    /// has to.
    /// </summary>
    private static string ContentFolder()
    {
        var at = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(at.FullName, "content")))
            at = at.Parent!;
        return Path.Combine(at.FullName, "content");
    }
}
