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

    public static string DurationOf(AllyMission mission) => TimerDisplayUtil.FormatDuration(TimeSpan.FromSeconds(Math.Floor(mission.MissionDurationSeconds)));
}
