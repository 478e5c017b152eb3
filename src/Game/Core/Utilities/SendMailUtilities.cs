namespace Vorn.Core;

public static class SendMailUtilities
{
    /// <summary>Opens a letter in the mail program of this machine, ready to be sent.</summary>
    public static void SendEmail(string address, string subject, string body) =>
        Browser.Open($"mailto:{address}?subject={MyEscapeURL(subject)}&body={MyEscapeURL(body)}");

    public static string MyEscapeURL(string text) => Uri.EscapeDataString(text);
}
