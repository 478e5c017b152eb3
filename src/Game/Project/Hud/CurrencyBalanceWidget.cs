/*
 * Gives code three signals that raise the matching authored hooks, so the effects of a highlight,
 * its end or a changed balance are wired without touching code; setting the amount is left to
 * others.
 */
namespace Vorn.Project;

/// <summary>A balance whose effects a designer wires.</summary>
public sealed class CurrencyBalanceWidget : Component
{
    [Authored] public IconValueView? IconValueView;
    [Authored] public Entity? HighlightElements;
    [Authored] public Hook OnHighlight = new();
    [Authored] public Hook OnRemoveHighlight = new();
    [Authored] public Hook OnBalanceChange = new();

    public void SignalOnHighlight() => OnHighlight.Raise();
    public void SignalOnRemoveHighlight() => OnRemoveHighlight.Raise();
    public void SignalOnBalanceChange() => OnBalanceChange.Raise();
}
