using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateWorldProgressVisibility : TemplateProgressVisibility
{
    public enum CurrentValue { MissionCompleted, RegionCompleted }

    [Set, TemplateSymbol(TemplateSymbolType.World)] public string WorldId { get; set; } = "";
    [Set] public CurrentValue LeftValue { get; set; }

    protected override int Current(ITemplateSource view, Profile.Player player)
    {
        var world = view.Value(WorldId);
        return LeftValue == CurrentValue.MissionCompleted ? player.GetWorldCompletedMissionCount(world) : player.GetWorldCompletedRegionCount(world);
    }
}
