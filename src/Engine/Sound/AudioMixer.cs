/*
 * Turns authored group levels, snapshot blends and code-set parameters into the gain, cutoff and
 * ducking send of each group's bus. OnLoaded links groups and snapshots to their mixer and sets
 * the starting levels, so it has to run before a blend or an update. SetFloat and Blend only store
 * what is wanted and hand the mixer to Sound.Use; Update then works out the values and writes them
 * to the buses. Connect sets how the buses hang together, apart from those values.
 */
namespace Vorn.Engine;

public enum MixerProperty { Volume, Cutoff, DuckingSend }

/// <summary>A knob of one group that code turns by name.</summary>
[AuthoredRecord]
public sealed class ExposedParameter
{
    public string Name = "";
    public MixerGroup? Group;
    public MixerProperty Property;
    /// <summary>Decibels, or hertz for a cutoff.</summary>
    public float Value;
}

/// <summary>A tree of groups with exposed parameters, which code sets, and snapshots, which it blends between.</summary>
public sealed class AudioMixer : Asset
{
    /// <summary>
    /// Levels at the start of the blend, matched to Groups by index.
    /// </summary>
    private GroupLevels[] _from = [];
    private MixerSnapshot? _goal;
    private double _blendSince;
    private float _blendSeconds;

    [Authored] public MixerGroup[] Groups { get; private set; } = [];
    [Authored] public ExposedParameter[] Parameters { get; private set; } = [];
    [Authored] public MixerSnapshot[] Snapshots { get; private set; } = [];

    public static AudioMixer Create(MixerGroup[] groups, ExposedParameter[]? parameters = null, MixerSnapshot[]? snapshots = null)
    {
        var mixer = new AudioMixer { Groups = groups, Parameters = parameters ?? [], Snapshots = snapshots ?? [] };
        // A mixer built in code needs the same links and starting levels as a loaded one.
        mixer.OnLoaded();
        return mixer;
    }

    protected internal override void OnLoaded()
    {
        foreach (var group in Groups)
        {
            group.Mixer = this;
            group.Levels = new(group.Volume, group.Cutoff);
        }
        foreach (var snapshot in Snapshots)
            snapshot.Mixer = this;
    }

    public IEnumerable<MixerGroup> FindGroups(string name) => Groups.Where(group => group.Name == name);

    public MixerSnapshot? FindSnapshot(string name) => Array.Find(Snapshots, snapshot => snapshot.Name == name);

    /// <summary>For checks of names in texts: a sentence for the designer when no parameter has the name.</summary>
    public string? FindFault(string parameter) =>
        Find(parameter) != null ? null : $"{Name} has no parameter {parameter}{Spelling.Suggest(parameter, Parameters.Select(static known => known.Name))}.";

    /// <summary>False when no parameter has the name.</summary>
    public bool TryGetFloat(string name, out float value)
    {
        var parameter = Find(name);
        // A missing parameter gives 0, which is also a valid value, so only the result tells the
        // two apart.
        value = parameter?.Value ?? 0;
        return parameter != null;
    }

    /// <inheritdoc cref="TryGetFloat"/>
    public bool SetFloat(string name, float value)
    {
        if (Find(name) is not { } parameter)
            return false;
        parameter.Value = value;
        Sound.Use(this);
        return true;
    }

    private ExposedParameter? Find(string name)
    {
        // With duplicate names the first one wins, for reading and setting alike.
        foreach (var parameter in Parameters)
            if (parameter.Name == name)
                return parameter;
        return null;
    }

    internal void Blend(MixerSnapshot goal, float seconds)
    {
        Sound.Use(this);
        // Starts from the present levels, so a blend that interrupts another goes on from where
        // that one stood.
        _from = [.. Groups.Select(group => group.Levels)];
        (_goal, _blendSince, _blendSeconds) = (goal, Time.RealNow, seconds);
    }

    /// <summary>Turns the knobs of the buses to what holds in this frame.</summary>
    internal void Update()
    {
        // Half a second into a two-second blend gives 0.25. A length of zero or less skips the
        // division and lands on the goal at once.
        var share = _blendSeconds <= 0 ? 1 : (float)Math.Clamp((Time.RealNow - _blendSince) / _blendSeconds, 0, 1);
        for (var i = 0; i < Groups.Length; i++)
        {
            var group = Groups[i];
            if (_goal != null)
                group.Levels = _from[i].Toward(_goal.For(group), share);
            // Parameters change these copies only; written back to Levels, a volume offset would
            // add up frame after frame.
            var (volume, cutoff, send) = (group.Levels.Volume, group.Levels.Cutoff, group.DuckingSend);
            foreach (var parameter in Parameters)
                if (parameter.Group == group)
                    switch (parameter.Property)
                    {
                        case MixerProperty.Volume:
                            // Volume is an offset in decibels: a level of -6 with a parameter of
                            // -4 gives -10.
                            volume += parameter.Value;
                            break;
                        case MixerProperty.Cutoff:
                            // The lower cutoff wins, so a parameter can't open a group further
                            // than its level does.
                            cutoff = Math.Min(cutoff, parameter.Value);
                            break;
                        case MixerProperty.DuckingSend:
                            // Replaces the group's own send; of several such parameters the last
                            // one holds.
                            send = parameter.Value;
                            break;
                    }
            var bus = group.Bus;
            bus.Gain = SoundMixer.FromDecibels(volume);
            bus.Cutoff = cutoff;
            bus.DuckingSend = SoundMixer.FromDecibels(send);
        }
        // Dropped only after the goal's levels were applied; the groups keep them from here on.
        if (share >= 1)
            _goal = null;
    }

    /// <summary>A blend of an earlier loop's clock is over.</summary>
    internal void Settle() => _blendSeconds = 0;

    /// <summary>
    /// Runs lazily: a bus is wired only when the caller's enumeration reaches it.
    /// </summary>
    internal IEnumerable<Bus> Connect()
    {
        foreach (var group in Groups)
        {
            group.Bus.Above = group.Parent?.Bus;
            group.Bus.DuckedBy = group.DuckedBy?.Bus;
            group.Bus.LeastDuck = SoundMixer.FromDecibels(-group.DuckingDepth);
            yield return group.Bus;
        }
    }
}
