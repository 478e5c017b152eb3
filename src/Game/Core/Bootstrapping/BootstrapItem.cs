namespace Vorn.Core.Bootstrapping;

public readonly record struct BootstrapItemResult
{
    public bool Success { get; private init; }

    /// <summary>None on success.</summary>
    public string? ErrorMessage { get; private init; }

    public static BootstrapItemResult FromSuccess() => new() { Success = true };
    public static BootstrapItemResult FromFailure(string error) => new() { ErrorMessage = error };
}

/// <summary>One step of starting up. What may well go wrong is answered as a failure with a reason, anything else is thrown.</summary>
public interface IBootstrapItem
{
    /// <summary>None means the name of the class.</summary>
    string? Name { get; }

    Task<BootstrapItemResult> ExecuteAsync(IBoostrapProgressView view, CancellationToken ct);
}

public interface IBoostrapProgressView
{
    void ReportItemProgress(IBootstrapItem item, float progress);
    void ReportOverallProgress(int current, int total);
    void UpdateMessage(IBootstrapItem item, string? message);
    void ReportHeader(string header);
    void Hide();
}

public sealed class NullBootstrapProgressView : IBoostrapProgressView
{
    public void ReportItemProgress(IBootstrapItem item, float progress) { }
    public void ReportOverallProgress(int current, int total) { }
    public void UpdateMessage(IBootstrapItem item, string? message) { }
    public void ReportHeader(string header) { }
    public void Hide() { }
}
