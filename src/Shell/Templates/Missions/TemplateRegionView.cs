using QV.Config;

namespace QV;

/// <summary>A view of a region: its map and the elements around it.</summary>
public sealed class TemplateRegionView : TemplateAssetView<Region>
{
    private static readonly string[] Places =
        ["region.prev.scenelocation", "region.next.scenelocation", "region.prev.playable.scenelocation", "region.next.playable.scenelocation"];
    private static readonly string[] Flags = ["region.next.visible", "region.prev.visible", "region.next.playable.visible", "region.prev.playable.visible"];
    private static readonly string[] Counts = ["region.starCount", "region.totalStarCount", "region.mission.completed.count", "region.mission.total.count"];

    private static Data Data => ConfigManager.Data;

    /// <summary>Whether a completed region has missions that can be repeated.</summary>
    public static bool HasReplayableMissions(string regionId) =>
        Data.RegionMissionIdsLookup[regionId].MissionIds.Exists(static id => !Data.Missions[id].NonReplayable);

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        foreach (var name in Places) addImplicit(TemplateSymbolType.SceneLocation, name);
        foreach (var name in Flags) addImplicit(TemplateSymbolType.Flag, name);
        foreach (var name in (string[])["region.currIndex", "region.totalRegionCount", .. Counts]) addImplicit(TemplateSymbolType.String, name);
        addImplicit(TemplateSymbolType.AsyncCurrencyIconSmall, "region.rewardImage");
        addImplicit(TemplateSymbolType.String, "region.name");
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        if (Model is not { } region)
        {
            PromiseImplicits((_, name) => replacements.Add(name, ""));
            return;
        }
        var regions = Data.WorldRegionIdsLookup[region.WorldId].RegionIds;
        var index = regions.IndexOf(region.RegionId);
        var player = ProfileManager.Player!;
        var isDone = region.LastMission?.IsClearedBy(player) == true;
        var (before, after) = (index > 0 ? regions[..index] : [], index < 0 ? [] : regions[(index + 1)..]);
        Add("prev", before.LastOrDefault());
        Add("prev.playable", before.FindLast(HasReplayableMissions));
        Add("next", after.FirstOrDefault());
        Add("next.playable", isDone ? after.Find(HasReplayableMissions) : null);
        replacements.Add("region.currIndex", $"{index + 1}");
        replacements.Add("region.totalRegionCount", $"{regions.Count}");
        replacements.Add("region.starCount", $"{region.StarCount(player)}");
        replacements.Add("region.totalStarCount", $"{region.MaxStars}");
        replacements.Add("region.mission.completed.count", $"{player.GetRegionCompletedMissionCount(region.RegionId)}");
        replacements.Add("region.mission.total.count", $"{region.GetTotalMissionCount()}");
        replacements.Add("region.rewardImage", region.RewardCurrencyId);
        replacements.Add("region.name", region.Display.ToString());

        void Add(string which, string? id)
        {
            var place = id is null ? "" : $"Region/{id}";
            replacements.Add($"region.{which}.scenelocation", place);
            replacements.Add($"region.{which}.visible", place);
        }
    }
}
