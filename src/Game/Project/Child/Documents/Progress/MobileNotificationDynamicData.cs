/*
 * Holds a list of reminder records to be stored with the child's progress.
 */
namespace Vorn.Project.Storage;

/// <summary>What is remembered about each kind of reminder.</summary>
public sealed class MobileNotificationDynamicData
{
    public List<MobileNotificationStub> NotificationStubs { get; set; } = [];

    /// <summary>
    /// A struct, so reading one from the list gives a copy; a changed copy must be written back to
    /// its index.
    /// </summary>
    public struct MobileNotificationStub
    {
        public string AssetID { get; set; }
        public int ImpactPoints { get; set; }
        public int RelevancePoints { get; set; }
        public bool IsUrgent { get; set; }
        public uint CountUrgentsRaised { get; set; }
    }
}
