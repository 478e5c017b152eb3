namespace Vorn.Engine;

/// <summary>What an animator can do: its parameters and, layer by layer, its states and the ways between them.</summary>
public sealed class AnimatorController : Asset
{
    /// <summary>Parameter names with their first values; a trigger is written as the word "trigger".</summary>
    [Authored] public Dictionary<string, string> Parameters = [];
    [Authored] public List<AnimatorLayer> Layers = [];

    public IEnumerable<AnimationClip> Clips =>
        Layers.SelectMany(layer => layer.States).SelectMany(state => state.Motions).Select(motion => motion.Clip).OfType<AnimationClip>().Distinct();
}

[AuthoredRecord]
public sealed class AnimatorLayer
{
    public string Name = "";
    public float Weight = 1;

    /// <summary>Adds its pose to that of the layers below, instead of taking its place.</summary>
    public bool Adds;

    /// <summary>Only this bone and all that hang from it. Empty for all.</summary>
    public string From = "";

    /// <summary>Begins in the first one.</summary>
    public List<AnimatorState> States = [];

    /// <summary>The first one whose conditions hold is taken; those from any state come first.</summary>
    public List<AnimatorTransition> Transitions = [];
}

[AuthoredRecord]
public sealed class AnimatorState
{
    public string Name = "";
    public string Tag = "";
    public float Speed = 1;

    /// <summary>A float parameter that the speed is multiplied with.</summary>
    public string? SpeedBy;

    /// <summary>A float parameter that blends between the motions, each of which has its place on that scale.</summary>
    public string? BlendBy;

    /// <summary>Beyond the last motion's place it plays faster in proportion: feet keep up with any speed.</summary>
    public bool KeepsPace;

    /// <summary>One clip, or several in ascending places. None holds the resting pose.</summary>
    public List<AnimatorMotion> Motions = [];

    public List<StateBehaviour> Behaviours = [];
}

[AuthoredRecord]
public sealed class AnimatorMotion
{
    public AnimationClip? Clip;
    public float At;
}

[AuthoredRecord]
public sealed class AnimatorTransition
{
    /// <summary>One state or several. None: from any.</summary>
    public List<string> From = [];
    public string To = "";

    /// <summary>All must hold: "Grounded", "!Grounded", "Speed > 2", "AttackIndex == 1" or a trigger's name, which it uses up.</summary>
    public List<string> When = [];

    /// <summary>Seconds from one pose to the other.</summary>
    public float Fade = 0.12f;

    /// <summary>Only once this share of the motion has played.</summary>
    public float After;
}

/// <summary>Code that goes with an animator state. Every animator has copies of its own.</summary>
public abstract class StateBehaviour
{
    public virtual void OnEnter(Animator animator, float speed) { }
    public virtual void OnUpdate(Animator animator, float speed) { }
    public virtual void OnExit(Animator animator, float speed) { }
}
