namespace Vorn.Project;

/// <summary>Runs the goons, and knows whether one of them stands in the way of what the child wants to use. The towns have none yet.</summary>
public static class NpcBehaviourBrain
{
    public static bool ActivityShouldBeBlockedByGoons(out Transform? goon)
    {
        goon = null;
        return false;
    }
}
