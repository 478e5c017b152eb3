using System.Numerics;

namespace Vorn.Engine;

/// <summary>A follower that says whether it can go before it goes.</summary>
public sealed class NavigationAgent : PathFollower
{
    /// <summary>So far from the ground somebody still counts as standing on it.</summary>
    private const float Reach = 1;

    public bool IsOnMesh => Navigation.Nearest(Transform.Position) is { } node && Vector3.Distance(node.Position, Transform.Position) < Reach;

    /// <summary>False for a place far from any ground; the old way is then kept.</summary>
    public bool SetDestination(Vector3 place)
    {
        if (!IsOnMesh || Navigation.Nearest(place) is not { } node || Vector3.Distance(node.Position, place) >= Reach)
            return false;
        Destination = place;
        return true;
    }

    /// <summary>At once, without a way.</summary>
    public bool Warp(Vector3 place)
    {
        if (Navigation.Nearest(place) is not { } node)
            return false;
        Teleport(node.Position);
        return true;
    }
}
