using QV.Config;

namespace QV;

/// <summary>Shows a world outside of its map: the player's progress, and whether it is open.</summary>
public sealed class WorldView() : ActivityView<World>("world")
{
    private static Data Data => ConfigManager.Data;

    protected override LocalizedString ClosedText => ActivityMapController.ACTIVITY_MAP_CAMPAIGN_CLOSED;
    protected override string IdOf(World model) => model.WorldId;
    protected override string DisplayOf(World model) => $"{model.Display}";
    protected override Gate2? GateOf(World model) => model.Gate2;

    protected override ActivityStatus OpenStatus(World model)
    {
        var region = HighestRegion(model);
        return new(Util.Format("{0}  {1:N0}/{2:N0}", region.Display, ProfileManager.Player.GetRegionCompletedMissionCount(region.RegionId),
            region.GetTotalMissionCount()), ActivityStatus.Open);
    }

    protected override IEnumerable<ViewSymbol> OwnSymbols(World? model, ActivityState? state)
    {
        if (model is null)
        {
            string[] texts =
            [
                "stars.earned", "stars.total", "regions.total", "regions.completed", "missions.total", "missions.completed",
                "region.highest.display", "region.highest.missions.total", "region.highest.missions.completed",
            ];
            return [.. texts.Select(name => Text(name, "")), Flag("completed.visible", false)];
        }
        var (player, id, highest) = (ProfileManager.Player, model.WorldId, HighestRegion(model));
        var regions = Data.WorldRegionIdsLookup[id].RegionIds.ConvertAll(static region => Data.Regions[region]);
        return
        [
            Count("stars.earned", regions.Sum(region => region.StarCount(player))),
            Count("stars.total", regions.Sum(static region => region.MaxStars)),
            Count("regions.total", model.GetTotalRegionCount()),
            Count("regions.completed", player.GetWorldCompletedRegionCount(id)),
            Count("missions.total", model.GetTotalMissionCount()),
            Count("missions.completed", player.GetWorldCompletedMissionCount(id)),
            Text("region.highest.display", $"{highest.Display}"),
            Count("region.highest.missions.total", highest.GetTotalMissionCount()),
            Count("region.highest.missions.completed", player.GetRegionCompletedMissionCount(highest.RegionId)),
            Flag("completed.visible", player.IsWorldCompleted(id)),
        ];
    }

    private static Region HighestRegion(World world) => Data.Regions[ProfileManager.Player.GetHighestUnlockedRegionId(world.WorldId)];
}
