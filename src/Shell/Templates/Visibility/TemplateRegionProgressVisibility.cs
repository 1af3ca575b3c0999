using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateRegionProgressVisibility : TemplateProgressVisibility
{
    public enum CurrentValue { MissionCompleted, StarEarned }

    [Set, TemplateSymbol(TemplateSymbolType.Region)] public string RegionId { get; set; } = "";
    [Set] public CurrentValue LeftValue { get; set; }

    protected override int Current(ITemplateSource view, Profile.Player player)
    {
        var region = Data.Regions.Need(view.Value(RegionId)).RegionId;
        return LeftValue == CurrentValue.MissionCompleted
            ? player.GetRegionCompletedMissionCount(region)
            : Data.RegionMissionIdsLookup.Need(region).MissionIds.Sum(mission => Data.Missions.Need(mission).StarCount(player));
    }
}
