/*
 * Chooses reminders for parents and children from the templates, by impact and relevance. Saved
 * stubs take precedence over the template's own points, and the two resolvers adjust relevance by
 * what was reported today. Candidates need points of both kinds and are then ranked by impact
 * alone. The points worked out here aren't saved; MobileNotificationController updates the stubs
 * after raising what was chosen.
 */
using static Vorn.Project.MobileNotification;
using Stub = Vorn.Project.Storage.MobileNotificationDynamicData.MobileNotificationStub;

namespace Vorn.Project;

/// <summary>Picks the kinds of reminder that suit the day best. Looking changes nothing.</summary>
public static class NotificationSelector
{
    /// <summary>
    /// Compared with "greater than": an urgent reminder with a count of 3 may still be chosen, one
    /// with 4 may not.
    /// </summary>
    private const int MostUrgentRaises = 3;

    /// <summary>Those for parents first.</summary>
    public static MobileNotification[] GetNotificationsForToday(MobileNotificationBrain brain, int maxNotificationsToSelectForToday)
    {
        // Integer division with a floor of one: 5 gives 2 for each audience, and 1 still gives 1
        // for each.
        var each = Math.Max(1, maxNotificationsToSelectForToday / 2);
        return [.. SelectNotification(NotificationTarget.Parent, brain, each), .. SelectNotification(NotificationTarget.Child, brain, each)];
    }

    public static IEnumerable<MobileNotification> SelectNotification(NotificationTarget targetAudience, MobileNotificationBrain brain, int numberOfNotificationsToReturn)
    {
        var templates = brain.MobileNotificationStorageConfig.AllNotifications;
        var stubs = brain.GetMobileNotificationDynamicallyPersistantData();
        // Reminders that scripts schedule, such as those that sub-controllers plan, are meant to
        // stay out by ManuallyScheduledByScript.
        var candidates = templates.FindAll(template => template is { Enabled: true, ManuallyScheduledByScript: false } && template.TargetAudience == targetAudience);
        // An audience without candidates falls back to the standalone templates. Emptying the
        // stubs makes these count with their own points only.
        if (candidates.Count == 0)
            (candidates, stubs) = (templates.FindAll(template => template.IsStandalone), []);
        // A template without a saved stub is paired with a default one whose AssetID is null; that
        // null is the sign to use the template's points here and in GetRelevance.
        return candidates
            .Select(template => (Template: template, Stub: Array.FindLast(stubs, stub => stub.AssetID.Contains(template.Id, StringComparison.Ordinal))))
            .Select(known => (known.Template, known.Stub, Impact: known.Stub.AssetID != null ? known.Stub.ImpactPoints : known.Template.ImpactPoints))
            .Where(known => known.Impact > 0 && known.Stub is not { IsUrgent: true, CountUrgentsRaised: > MostUrgentRaises }
                && GetRelevance(known.Template, known.Stub, targetAudience, brain) > 0)
            .OrderByDescending(known => known.Impact)
            // Otherwise equal ones would come in the same order on every day.
            .ThenBy(_ => RandomUtilities.Shared.Next())
            .Take(numberOfNotificationsToReturn)
            .Select(known => known.Template);
    }

    private static int GetRelevance(MobileNotification template, Stub stub, NotificationTarget audience, MobileNotificationBrain brain)
    {
        var relevance = stub.AssetID != null ? stub.RelevancePoints : template.RelevancePoints;
        // An overtaken fact wipes out the points; otherwise, even with nothing reported, the rate
        // is added.
        if (template.StateList.Count > 0)
            relevance = brain.NotificationStateResolver.HasNegativeState(template.StateList) ? 0 : Clamp(relevance + template.RelevanceRate);
        // Runs after the states, so a matching event can lift a reminder from 0 again. From 10
        // points with a rate of 5 and a decay of 3, a standing state gives 15, and no matching
        // event then leaves 12.
        if (template.EventList.Count > 0)
            relevance = Clamp(relevance + (brain.NotificationEventResolver.HasRelevantEvents(template.EventList, brain.ProfileGuid, audience) ? template.RelevanceRate : -template.DecayRate));
        return relevance;

        // Keeps points from falling below 0 or growing past kMaxRelevance at either step.
        static int Clamp(int points) => Math.Clamp(points, 0, kMaxRelevance);
    }
}
