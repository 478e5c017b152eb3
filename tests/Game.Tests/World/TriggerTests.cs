/*
 * Tests signals from their source, through logic nodes, to receivers that switch something.
 * Listeners write each signal's value into one shared list, and Heard turns it into a string of
 * ones and zeros and empties it, so each check sees only what came since the last. Signals sent by
 * code arrive within the call, while those of volumes need the pawn or a crate to move and the
 * stage to step. Components are given their fields while their entity sleeps and wake only when
 * complete.
 */
using Vorn.Core.Tests;
using Vorn.Project.TriggerSystem;

namespace Vorn.Project.Tests;

/// <summary>Signals on their way from what causes them to what they switch.</summary>
public sealed class TriggerTests : IDisposable
{
    private readonly PawnStage _stage = new();
    private readonly List<bool> _heard = [];

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Private fields are filled in by name before the entity wakes, so whatever the component does
    /// with its input on waking finds it there.
    /// </summary>
    private static T Make<T>(params ReadOnlySpan<(string, object?)> fields) where T : Component, new()
    {
        var entity = new Entity(typeof(T).Name);
        entity.SetActive(false);
        var made = entity.Add<T>().Author(fields);
        entity.SetActive(true);
        return made;
    }

    private static Trigger Code() => Make<Trigger>(("_type", Trigger.TriggerType.CodeEvent));

    /// <summary>
    /// Reading also empties the list, so a second call in a row gives an empty string.
    /// </summary>
    private string Heard()
    {
        var heard = string.Concat(_heard.Select(static value => value ? '1' : '0'));
        _heard.Clear();
        return heard;
    }

    /// <summary>
    /// And with "0101": the first input comes on (0), the second joins it (1), the first goes off
    /// (0), then the second (0). Xor means an odd number of inputs on, so three at once give 1.
    /// Passthrough sends on each signal as it comes. Not with two inputs says nothing at all, and
    /// And with a single input never comes on.
    /// </summary>
    [Theory]
    // Each digit is the input that sends next; each sends on and off by turns.
    [InlineData("And", 2, "0101", "0100")]
    [InlineData("Or", 2, "0101", "1110")]
    [InlineData("Xor", 3, "0120", "1010")]
    [InlineData("Nand", 2, "010", "101")]
    [InlineData("Not", 1, "00", "01")]
    [InlineData("Not", 2, "01", "")]
    [InlineData("Passthrough", 2, "010", "110")]
    [InlineData("And", 1, "00", "00")]
    public void NodesCombineWhatTheirInputsSaidLast(string type, int inputs, string sent, string expected)
    {
        var sources = Enumerable.Range(0, inputs).Select(static _ => Code()).ToList();
        // The node's field holds a list of the base type, and a list of triggers can't stand in
        // for one, so a new list is made.
        var node = Make<TriggerLogicNode>(("_nodeType", Enum.Parse<TriggerLogicNode.TriggerLogicNodeType>(type)), ("_inputs", sources.ToList<TriggerBase>()));
        node.SubscribeToTrigger(signal => _heard.Add(signal.Value));
        foreach (var input in sent)
            sources[input - '0'].EmitTrigger();
        Assert.Equal(expected, Heard());
    }

    [Fact]
    public void SwitchesBeginAsTheyAreToldAndFlipFromThere()
    {
        // The first digit is the collider after startup, the others its state after each of three
        // signals. Disabled begins at 0 and flips each time. Ignore leaves the collider on as it
        // was made, and it is expected to go off only at the third signal. AlwaysFalse switches it
        // off and keeps it off.
        var source = Code();
        foreach (var (startup, handling, expected) in new[]
        {
            (TriggerSystem.Receivers.StartupState.Disabled, TriggerReceiverBase.SignalValueHandlingType.Toggle, "0101"),
            (TriggerSystem.Receivers.StartupState.Ignore, TriggerReceiverBase.SignalValueHandlingType.Toggle, "1110"),
            (TriggerSystem.Receivers.StartupState.Enabled, TriggerReceiverBase.SignalValueHandlingType.AlwaysFalse, "1000"),
        })
        {
            var collider = new Entity("Door").Add<BoxCollider>();
            Make<TriggerSystem.Receivers.ColliderActivationReceiver>(("_input", source), ("_collider", collider), ("_startupState", startup), ("signalValueHandlingType", handling));
            // The startup state must have been applied before the first digit is noted.
            _stage.Steps(1);
            _heard.Add(collider.Enabled);
            for (var i = 0; i < 3; i++)
            {
                // The signal is always true, so any change comes from how the receiver handles it.
                source.EmitTriggerWithSignal(TriggerEventSignal.ByCode(true));
                _heard.Add(collider.Enabled);
            }
            Assert.Equal(expected, Heard());
        }
    }

    [Fact]
    public void AVolumeHearsWhomItWantsWhenItWants()
    {
        // A visit gives 1 on coming and 0 on leaving. OnlyOnce and the delay are given two visits
        // and still send a single 1, the delay of 30 seconds outlasting both. With the override
        // switched on, coming and leaving carry the same value, here 0.
        Assert.Equal("10", ComeAndGo(("_triggerEventType", Trigger.TriggerEventType.Everything)));
        Assert.Equal("1", ComeAndGo(("_triggerModifier", Trigger.TriggerModifier.OnlyOnce)));
        Assert.Equal("", ComeAndGo(("_triggerFilter", Trigger.TriggerFilter.EnemyNPC)));
        Assert.Equal("", ComeAndGo(("_triggerNameFilter", "Somebody")));
        Assert.Equal("10", ComeAndGo(("_triggerNameFilter", "Pawn")));
        Assert.Equal("1", ComeAndGo(("_delayInSeconds", 30f)));
        Assert.Equal("00", ComeAndGo(("_overrideEventSignalValue", true)));

        string ComeAndGo((string, object?) field)
        {
            var volume = new Entity("Volume");
            volume.SetActive(false);
            volume.Add<BoxCollider>().IsTrigger = true;
            var trigger = volume.Add<Trigger>().Author(field);
            trigger.SubscribeToTrigger(signal => _heard.Add(signal.Value));
            volume.SetActive(true);
            // The pawn stands inside at 0 and outside at 5; only the fields that hold back later
            // signals need the second round.
            foreach (var z in new[] { 0f, 5, 0, 5 }.Take(field.Item1 is "_triggerModifier" or "_delayInSeconds" ? 4 : 2))
            {
                _stage.Motor.Teleport(new(0, 0, z), Quaternion.Identity);
                _stage.Steps(3);
            }
            // The volume goes before the next call puts another in the same place, and anything it
            // sent on its way out would still be in the result.
            Destroy(volume);
            _stage.Steps(1);
            return Heard();
        }
    }

    [Fact]
    public void APlateComesUpWhenTheLastHasGoneHoweverItWent()
    {
        var plate = new Entity("Plate");
        plate.SetActive(false);
        var area = plate.Add<BoxCollider>();
        (area.IsTrigger, area.Size) = (true, new(4, 1, 4));
        var trigger = plate.Add<Trigger>().Author(("_memorizedTriggerActivationFunction", new MemorizedTriggerActivationFunction { Enabled = true }));
        trigger.SubscribeToTrigger(signal => _heard.Add(signal.Value));
        plate.SetActive(true);
        var crate = new Entity("Crate");
        crate.Transform.Position = new(1, 0.5f, 0);
        crate.Add<BoxCollider>();
        crate.Add<Body>();
        // Pawn and crate are both on the plate now, which makes two signals. The pawn's leaving
        // makes the third, and it is still true because the crate remains.
        _stage.Steps(5);
        // The plate reaches 2 from its middle, so 8 is well clear of it.
        _stage.Motor.Teleport(new(0, 0, 8), Quaternion.Identity);
        _stage.Steps(5);
        Assert.Equal("111", Heard());

        // Nobody steps down: it breaks.
        Destroy(crate);
        _stage.Steps(5);
        Assert.Equal("0", Heard());
    }
}
