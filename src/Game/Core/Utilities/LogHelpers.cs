namespace Vorn.Core;

public static class LogHelpers
{
    /// <summary>A line that a table can be made of: when in the game somebody earned, spent or finished what.</summary>
    public static void GameTuning(string tuningEvent, string tuningType, string? tuningValue = null) =>
        Log.Info($"GameTuning, {Math.Round(Time.RealNow)}, {tuningEvent}, {tuningType}{(tuningValue == null ? "" : ", " + tuningValue)}");
}
