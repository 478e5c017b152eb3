/*
 * Writes each report straight into a label or a bar, where the fill is the x scale of the bar's
 * root. The item argument is ignored, so the latest report replaces whatever another item showed.
 */
namespace Vorn.Core.Bootstrapping;

/// <summary>Shows start-up steps as two bars, a heading and a message.</summary>
public sealed class BootstrapProgressView : Component, IBoostrapProgressView
{
    [Authored] private Label _title = null!;
    [Authored] private Label _header = null!;
    [Authored] private Label _message = null!;
    [Authored] private Label _version = null!;
    [Authored] private Transform _itemProgressValueRoot = null!;
    [Authored] private Transform _overalProgressValueRoot = null!;

    public void SetVersion(string version) => _version.Text = version;
    public void SetTitle(string title) => _title.Text = title;
    public void ReportHeader(string header) => _header.Text = header;
    public void UpdateMessage(IBootstrapItem item, string? message) => _message.Text = message ?? "";
    /// <summary>
    /// Taken as it comes, without clamping, so a full bar needs 1.
    /// </summary>
    public void ReportItemProgress(IBootstrapItem item, float progress) => _itemProgressValueRoot.LocalScale = new(progress, 1, 1);
    /// <summary>
    /// Without the cast, 1 of 4 would divide to 0 and not 0.25.
    /// </summary>
    public void ReportOverallProgress(int current, int total) => _overalProgressValueRoot.LocalScale = new((float)current / total, 1, 1);
    public void Hide() => Entity.SetActive(false);
}
