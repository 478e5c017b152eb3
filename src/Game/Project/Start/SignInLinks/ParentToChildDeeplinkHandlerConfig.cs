/*
 * Holds the link kind and parameter names that ParentToChildDeeplinkHandler writes and
 * LoginDeeplinkHandler reads, so the parent's and the child's device must agree on them.
 */
namespace Vorn.Project;

public sealed class ParentToChildDeeplinkHandlerConfig : Asset
{
    [Authored] public string DeeplinkContentKey = "parent-to-child-deeplink";
    [Authored] public bool Available;
    [Authored] public string AccessTokenName = "query_token";
    [Authored] public string ChildProfileQueryTokenName = "profile_index";
    [Authored] public string AccountGuidTokenName = "account_guid";
    [Authored] public DeeplinkSharingView DeeplinkSharingView = null!;
}
