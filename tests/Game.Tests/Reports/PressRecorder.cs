namespace QV.Tests;

/// <summary>Lists the presses of buttons that lead to another screen.</summary>
internal sealed class PressRecorder(List<string> presses) : AnalyticsModule
{
    public override void NavigationButtonPress(string fromScreenName, string? fromInfo, string toScreenName, string? toInfo, string? fromTuid,
        string? toTuid, AnalyticsHistory history) => presses.Add($"{fromScreenName} {fromInfo} > {toScreenName} {toInfo}");
}
