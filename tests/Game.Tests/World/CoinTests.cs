/*
 * Follows coins from the written plan of a town to the purse. The constructor reads a small plan,
 * turns it into spawns in a zone and has the SpawnSystem fill that zone. Play must be used to let
 * time pass, as it hands FrameUpdate to the stage and so moves the spawn system along with the
 * pawn. Unless a test sets TryPickupCurrency, nobody takes the coins.
 */
using Vorn.Project.Spawning;

namespace Vorn.Project.Tests;

/// <summary>What a town lays out for the child, from its lists to the purse.</summary>
public sealed class CoinTests : IDisposable
{
    private readonly PawnStage _stage = new();
    private readonly SpawnSystem _system;
    private int _purse;

    public CoinTests()
    {
        GameHost.OpenContent([Path.Combine(PawnStage.Root, "content")]);
        _system = new(Content.Current.Get<SpawnSystemConfig>("SpawnSystem"), () => _stage.Pawn.WorldPosition, null);
        // The last one would lie in the wall, and where the rows cross only one does.
        var plan = TownReader.Read("Test", ["coins 0,0,14 0,0,26", "coins -4,0,20.4 4,0,20.4", "box -2:2 24:24.8 0:3 plank"]);
        // This solid block repeats the box of the plan: x from -2 to 2, y from 0 to 3, z from 24
        // to 24.8. It has to stand before the zone is filled.
        _stage.Block(new(0, 1.5f, 24.4f), new(4, 3, 0.8f));
        var zone = new Entity("Zone").Add<Zone>();
        TownSpawns.Build(plan, zone.Transform);
        _system.EditorSpawnInArea([zone]);
        Play(0.1f);
    }

    /// <summary>
    /// Searched anew at each use, so the count follows what was taken or came back.
    /// </summary>
    private static List<CurrencyPickup> Coins => [.. FindAll<CurrencyPickup>()];

    public void Dispose()
    {
        _system.Dispose();
        _stage.Dispose();
    }

    private void Play(float seconds) => _stage.Seconds(seconds, _system.FrameUpdate);

    /// <summary>
    /// Starts three short of the lengthwise row and runs along it, then lets go of the stick.
    /// </summary>
    private void RunAlong()
    {
        _stage.Motor.Teleport(new(0, 0, 11), Quaternion.Identity);
        _stage.Push(Vector3.UnitZ);
        Play(2.5f);
        _stage.Push();
    }

    [Fact]
    public void ARowArrivesAsAStreamAndComesBackLater()
    {
        _stage.Pawn.TryPickupCurrency = value => (_purse += value.Amount) > 0;
        Assert.Equal(6, Coins.Count);
        Assert.All(Coins, coin => Assert.All(Coins, other => Assert.True(coin == other || Vector3.Distance(coin.Transform.Position, other.Transform.Position) > 1)));
        RunAlong();
        Assert.InRange(_purse, 4, 6);
        // Every coin is worth one, so purse and coins left must add up to six.
        Assert.Equal(6 - _purse, Coins.Count);

        // Not under the child's nose.
        Play(430);
        Assert.Equal(6 - _purse, Coins.Count);
        _stage.Motor.Teleport(new(0, 0, -20), Quaternion.Identity);
        // A tenth of a second is enough, because the waiting time ran out long before; only the
        // nearness of the child held the coins back.
        Play(0.1f);
        Assert.Equal(6, Coins.Count);
    }

    [Fact]
    public void WhatNobodyTakesHopsAndStays()
    {
        RunAlong();
        Play(1);
        Assert.Equal(6, Coins.Count);
        Assert.All(Coins, coin => Assert.Equal(0.8f, coin.GraphicsTransform.Position.Y, 0.01f));
    }

    [Fact]
    public void WhatIsOnItsWayCountsWhenPlayEnds()
    {
        _stage.Pawn.TryPickupCurrency = value => (_purse += value.Amount) > 0;
        _stage.Motor.Teleport(new(0, 0, 15.2f), Quaternion.Identity);
        // After four steps the coin is already on its way to the child but not yet paid in, which
        // is the gap this test needs.
        _stage.Steps(4);
        Assert.Equal(0, _purse);
        _stage.Pawn.PickupPickupsImmediately();
        Assert.Equal(1, _purse);
    }
}
