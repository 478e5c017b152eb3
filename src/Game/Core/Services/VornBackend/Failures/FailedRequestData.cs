/*
 * Copies what matters of a failed WebRequest into plain fields, masking address, body and headers
 * on the way, so that exceptions can carry it. ExceptionMessage serves as the message of several
 * exceptions, while ToString keeps the query as well.
 */
namespace Vorn.Core.VornBackend;

/// <summary>What is known about a request that failed, for logs and popups. Holds no secrets.</summary>
public sealed class FailedRequestData
{
    public readonly string? DownloadHandlerText;
    public readonly string? Error;
    public readonly string? InternalException;
    public readonly string? Method;
    public readonly long ResponseCode;
    public readonly string? ResponseHeaders;
    public readonly WebResult Result;
    public readonly string? Url;

    public FailedRequestData(WebRequest request)
    {
        // Describing a failure must not replace it with another, so an exception in here is logged
        // and kept as text. Fields set before it keep their values; the later ones stay at their
        // defaults.
        try
        {
            Error = request.Error;
            Method = request.Method;
            Url = Secrets.Mask(request.Url);
            Result = request.Result;
            ResponseCode = request.Status;
            ResponseHeaders = HeadersToString(request.ResponseHeaders);
            // The match is exact: any other content type, even JSON with a differently written
            // charset, leaves the text null.
            if (request.GetResponseHeader("Content-Type") == "application/json; charset=utf-8")
                DownloadHandlerText = Secrets.Mask(request.Text);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            InternalException = failure.ToString();
        }
    }

    /// <summary>With the address up to its path only.</summary>
    public string ExceptionMessage =>
        $"ResponseCode: {ResponseCode}, Error: {Error}, Result: {Result},  Url: {Url?.Split('?', '#')[0]}, {Rest}";

    public override string ToString() =>
        $"ResponseCode: {ResponseCode}, Error: {Error}, Result: {Result}, Url: {Url}, {Rest}";

    private string Rest =>
        $"DownloadHandlerText: {DownloadHandlerText}, Method: {Method}, ResponseHeaders: {ResponseHeaders}, InternalException: {InternalException}";

    private static string HeadersToString(IReadOnlyDictionary<string, string>? headers) =>
        headers == null ? "" : string.Concat(headers.Select(header => $"{header.Key} {Secrets.MaskHeader(header.Key, header.Value)}\n"));
}
