namespace Vorn.Project.Tests;

public sealed class CoinTests : IDisposable
{
    private readonly PawnStage _stage = new();
    private readonly TownPlan _plan = new() { Name = "Test" };

    public CoinTests() => _plan.Coins.Add(new("coins", "", [new(0, 0, 4), new(0, 0, 16)]));

    public void Dispose() => _stage.Dispose();

    private Entity Lay()
    {
        var town = new Entity("Town");
        TownCoins.Build(_plan, town.Transform);
        return town;
    }

    private void RunAlong()
    {
        _stage.Motor.Teleport(new(0, 0, 0), Quaternion.Identity);
        _stage.Push(Vector3.UnitZ);
        _stage.Seconds(2.5f);
        _stage.Push();
    }

    [Fact]
    public void ARowArrivesAsAStreamAndStaysAwayForAWhile()
    {
        var purse = 0;
        _stage.Pawn.TryPickupCurrency = value => (purse += value.Amount) > 0;
        var town = Lay();
        Assert.Equal(5, FindAll<CurrencyPickup>().Count());
        RunAlong();
        Assert.Equal(5, purse);
        Assert.Empty(FindAll<CurrencyPickup>());

        // The child goes and comes back.
        Destroy(town);
        _stage.Steps(1);
        Lay();
        Assert.Empty(FindAll<CurrencyPickup>());
    }

    [Fact]
    public void WhatNobodyTakesHopsAndStays()
    {
        Lay();
        RunAlong();
        _stage.Seconds(1);
        Assert.Equal(5, FindAll<CurrencyPickup>().Count());
        Assert.All(FindAll<CurrencyPickup>(), coin => Assert.Equal(0.8f, coin.GraphicsTransform.Position.Y, 0.01f));
    }

    [Fact]
    public void WhatIsOnItsWayCountsWhenPlayEnds()
    {
        var purse = 0;
        _stage.Pawn.TryPickupCurrency = value => (purse += value.Amount) > 0;
        Lay();
        _stage.Motor.Teleport(new(0, 0, 5.2f), Quaternion.Identity);
        _stage.Steps(4);
        Assert.Equal(0, purse);
        _stage.Pawn.PickupPickupsImmediately();
        Assert.Equal(1, purse);
    }
}
