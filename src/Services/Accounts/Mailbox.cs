namespace Vorn.Services;

/// <summary>Mails aren't sent: they land as text files in the data folder, where only the owner of this machine reads them.</summary>
internal sealed class Mailbox(string folder, Vouchers vouchers, TimeProvider clock, OutboxPage outbox)
{
    public const string SetPassword = "set-password";
    private const string To = "To: ";

    /// <param name="asker">The login from which the mail was asked for, if any.</param>
    public async Task SendPasswordLink(HttpContext http, Account account, string? asker)
    {
        var secret = await vouchers.Make(SetPassword, $"{account.Guid} {asker}", TimeSpan.FromHours(1));
        Send(account.Email!, "Choose a new password", $"""
            Hello!

            Somebody asked for a new password for your Rovlex account. If it was you, open this page within an hour:
            {Page.Root(http)}/set-password?token={secret}

            If it was not you, there is nothing to do{(account.Password == null ? "." : ": your old password stays.")}
            """);
    }

    /// <summary>Whoever has left has no mail here any more.</summary>
    public void Forget(string address)
    {
        if (!Directory.Exists(folder))
            return;
        foreach (var mail in Directory.GetFiles(folder, "*.txt"))
            // A full disk may have left an empty one.
            if (File.ReadLines(mail).FirstOrDefault() == To + address)
                File.Delete(mail);
        outbox.Write(folder);
    }

    private void Send(string address, string subject, string text)
    {
        PrivateFile.CreateFolder(folder);
        var now = clock.GetUtcNow();
        using (var stream = PrivateFile.Create(Path.Combine(folder, $"{now:yyyyMMdd-HHmmss-fffffff}.txt")))
        using (var writer = new StreamWriter(stream))
            writer.Write($"{To}{address}\nDate: {now:R}\nSubject: {subject}\n\n{text}\n");
        outbox.Write(folder);
    }
}
