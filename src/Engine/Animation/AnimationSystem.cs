/*
 * Holds the enabled animators and clip players in two lists and advances them once in each Animate
 * phase, animators first. Components join when enabled and leave when disabled; leaving only
 * blanks their slot, and the next Run drops the blanks before it walks the lists.
 */
namespace Vorn.Engine;

/// <summary>Advances all animators and clip players after the frame's updates, before the late ones.</summary>
internal sealed class AnimationSystem
{
    private readonly List<Animator?> _animators = [];
    private readonly List<ClipPlayer?> _players = [];

    public AnimationSystem() => GameLoop.Current.Add(Phase.Animate, Run);

    public void Add(Animator animator) => _animators.Add(animator);
    public void Add(ClipPlayer player) => _players.Add(player);
    public void Remove(Animator animator) => Clear(_animators, animator);
    public void Remove(ClipPlayer player) => Clear(_players, player);

    private static void Clear<T>(List<T?> list, T item) where T : class
    {
        // Blanking keeps the indices steady, so nobody is skipped when a clip event or state
        // behaviour disables a component while Run is walking the list.
        var at = list.IndexOf(item);
        if (at >= 0)
            list[at] = null;
    }

    private void Run()
    {
        _animators.RemoveAll(static animator => animator == null);
        _players.RemoveAll(static player => player == null);
        // Count is read anew in each round, so an animator added during the walk still advances in
        // this frame.
        for (var i = 0; i < _animators.Count; i++)
            if (_animators[i] is { } animator)
                Guard.Call(animator, static one => one.Advance(Time.Delta));
        for (var i = 0; i < _players.Count; i++)
            if (_players[i] is { } player)
                Guard.Call(player, static one => one.Advance(Time.Delta));
    }
}
