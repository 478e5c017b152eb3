/*
 * Draws a slot by weight each time the state is entered and writes its number to a float parameter
 * of the animator.
 */
namespace Vorn.Project;

/// <summary>Picks one of several clips by weight, and not the same twice in a row.</summary>
public sealed class OnStateEnterRandomInt : StateBehaviour
{
    [Authored] private string _parameter = "";
    [Authored] private int _clipsCount;

    /// <summary>Slots that are not listed weigh 1.</summary>
    [Authored] private ClipWeight[] _weights = [];
    [Authored] private bool _doNotRepeat = true;

    private int[]? _blendTreeWeights;
    private int _lastIndex;

    public override void OnEnter(Animator animator, float speed)
    {
        // Built on the first entry and kept, so later changes to the authored weights have no
        // effect.
        var weights = _blendTreeWeights ??= Weights();
        var left = weights.Sum();
        if (left <= 0)
            return;
        left = RandomUtilities.Range(0, left);
        var index = 0;
        // Walks through the weights until the draw is used up. With weights 1, 3, 1 a draw of 0
        // gives slot 0, draws 1 to 3 give slot 1 and 4 gives slot 2.
        while ((left -= weights[index]) >= 0)
            index++;
        // A repeat moves on to the next slot, and from the last one round to slot 0.
        if (_doNotRepeat && index == _lastIndex && weights[index = (index + 1) % weights.Length] == 0)
            index = 0;
        animator.SetFloat(_parameter, _lastIndex = index);
    }

    private int[] Weights()
    {
        var weights = new int[_clipsCount];
        Array.Fill(weights, 1);
        foreach (var weight in _weights)
            weights[weight.SlotIndex] = weight.Weight;
        return weights;
    }

    [AuthoredRecord]
    public sealed class ClipWeight
    {
        public int SlotIndex;
        public int Weight;
    }
}
