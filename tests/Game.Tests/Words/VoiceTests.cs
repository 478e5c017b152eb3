/*
 * Plays speech through the real voice controller and judges it by the samples the mixer gives out.
 * The constructor opens the content, points the audio cache at a temporary folder and starts
 * recording one channel into _heard, which tests clear before the part they measure. Cached puts
 * real recordings into that folder, Clip makes flat levels, and Heard and IsTone turn samples back
 * into something to compare. The last two tests check the effect laid over a word of a sentence.
 */
using Vorn.Core.Tests;
using Vorn.Services.Words;

namespace Vorn.Project.Tests;

/// <summary>Listens to what the mixer puts out.</summary>
public sealed class VoiceTests : GameTest
{
    private const float Frame = 1 / 60f;
    private const int MixerRate = 48_000;

    private readonly string _folder = Directory.CreateTempSubdirectory("voice").FullName;
    private readonly List<float> _heard = [];
    private readonly VoiceOverAudioController _voice;
    private readonly VoiceArchive _archive = VoiceArchive.Open(Path.Combine(new Services.ServiceOptions().ContentFolder, "words/voice"));

    public VoiceTests()
    {
        OpenContent();
        WordEngineAssetManager.CreateSingleton(new() { LocalAudioCacheFolder = _folder });
        _voice = Instantiate(Content.Current.Get<Entity>("sound/Voice")).Get<VoiceOverAudioController>()!;
        // The samples of two channels alternate. Keeping the first alone makes an index in _heard
        // a time: 48,000 of them are one second.
        Sound.Mixed += block =>
        {
            for (var i = 0; i < block.Length; i += 2)
                _heard.Add(block[i]);
        };
        Frames(2);
    }

    public override void Dispose()
    {
        base.Dispose();
        _archive.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private VoiceOverControllerAudioClip Cached(string name)
    {
        File.WriteAllBytes(Path.Combine(_folder, name), _archive.Read(name)!.Data);
        return VoiceOverControllerAudioClip.PathVOClip(name);
    }

    /// <summary>A clip that can be told from others by its level.</summary>
    private static VoiceOverControllerAudioClip Clip(int level, float seconds = 0.3f)
    {
        // Level 3 is a steady 0.3, which Heard rounds back to 3; the usual 0.3 seconds make three
        // such digits.
        var clip = new AudioClip($"{level}", (int)(MixerRate * seconds), 1, MixerRate);
        clip.Write([.. Enumerable.Repeat(level / 10f, clip.SampleCount)]);
        return VoiceOverControllerAudioClip.AudioClipVOClip(clip);
    }

    /// <summary>The level of every tenth of a second, a point for silence.</summary>
    private string Heard()
    {
        // Starts half a tenth in, to sample the middle of each tenth and not the edge where clips
        // change. Silence at both ends is cut off, while a gap within stays as a point. The
        // samples are then cleared, so the next call tells just what came since.
        var text = string.Concat(_heard.Skip(MixerRate / 20).Where((_, i) => i % (MixerRate / 10) == 0).Select(value => MathF.Round(value * 10) is > 0 and var level ? $"{level}" : "."));
        _heard.Clear();
        return text.Trim('.');
    }

    [Fact]
    public void ATappedWordIsHeardWithinATenthOfASecond()
    {
        string[] words = ["canoe", "meadow", "legend"];
        foreach (var word in words)
        {
            var clip = Cached(word + ".ogg");
            _heard.Clear();
            _voice.InterruptAndPlay(VoiceOverPriority.PlayerInitiated, clip);
            // The clock stands still while the file is read: how long that takes is up to the machine.
            FramesUntil(() => _voice.IsPlayingAudio, seconds: 0);
            Frames(66, Frame);
            // In milliseconds: index 2,400 gives 50. If nothing is heard the index is -1, which
            // whole-number division turns into 0, and that lies outside the range.
            Assert.InRange(_heard.FindIndex(value => MathF.Abs(value) > 0.01f) * 1000 / MixerRate, 1, 100);
        }
    }

    /// <summary>Its recording is still on its way when the child taps on.</summary>
    [Fact]
    public void AMeaningIsNotToldOverTheWordThatWasTappedSince()
    {
        var practice = new Entity("Practice").Add<PasAudio>();
        Cached("canoe.ogg");
        // This recording isn't in the folder yet. It arrives below, when the other word is already
        // being spoken, and must not replace it.
        practice.PlayWordDefinition(new() { AudioUri = "voice/meadow.ogg" }, "meadow");
        Frames(10, Frame);
        practice.PlayWordInDict(new() { Text = "canoe", Audio = new() { AudioUri = "voice/canoe.ogg" } });
        FramesUntil(() => _voice.IsPlayingAudio, seconds: Frame);
        Cached("meadow.ogg");
        for (var i = 0; i < 60; i++)
        {
            Frames(1, Frame);
            Assert.Contains(_voice.GetAllInChildren<AudioSource>(), source => source.Clip?.Name == "canoe.ogg");
        }
    }

    [Fact]
    public void MoreImportantSpeechInterruptsAndEqualSpeechWaits()
    {
        _heard.Clear();
        _voice.PlayOrEnqueueSyllableAudio(VoiceOverPriority.Instruction, Clip(1));
        _voice.PlayOrEnqueueSyllableAudio(VoiceOverPriority.Instruction, Clip(2));
        Frames(60, 0.01f);
        Assert.Equal("111222", Heard());
        Frames(20, 0.01f);
        Assert.Equal((VoiceOverPriority.None, false), (_voice.CurrentClipPriority, _voice.IsPlayingAudio));

        _voice.PlayVoiceOverAudio(VoiceOverPriority.DefinitionCard, [Clip(1), Clip(2)]);
        Assert.False(_voice.IsGivenPriorityHigherThanCurrentPriority(VoiceOverPriority.DefinitionCard));
        Frames(20, 0.01f);
        _voice.InterruptAndPlay(VoiceOverPriority.PlayerInitiated, Clip(3));
        // Level 1 is cut off after 0.2 seconds. A whole second passes now, time enough for level 2
        // to show up if the interrupted list went on.
        Frames(100, 0.01f);
        Assert.Equal("11333", Heard());

        // One that can't be loaded leaves no hole.
        _voice.PlayVoiceOverAudio(VoiceOverPriority.Instruction, [Clip(1), VoiceOverControllerAudioClip.PathVOClip("word.mp3"), Clip(2)]);
        Frames(100, 0.01f);
        Assert.Equal("111.222", Heard());
        Assert.Contains(Lines, line => line.Message == "AudioClip was null. Skipped.");
    }

    [Fact]
    public void ASentenceIsSpokenWithAToneInPlaceOfItsWord()
    {
        var sentence = WordBank.Load(Path.Combine(new Services.ServiceOptions().ContentFolder, "words")).Find("canoe")!.Sentences[0];
        var (start, end) = _archive.TimingOf(sentence);
        var clip = AudioClip.Open(Path.Combine(_folder, Cached(VoiceNames.Sentence(sentence)).AudioFilePath!));
        // This effect is the tone that IsTone knows; the one from the game's own settings is
        // tested below.
        var processor = new SentenceAudioProcessor(new() { EffectSound = Content.Current.Get<AudioClip>("word/gap") });
        var muted = processor.MuteTargetWordInClip(clip, start, end);
        _heard.Clear();
        _voice.InterruptAndPlay(VoiceOverPriority.PlayerInitiated, VoiceOverControllerAudioClip.AudioClipVOClip(muted));
        Frames(80, 0.05f);

        var spoken = new float[clip.SampleCount];
        clip.Read(spoken);
        // Finds where the sentence starts in _heard by matching the first sound of both. An index
        // in the clip counts double, which fits a clip of 24,000 samples a second played at
        // 48,000: heard at 5,000 and spoken at 1,000 leaves a lead of 3,000.
        var lead = _heard.FindIndex(value => value != 0) - Array.FindIndex(spoken, value => value != 0) * 2;
        Assert.True(IsTone(lead, start, end), "The word can be heard.");
        Assert.False(IsTone(lead, 0, start), "The sentence can't be heard.");
        // A second look close to the word, since over the whole stretch before it a tone begun too
        // early could go unnoticed.
        Assert.False(IsTone(lead, start - 0.3f, start - 0.05f), "The word before it can't be heard.");
    }

    /// <summary>A level takes the place of the sentence: it is told from the effect by its average.</summary>
    [Fact]
    public void TheEffectInTheGameHidesTheWordFromItsBeginningAndKeepsItsPitch()
    {
        const int Rate = 24_000;
        var config = Content.Current.Get<SentenceGameConfig>("SentenceGame").SentenceAudioProcessorConfig;
        var clip = new AudioClip("Sentence", Rate * 2, 1, Rate);
        clip.Write([.. Enumerable.Repeat(0.5f, clip.SampleCount)]);
        var muted = Read(new SentenceAudioProcessor(config).MuteTargetWordInClip(clip, 0.5f, 1.5f));
        // The bare level would average 0.5, while a sound swings around 0. The first tenth of a
        // second is taken, so an effect that sets in late is caught.
        Assert.InRange(muted.Skip(Rate / 2).Take(Rate / 10).Average(), -0.15f, 0.15f);

        var effect = Read(config.EffectSound);
        var part = (Start: 0.1f, End: 0.9f);
        var wanted = Crossings(effect, part.Start, part.End, config.EffectSound.Rate);
        // The effect begins at 0.5 seconds, so its part from 0.1 to 0.9 is sought at 0.6 to 1.4.
        // Both are cut by time at their own rates: samples copied without regard to a different
        // rate would change the pitch and the count.
        Assert.InRange(Crossings(muted, part.Start + 0.5f, part.End + 0.5f, Rate), wanted * 0.9f, wanted * 1.1f);

        static float[] Read(AudioClip clip)
        {
            var samples = new float[clip.SampleCount * clip.Channels];
            clip.Read(samples);
            return samples;
        }

        static int Crossings(float[] samples, float start, float end, int rate)
        {
            var part = samples[(int)(start * rate)..(int)(end * rate)];
            return part.Zip(part.Skip(1)).Count(pair => pair.First < 0 != pair.Second < 0);
        }
    }

    /// <summary>Crosses zero as often as 660 hertz do.</summary>
    private bool IsTone(int lead, float start, float end)
    {
        var part = _heard.Skip(lead + (int)(start * MixerRate)).Take((int)((end - start) * MixerRate)).ToArray();
        var crossings = part.Zip(part.Skip(1)).Count(pair => pair.First < 0 != pair.Second < 0);
        // A wave crosses zero twice: 660 crossings in half a second are 1,320 in a whole one, or
        // 660 hertz.
        return MathF.Abs(crossings / (end - start) / 2 - 660) < 15;
    }
}
