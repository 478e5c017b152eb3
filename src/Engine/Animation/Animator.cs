/*
 * Turns a controller's layers into one pose per frame. Setting the controller runs Reset, which
 * loads the first parameter values and makes an AnimatorPlayer for each layer that has states.
 * Callers then change values and triggers, which the players read back through GetFloat,
 * HasTrigger and TakeTrigger. AnimationSystem calls Advance while the component is enabled: it
 * moves each player on, lays the poses over one another in layer order and gives the result to the
 * Rig. PrepareRig makes the Rig on first need, and Hold suspends the states in favour of one fixed
 * clip pose.
 */
using System.Collections.Concurrent;
using System.Globalization;

namespace Vorn.Engine;

/// <summary>
/// Poses the bones below its entity by the states of its controller. Clips call operations by name
/// on the other components of the entity.
/// </summary>
public sealed class Animator : Component
{
    private readonly Dictionary<string, float> _values = [];
    private readonly HashSet<string> _triggers = [];
    private readonly HashSet<string> _warned = [];
    private AnimatorController? _controller;
    private AnimatorPlayer[] _layers = [];
    private PosedBone[] _pose = [];
    private PosedBone[] _layerPose = [];
    /// <summary>
    /// While this is set, Advance does nothing, so neither states nor parameters move on. Play and
    /// a change of controller clear it.
    /// </summary>
    private (AnimationClip Clip, float Time)? _held;

    [Authored]
    public AnimatorController? Controller
    {
        get => _controller;
        set
        {
            // Setting the same controller again keeps the running states and values. The layer
            // check lets the setter through as long as there are no players.
            if (_controller == value && _layers.Length > 0)
                return;
            _controller = value;
            Reset();
        }
    }

    [Authored] public float Speed { get; set; } = 1;

    internal Rig? Rig { get; private set; }

    public bool HasController => _controller != null;

    public IEnumerable<string> ParameterNames => _controller?.Parameters.Keys ?? Enumerable.Empty<string>();

    public static int Hash(string name) => Names.Hash(name);

    public void SetFloat(string name, float value) => Set(name, value);
    public void SetInt(string name, int value) => Set(name, value);
    public void SetBool(string name, bool value) => Set(name, value ? 1 : 0);

    public void SetTrigger(string name)
    {
        // A trigger must be among the controller's parameters. It stays set until a transition
        // uses it up, ResetTrigger removes it or the controller changes.
        if (IsKnown(name))
            _triggers.Add(name);
    }

    public void ResetTrigger(string name) => _triggers.Remove(name);

    public void SetFloat(int hash, float value) => Set(Names.Of(hash), value);
    public void SetInt(int hash, int value) => Set(Names.Of(hash), value);
    public void SetBool(int hash, bool value) => Set(Names.Of(hash), value ? 1 : 0);
    public void SetTrigger(int hash) => SetTrigger(Names.Of(hash));

    public float GetFloat(string name) => _values.GetValueOrDefault(name);
    public int GetInt(string name) => (int)GetFloat(name);
    public bool GetBool(string name) => GetFloat(name) != 0;

    /// <summary>-1 when there is none of that name.</summary>
    public int GetLayerIndex(string name) => _controller?.Layers.FindIndex(layer => layer.Name == name) ?? -1;

    public void SetLayerWeight(int layer, float weight)
    {
        if (layer >= 0 && layer < _layers.Length)
            _layers[layer].Weight = weight;
    }

    public float GetLayerWeight(int layer) => layer >= 0 && layer < _layers.Length ? _layers[layer].Weight : 0;

    /// <summary>Goes to a state at once.</summary>
    public void Play(string state, int layer = 0, float time = 0)
    {
        // The hold ends even when the layer has no state of that name.
        _held = null;
        if (layer < _layers.Length && !_layers[layer].Play(state, time))
            WarnOnce(state, "state");
    }

    public string CurrentState => _layers.Length > 0 ? _layers[0].State.Name : "";

    public bool CurrentStateIs(string name) => CurrentState == name;

    /// <summary>On any layer.</summary>
    public bool CurrentStateHasTag(string tag)
    {
        foreach (var layer in _layers)
            if (layer.State.Tag == tag)
                return true;
        return false;
    }

    /// <summary>Share of the current motion that has played; above 1 in later rounds of a loop.</summary>
    public float CurrentStateProgress => _layers.Length > 0 ? _layers[0].Progress : 0;

    /// <summary>Stands still at one moment of a clip until the next <see cref="Play"/>.</summary>
    public void Hold(AnimationClip clip, float time)
    {
        _held = (clip, time);
        Sample(clip, time);
    }

    /// <summary>Puts the bones into a clip's pose now, without a change of state.</summary>
    public void Sample(AnimationClip clip, float time)
    {
        // PrepareRig must come first, since it gives the pose buffer its size. With a controller
        // and no hold, the next Advance overwrites this pose.
        PrepareRig();
        Array.Fill(_pose, PosedBone.Rest);
        Rig!.Sample(clip, time, _pose);
        Rig.Apply(_pose);
    }

    /// <summary>Looks for the bones anew, after parts below were exchanged.</summary>
    public void Rebind()
    {
        // Dropping the Rig makes the next PrepareRig search the bones again, resize the buffers
        // and have each layer learn its bone list anew. A held clip is posed here because Advance
        // would not do it.
        Rig?.Release();
        Rig = null;
        if (_held is var (clip, time))
            Sample(clip, time);
    }

    protected internal override void OnEnabled() => GameLoop.Current.Get<AnimationSystem>().Add(this);

    protected internal override void OnDisabled() => GameLoop.Current.Get<AnimationSystem>().Remove(this);

    internal void Advance(float seconds)
    {
        if (_held != null || _controller == null)
            return;
        PrepareRig();
        // Starting from rest each frame lets a bone return to its resting pose once no layer moves
        // it; nothing carries over from the last frame.
        Array.Fill(_pose, PosedBone.Rest);
        foreach (var layer in _layers)
        {
            // Comes before the weight check, so a layer of weight zero still changes states, uses
            // up triggers and raises clip events; only its pose is left out.
            layer.Advance(seconds * Speed);
            if (layer.Weight <= 0)
                continue;
            Array.Fill(_layerPose, PosedBone.Rest);
            layer.Pose(_layerPose);
            // Bones with no weight in this layer's pose, or outside its bone list, keep what the
            // layers below gave them. A layer weight of 0.5 and a bone weight of 0.8 mix at 0.4.
            for (var i = 0; i < _pose.Length; i++)
                if (_layerPose[i].Weight > 0 && layer.Bones?[i] != false)
                {
                    var weight = layer.Weight * _layerPose[i].Weight;
                    _pose[i] = layer.Adds ? _pose[i].Plus(_layerPose[i], weight) : PosedBone.Mix(_pose[i], _layerPose[i], weight);
                }
        }
        Rig!.Apply(_pose);
    }

    internal bool TakeTrigger(string name) => _triggers.Remove(name);
    internal bool HasTrigger(string name) => _triggers.Contains(name);

    private void PrepareRig()
    {
        if (Rig != null)
            return;
        Rig = new(Entity);
        _pose = new PosedBone[Rig.Count];
        _layerPose = new PosedBone[Rig.Count];
        foreach (var layer in _layers)
            layer.Learn(Rig);
    }

    private void Reset()
    {
        _values.Clear();
        _triggers.Clear();
        _held = null;
        // Every parameter gets an entry, which IsKnown relies on: "true" becomes 1, "2.5" becomes
        // 2.5, and words that are no number, such as "trigger" or "false", become 0.
        foreach (var (name, first) in _controller?.Parameters ?? [])
            _values[name] = first == "true" ? 1 : float.TryParse(first, CultureInfo.InvariantCulture, out var number) ? number : 0;
        // AnimatorPlayer begins in the first state of its layer, so a layer without states cannot
        // have one.
        _layers = [.. (_controller?.Layers ?? []).Where(layer => layer.States.Count > 0).Select(layer => new AnimatorPlayer(this, layer))];
        // With a Rig already there, PrepareRig returns early, so the new players must learn their
        // bones here.
        if (Rig != null)
            foreach (var layer in _layers)
                layer.Learn(Rig);
    }

    private void Set(string name, float value)
    {
        if (IsKnown(name))
            _values[name] = value;
    }

    private bool IsKnown(string name)
    {
        // The entries made by Reset are the list of valid names. Without a controller, unknown
        // names are dropped silently.
        if (_values.ContainsKey(name))
            return true;
        if (_controller != null)
            WarnOnce(name, "parameter");
        return false;
    }

    private void WarnOnce(string name, string what)
    {
        // One warning per name and animator, as a setter called in each frame would otherwise
        // flood the log.
        if (_warned.Add(name))
            Log.Warning($"Animator of {Name} has no {what} {name}.", this);
    }

    /// <summary>Names by number, for callers that set the same parameter in every step.</summary>
    private static class Names
    {
        private static readonly ConcurrentDictionary<int, string> Known = [];

        public static int Hash(string name)
        {
            // Computed by hand because the built-in string hash differs from one process to the
            // next. Overflow wraps. For "a" it gives 17 * 31 + 97 = 624.
            var hash = 17;
            foreach (var letter in name)
                hash = unchecked(hash * 31 + letter);
            Known.GetOrAdd(hash, name);
            return hash;
        }

        /// <summary>
        /// Only numbers that Hash has given out in this process lead back to their names.
        /// </summary>
        public static string Of(int hash) => Known.GetValueOrDefault(hash, "");
    }
}
