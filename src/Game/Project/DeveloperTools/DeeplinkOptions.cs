/*
 * Hands the deeplink handler a sign-in, parent-to-child or school token link on demand, and flips
 * the debug block. It keeps no state: the flag lives in the blocker, so the log line reads back
 * the value that now holds there.
 */
namespace Vorn.Project;

/// <summary>Links that nobody has to send.</summary>
public sealed class DeeplinkOptions(LoginDeeplinkHandler handler, DeeplinkBlocker blocker)
{
    private const string kDeeplinkTesting = "X Deeplinking";

    [Option(Category = kDeeplinkTesting)] public void Debug_Trigger_Clever_Sign_In_Deeplink() => handler.DebugTriggerCleverDeeplink();
    [Option(Category = kDeeplinkTesting)] public void Debug_Trigger_Parent_To_Child_Deeplink() => handler.DebugTriggerParentToChildDeeplink();
    [Option(Category = kDeeplinkTesting)] public void Debug_Trigger_School_Auth_Token_Sign_In() => handler.DebugTriggerSchoolAuthTokenSignIn();

    [Option(Category = kDeeplinkTesting)]
    public void Debug_Toggle_Deeplink_Block()
    {
        blocker.IsDebugBlocking = !blocker.IsDebugBlocking;
        Log.Info($"Debug deeplink blocking is now {blocker.IsDebugBlocking}");
    }
}
