namespace Vorn.Services;

/// <summary>Mails aren't sent: they land as text files in the data folder, where only the owner of this machine reads them.</summary>
internal sealed class Mailbox(string folder, Vouchers vouchers, TimeProvider clock, OutboxPage outbox)
{
    public const string SetPassword = "set-password";
    private const string To = "To: ", Subject = "Subject: ", NoAccount = "There is no account with this address";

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

    /// <summary>Everybody who asks is told that a mail waits. Only who reads it may know that there is no such account.</summary>
    public void SendNoAccount(string address) => Send(address, NoAccount, """
        Hello!

        Somebody asked for a new password, but no Rovlex account has this e-mail address. Look for a typing mistake, or try your other addresses.
        """);

    /// <summary>Whoever has left has no mail here any more, nor one to a mistyped address.</summary>
    public void Forget(string address)
    {
        if (!Directory.Exists(folder))
            return;
        foreach (var mail in Directory.GetFiles(folder, "*.txt"))
            if (File.ReadLines(mail).Take(3).Any(line => line == To + address || line == Subject + NoAccount))
                File.Delete(mail);
        outbox.Write(folder);
    }

    private void Send(string address, string subject, string text)
    {
        PrivateFile.CreateFolder(folder);
        var now = clock.GetUtcNow();
        using (var stream = PrivateFile.Create(Path.Combine(folder, $"{now:yyyyMMdd-HHmmss-fffffff}.txt")))
        using (var writer = new StreamWriter(stream))
            writer.Write($"{To}{address}\nDate: {now:R}\n{Subject}{subject}\n\n{text}\n");
        outbox.Write(folder);
    }
}
