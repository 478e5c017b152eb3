/*
 * Fills the support mail template with facts about the account, the device and the client version,
 * and passes it on for sending. CollectReportIds takes report ids from stored JSON answers; they
 * enter the template as one JSON text.
 */
namespace Vorn.Project;

/// <summary>Writes the first lines of a letter to the makers, with what they need to find a mistake.</summary>
public sealed class SupportMailController(AccountController accountController, AccountSettingsConfig config, string clientVersion)
{
    public void SendSupportMail()
    {
        var facts = new
        {
            accountController.AccountGuid,
            accountController.AccountId,
            DeviceModel = Device.Model,
            DeviceOS = Device.OperatingSystem,
            GraphicsDeviceType = Device.GraphicsName,
            Version = clientVersion,
            SentryIds = Json.Write(CollectReportIds()),
        };
        SendMailUtilities.SendEmail(config.SupportEmailAddress, config.SupportEmailSubject, StringUtilities.Format(config.SupportEmailTemplate, facts));
    }

    private List<string> CollectReportIds()
    {
        var ids = new List<string>();
        foreach (var answer in SentryWrapper.SentryIds)
        {
            // Only ids that were read count towards the cap: with a cap of 3 and the second of
            // five answers broken, the first, third and fourth are taken.
            if (ids.Count == config.SentryIdsCap)
                break;
            try
            {
                // An answer without an id is skipped silently.
                if (Json.Read<SentryId>(answer)?.Id is { } id)
                    ids.Add(id);
            }
            catch (Exception failure) when (failure is JsonSyntaxException or JsonShapeException)
            {
                // A broken answer costs only its own id; the loop goes on and the mail is still
                // written.
                Log.Warning($"Failed to deserialize json data: {failure.Message}");
            }
        }
        return ids;
    }

    private sealed class SentryId
    {
        [System.Text.Json.Serialization.JsonPropertyName("id")] public string? Id { get; set; }
    }
}
