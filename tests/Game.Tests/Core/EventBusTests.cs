/*
 * Checks who hears a raised event, in which order, and what happens when listeners change between
 * raises or during one. First and Second write to one list, whose order is the order of the calls.
 */
namespace Vorn.Core.Tests;

public sealed class EventBusTests : GameTest
{
    private readonly record struct Rang(int Times) : IGameEvent;

    private readonly List<string> _heard = [];

    private void First(Rang rang) => _heard.Add($"first {rang.Times}");

    private void Second(Rang rang) => _heard.Add($"second {rang.Times}");

    [Fact]
    public void ListenersComeAndGoAsPromised()
    {
        var bell = GameEventChannel<Rang>.Instance;
        bell.AddListener(First);
        bell.AddListener(First);
        bell.AddListener(Second);
        // Two adds and one removal leave First in place once, still ahead of Second.
        bell.RemoveListener(First);
        new Rang(1).Raise();
        Assert.Equal(["first 1", "second 1"], _heard);

        // Removed, then added again before the next raise: it stays, once, at the end.
        bell.RemoveListener(First);
        bell.AddListener(First);
        _heard.Clear();
        new Rang(2).Raise();
        Assert.Equal(["second 2", "first 2"], _heard);

        // This drops all listeners: the third raise adds nothing to the two entries and is logged
        // instead.
        GameEventManager.RunOnStart();
        new Rang(3).Raise();
        Assert.Equal(2, _heard.Count);
        Assert.Contains(Lines, line => line.Message == $"GameEvents: {typeof(Rang).FullName} raised with no listeners");
    }

    [Fact]
    public void ARaiseMeetsWhatListenersChangeMeanwhile()
    {
        var bell = GameEventChannel<Rang>.Instance;
        // A listener removed during a raise is still called in that raise, and one added during it
        // is called as well, at the end.
        bell.AddListener(rang =>
        {
            bell.RemoveListener(Second);
            bell.AddListener(First);
        });
        bell.AddListener(Second);
        new Rang(1).Raise();
        Assert.Equal(["second 1", "first 1"], _heard);
    }
}
