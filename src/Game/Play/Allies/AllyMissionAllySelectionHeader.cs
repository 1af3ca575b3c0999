using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the task of an ally's mission and its duration.</summary>
public sealed class AllyMissionAllySelectionHeader : Component
{
    [Set] public required Label MissionDescriptionText { get; init; }
    [Set] public required Label MissionDurationText { get; init; }

    public void Setup(AllyMission mission)
    {
        MissionDescriptionText.Text = $"{mission.DescriptionDisplay}";
        MissionDurationText.Text = DurationOf(mission);
    }

    /// <summary>Returns the duration in at most two units, without those that are zero: "1h 30m", "4h".</summary>
    public static string DurationOf(AllyMission mission)
    {
        var parts =
            TimerDisplayUtil.FormatTimeSpan(TimeSpan.FromSeconds(Math.Floor(mission.MissionDurationSeconds)), shortForm: true, separator: " ").Split(' ');
        return string.Join(' ', parts.Select(static part => part.TrimStart('0')).Where(static part => part.Length > 0 && char.IsDigit(part[0])));
    }
}
