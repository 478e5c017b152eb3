/*
 * Checks how an Animator poses a small figure, calls methods at clip events and moves between
 * states. Walker supplies the controller, and Figure puts it on an entity that has a child called
 * Arm and an Ears component to record the calls. A test sets parameters or plays a state, lets the
 * TestLoop run some frames, and then reads the arm's angle or what was heard. Parameters therefore
 * have to be set before the frames that are to show their effect.
 */
using System.Numerics;

namespace Vorn.Engine.Tests.Animation;

public sealed class AnimatorTests : IDisposable
{
    private readonly TestLoop _test = new();

    public void Dispose() => _test.Dispose();

    private sealed class Ears : Component
    {
        public List<string> Heard { get; } = [];
        public void Footstep() => Heard.Add("step");
        public void Say(string text) => Heard.Add(text);
    }

    /// <summary>
    /// A single key at time 0 holds the arm at one pitch for the whole clip, so the arm's angle
    /// tells directly how much of which clip is mixed in. The bone's name must match the child that
    /// Figure creates.
    /// </summary>
    private static AnimationClip Clip(string name, float pitch, params ClipEvent[] events) => new()
    {
        Name = name,
        Length = 1,
        Loops = true,
        Events = [.. events],
        Keys = [new() { Time = 0, Bones = new() { ["Arm"] = new() { Turn = new(pitch, 0, 0) } } }],
    };

    /// <summary>
    /// The arm is moved to its resting place before the controller is set; the clips only turn it,
    /// so that place has to survive. Ears sits on the Animator's own entity, where clip events
    /// reach its methods by name.
    /// </summary>
    private static (Animator Animator, Transform Arm, Ears Ears) Figure(AnimatorController controller)
    {
        var figure = new Entity("figure");
        var arm = new Entity("Arm", figure.Transform).Transform;
        arm.LocalPosition = Vector3.UnitY;
        var ears = figure.Add<Ears>();
        var animator = figure.Add<Animator>();
        animator.Controller = controller;
        return (animator, arm, ears);
    }

    /// <summary>
    /// Speed 0 gives idle at 0 degrees and Speed 10 gives run at 60. The transition to Wave names
    /// no From and is taken out of Move once the trigger is set.
    /// </summary>
    private static AnimatorController Walker() => new()
    {
        Parameters = new() { ["Speed"] = "0", ["Wave"] = "trigger" },
        Layers =
        [
            new()
            {
                States =
                [
                    new() { Name = "Move", BlendBy = "Speed", Motions = [new() { Clip = Clip("idle", 0), At = 0 }, new() { Clip = Clip("run", 60, new ClipEvent { Time = 0.25f, Call = "Footstep" }), At = 10 }] },
                    new() { Name = "Wave", Tag = "Greeting", Motions = [new() { Clip = Clip("wave", 170, new ClipEvent { Time = 0.1f, Call = "Say", Text = "hello" }) }] },
                ],
                Transitions = [new() { To = "Wave", When = ["Wave"], Fade = 0.2f }, new() { From = ["Wave"], To = "Move", After = 1 }],
            },
        ],
    };

    [Fact]
    public void StatesBlendAndTellWhatHappens()
    {
        var (animator, arm, ears) = Figure(Walker());
        animator.SetFloat("Speed", 5);
        _test.Frames();
        // Speed 5 lies halfway between the motions at 0 and 10, so the pitch is halfway between 0
        // and 60.
        Assert.Equal(30, arm.LocalAngles.X, 0.1f);
        Assert.Equal(Vector3.UnitY, arm.LocalPosition);

        animator.SetFloat("Speed", 10);
        _test.Frames(120);
        // The run clip loops and has its event at 0.25, so it is heard once per pass, here three
        // times.
        Assert.Equal(["step", "step", "step"], ears.Heard);

        ears.Heard.Clear();
        animator.SetTrigger("Wave");
        _test.Frames(6);
        Assert.True(animator.CurrentStateHasTag("Greeting"));
        // W is the cosine of half the angle, so Acos(W) * 360 / PI is the whole turn in degrees.
        // The range shuts out both 60 (run) and 170 (wave): the fade of 0.2 must still be under
        // way.
        Assert.InRange(MathF.Acos(arm.LocalRotation.W) * 360 / MathF.PI, 60.5f, 169.5f);
        Assert.Equal(["hello"], ears.Heard);
        _test.Frames(60);
        Assert.True(animator.CurrentStateIs("Move"));
    }

    /// <summary>An arm that has swung goes straight back to what the rest of the body does.</summary>
    [Fact]
    public void ALayerHandsItsBonesBackWithoutADetour()
    {
        var controller = Walker();
        controller.Layers.Add(new()
        {
            States = [new() { Name = "Free" }, new() { Name = "Swing", Motions = [new() { Clip = Clip("swing", 80) }] }],
            Transitions = [new() { To = "Swing", When = ["Wave"] }, new() { From = ["Swing"], To = "Free", After = 0.5f, Fade = 0.2f }],
        });
        // Without its transitions the lower layer stays in Move, and the trigger Wave moves only
        // the added layer.
        controller.Layers[0].Transitions.Clear();
        var (animator, arm, _) = Figure(controller);
        animator.SetFloat("Speed", 10);
        animator.SetTrigger("Wave");
        _test.Frames(20);
        Assert.Equal(80, arm.LocalAngles.X, 0.1f);
        // The way back leads from the swing's 80 to the 60 of the run below. A least angle of 60
        // shows both that the arm arrived and that it never dipped towards its rest at 0.
        var least = 80f;
        for (var i = 0; i < 40; i++)
        {
            _test.Frames();
            least = MathF.Min(least, arm.LocalAngles.X);
        }
        Assert.Equal(60, least, 0.1f);
    }

    /// <summary>A smile that only one motion has does not stay when the next one begins.</summary>
    [Fact]
    public void ABoneThatNoMotionHoldsAnyMoreGoesBackToItsRest()
    {
        var controller = Walker();
        // A state without motions holds no bone, so nothing in it would overwrite the pitch that
        // Wave leaves behind.
        controller.Layers[0].States.Add(new() { Name = "Still" });
        var (animator, arm, _) = Figure(controller);
        animator.Play("Wave");
        _test.Frames();
        animator.Play("Still");
        _test.Frames();
        Assert.Equal(Quaternion.Identity, arm.LocalRotation);
        // The bone goes back to its rest once and is then let go: an angle set from outside must
        // last through the next frame.
        arm.LocalAngles = new(20, 0, 0);
        _test.Frames();
        Assert.Equal(20, arm.LocalAngles.X, 0.1f);
    }

    /// <summary>Each ride on something new makes the figure look for its parts again, in the middle of a movement.</summary>
    [Fact]
    public void AFigureThatIsBoundAnewManyTimesIsNotBent()
    {
        var (animator, arm, _) = Figure(Walker());
        animator.SetFloat("Speed", 10);
        // Rebind comes while the arm is turned. Were that pose taken for the rest, the error would
        // build up over eight rounds and the final pitch would miss 60.
        for (var i = 0; i < 8; i++)
        {
            _test.Frames(5);
            animator.Rebind();
        }
        _test.Frames();
        Assert.Equal(60, arm.LocalAngles.X, 0.1f);
    }

    [Fact]
    public void UnknownNamesAreToldOnceAndHarmless()
    {
        var (animator, _, _) = Figure(Walker());
        animator.SetFloat("Nothing", 1);
        animator.SetFloat("Nothing", 2);
        animator.Play("Nowhere");
        // Two writes to the same unknown parameter give one line in the log; the filter leaves out
        // whatever is said about Nowhere.
        Assert.Single(_test.Lines, line => line.Message.Contains("Nothing"));
        Assert.Equal(-1, animator.GetLayerIndex("Shake"));
    }
}
