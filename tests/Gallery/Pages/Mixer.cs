/*
 * Builds a mixing desk on a canvas: one strip for each entry in Strips and one button for each
 * entry in Mixes. A strip joins three things by name: the group that its meter watches, the
 * parameter that its fader sets, and the clip that its button plays through that same group.
 * Buttons in the lower row move the mixer to a snapshot instead. Sound is opened before the strips
 * are built, as they start to play at once, and closed with the page.
 */
namespace Vorn.Gallery.Pages;

/// <summary>The game's mixer as a desk: faders, meters, mixes, and something to hear in each group.</summary>
internal sealed class Mixer : Page
{
    private const float Strip = 148;

    /// <summary>
    /// Group and parameter have to exist in the game's mixer under these names. An empty clip means
    /// a strip with nothing of its own to play.
    /// </summary>
    private static readonly (string Group, string Parameter, string Icon, string Clip)[] Strips =
    [
        ("Master", "MasterVolume", "speaker", ""), ("Music", "MusicVolume", "music", "sounds/music/race"), ("World", "SFXVolume", "effects", "sounds/coins/burst"),
        ("Enemies", "GoonVolume", "warning", "sounds/bomb/blast_1"), ("Voice", "VoiceVolume", "voice", "sounds/music/word_win"),
    ];

    private static readonly string[] Mixes = ["WorldMix", "MenuMix", "WordPractice", "CutScene", "WorldMuted"];

    public override string Hint => "Arrows play a sound, faders set the decibels, the lower row changes the whole mix.";

    public override void Open()
    {
        Look(default);
        new Entity("ears").Add<AudioListener>();
        Sound.Open();
        var mixer = Content.Current.Get<AudioMixer>("GameMixer");
        var canvas = Canvas.Create("Desk").Transform;
        var ground = Add<Image>(canvas, default, default);
        (ground.Rect.Anchor, ground.Color) = ("stretch", Color.Parse("#b9dbe8"));
        var desk = Add<Surface>(canvas, new(0, 16), new(1000, 620)).Transform;
        for (var i = 0; i < Strips.Length; i++)
            AddStrip(desk, mixer, i);
        // The snapshot is declared inside the loop, so each button keeps its own. Five buttons,
        // 188 apart, are centred by taking 2 from the index.
        for (var i = 0; i < Mixes.Length; i++)
        {
            var snapshot = mixer.FindSnapshot(Mixes[i])!;
            var button = Add<Button>(desk, new((i - 2) * 188, -250), new(176, 60));
            button.Clicked.Add(() => snapshot.TransitionTo(0.8f));
            Word(button.Transform, Mixes[i], new(0, 3), 164);
        }
    }

    public override void Close() => Sound.Close();

    private static void AddStrip(Transform desk, AudioMixer mixer, int number)
    {
        var (name, parameter, icon, clip) = Strips[number];
        // Strips are 184 apart around the middle one, from -368 to 368; a well is 164 wide, which
        // leaves 20 between neighbours.
        var x = (number - 2) * (Strip + 36);
        var well = Add<Surface>(desk, new(x, 42), new(Strip + 16, 490));
        (well.Look, well.Corner) = (SurfaceLook.Well, 24);
        Add<Image>(desk, new(x, 244), new(52)).Sprite = Sprite.FindIcon(icon);
        Word(desk, name, new(x, 200), Strip);

        var meter = Add<Meter>(desk, new(x + 34, 30), new(26, 270));
        // First throws if the mixer has no such group.
        meter.Group = mixer.FindGroups(name).First();
        var fader = Add<Slider>(desk, new(x - 20, 30), new(270, 64));
        // The slider is made lying down, 270 long, and turned upright to stand beside the meter of
        // the same height.
        fader.Transform.LocalAngles = new(0, 0, 90);
        (fader.Least, fader.Most) = (-40, 6);
        var value = Word(desk, "", new(x, -124), Strip);
        fader.Changed.Add(decibels =>
        {
            mixer.SetFloat(parameter, decibels);
            value.Text = $"{decibels:0} dB";
        });
        // Set only after the handler is added, so that the mixer and the text can follow this
        // first value too. It reads as "0 dB".
        fader.Value = 0.01f;

        if (clip == "")
            return;
        // Plays into the metered group, so the meter and the fader of this strip act on what is
        // heard.
        var source = new Entity(clip).Add<AudioSource>();
        (source.Clip, source.Output, source.Loop) = (Content.Current.Get<AudioClip>(clip), meter.Group, name == "Music");
        var play = Add<Button>(desk, new(x, -166), new(110, 56));
        play.Paint = "go";
        play.Clicked.Add(() =>
        {
            // Only the looping music is switched off by a second press; the other clips are played
            // again.
            if (source.Loop && source.IsPlaying)
                source.Stop();
            else
                source.Play();
        });
        Add<Image>(play.Transform, new(0, 3), new(32)).Sprite = Sprite.FindIcon("play");
        source.Play();
    }

    private static Label Word(Transform parent, string text, Vector2 at, float width)
    {
        var label = Add<Label>(parent, at, new(width, 36));
        (label.Text, label.Size, label.Font) = (text, "small", Font.Bold);
        return label;
    }

    private static T Add<T>(Transform parent, Vector2 position, Vector2 size) where T : Graphic, new()
    {
        var graphic = new Entity(typeof(T).Name, parent).Add<T>();
        (graphic.Rect.Size, graphic.Rect.Position) = (size, position);
        return graphic;
    }

    /// <summary>How loud a group is, on a scale of 60 decibels; the highest mark falls slowly.</summary>
    private sealed class Meter : Graphic
    {
        private const int Lamps = 18;

        private float _held;

        public MixerGroup Group = null!;

        protected override void OnFrame()
        {
            // Full scale is a peak of 1, and 60 decibels below it is zero: a peak of 0.1 is -20 dB
            // and gives 0.67. The floor of 0.0001 keeps the logarithm finite in silence; its -80
            // dB is clamped to 0.
            var share = 1 + 20 * MathF.Log10(MathF.Max(Group.Peak, 0.0001f)) / 60;
            // Rises at once and falls by half the scale a second, so a full meter needs two
            // seconds to go dark. Unscaled time keeps it falling when the game's time is slowed or
            // stopped.
            _held = MathF.Max(_held - Time.UnscaledDelta * 0.5f, Math.Clamp(share, 0, 1));
        }

        protected override void Draw(Pen pen, float width, float height)
        {
            for (var i = 0; i < Lamps; i++)
            {
                // With 0.5 held, lamps 0 to 8 are lit.
                var lit = i < _held * Lamps;
                var color = i >= Lamps - 2 ? Palette.Badge : i >= Lamps - 6 ? Palette.Gold : Palette.Go.Bottom;
                // Lamp 0 is at the bottom because y is counted from the top. At a height of 270 a
                // lamp takes 15, of which 3 are the gap.
                pen.Box(0, height - (i + 1) * height / Lamps + 3, width, height / Lamps - 3, 4, lit ? color : color.WithAlpha(0.18f));
            }
        }
    }
}
