/*
 * Registers things with a CullSystem, moves them or turns the camera, and checks after some frames
 * which are active. The camera is made in the constructor, before any system, and stays at the
 * origin looking along positive Z. Registration applies each thing's State at once; view and
 * distance have their say in the frames that follow.
 */
namespace Vorn.Core.Tests;

public sealed class CullSystemTests : GameTest
{
    private readonly Camera _camera;

    public CullSystemTests() => _camera = new Entity("camera").Add<Camera>();

    private static (Entity Thing, CullingData Data) Thing(Vector3 at, CullMethod method, CullState state, float radius = 1)
    {
        var thing = new Entity("thing");
        thing.Transform.Position = at;
        return (thing, new() { ObjectToCull = thing, CullMethod = method, State = state, Radius = radius, Type = CullType.Dynamic });
    }

    [Fact]
    public void TheViewDecidesAndComesBack()
    {
        var (ahead, aheadData) = Thing(new(0, 0, 20), CullMethod.Frustrum, CullState.Disabled);
        var (behind, behindData) = Thing(new(0, 0, -20), CullMethod.Frustrum, CullState.Enabled);
        var system = new Entity("culling").Add<CullSystem>();
        system.AddToCullingGroup([aheadData, behindData]);
        // No frame has run yet: this is the State of each alone, whatever the camera sees.
        Assert.Equal((false, true), (ahead.Active, behind.Active));
        Frames(2);
        // Out of view from the start: it stays until it has been seen once and lost again.
        Assert.Equal((true, true), (ahead.Active, behind.Active));

        // Another registration sets all back to their beginning; what is in view shows itself again.
        system.AddToCullingGroup([Thing(new(5, 0, 20), CullMethod.Frustrum, CullState.Enabled).Data]);
        Frames(2);
        Assert.True(ahead.Active);

        // Half a turn loses the thing ahead and brings the one behind into view. Turning back then
        // loses that one too, and having been seen once it now goes off.
        _camera.Transform.Rotation = Angles.ToRotation(0, 180, 0);
        Frames();
        Assert.False(ahead.Active);
        _camera.Transform.Rotation = Quaternion.Identity;
        Frames();
        Assert.Equal((true, false), (ahead.Active, behind.Active));
    }

    [Fact]
    public void DistanceFollowsMovingThingsAndForgetsRemovedOnes()
    {
        // For this method Radius is the reach from the camera: 29.9 is inside, and exactly 30 is
        // already outside.
        var (thing, data) = Thing(new(29.9f, 0, 0), CullMethod.Distance, CullState.Enabled, radius: 30);
        var system = new Entity("culling").Add<CullSystem>();
        system.AddToCullingGroup([data]);
        Frames(30);
        Assert.True(thing.Active);
        thing.Transform.Position = new(30, 0, 0);
        Frames(30);
        Assert.False(thing.Active);

        system.RemoveFromCullingGroup([data]);
        thing.SetActive(false);
        // At the origin it would be well in reach, so staying off shows that the system has let go
        // of it.
        thing.Transform.Position = Vector3.Zero;
        Frames(30);
        Assert.False(thing.Active);
    }

    [Fact]
    public void WhatIsSwitchedOffMayTakeItsOwnThingsOut()
    {
        var system = new Entity("culling").Add<CullSystem>();
        var (house, houseData) = Thing(new(0, 0, 20), CullMethod.Frustrum, CullState.Disabled);
        var (lamp, lampData) = Thing(new(1, 0, 20), CullMethod.Frustrum, CullState.Enabled);
        // The house starts as Disabled, so registering it runs OnDisabled, which takes the lamp
        // out while the system is still busy with its things. That must neither throw nor upset
        // the others.
        house.Add<Tenant>().Things = [lampData];
        system.AddToCullingGroup([houseData, lampData]);
        Frames(2);
        Assert.Equal((true, true), (house.Active, lamp.Active));

        // A registration sets all back to their beginning: the house goes off, and its tenant with it.
        system.AddToCullingGroup([Thing(new(5, 0, 20), CullMethod.Frustrum, CullState.Enabled).Data]);
        Assert.False(house.Active);
        Frames(2);
        Assert.Equal((true, true), (house.Active, lamp.Active));
    }

    private sealed class Tenant : Component
    {
        public CullingData[] Things = [];

        /// <summary>
        /// Needs a living CullSystem, so the test creates one before the house can go off.
        /// </summary>
        protected override void OnDisabled() => CullSystem.Instance!.RemoveFromCullingGroup(Things);
    }
}
