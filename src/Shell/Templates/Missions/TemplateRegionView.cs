using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>A view of a region: its map and the elements around it.</summary>
public sealed class TemplateRegionView : TemplateAssetView<Region>
{
    private static readonly ViewSymbols<Region> Symbols = new()
    {
        { TemplateSymbolType.SceneLocation, "region.prev.scenelocation", static region => PlaceOf(Before(region).LastOrDefault()) },
        { TemplateSymbolType.SceneLocation, "region.next.scenelocation", static region => PlaceOf(After(region).FirstOrDefault()) },
        { TemplateSymbolType.SceneLocation, "region.prev.playable.scenelocation", static region => PlaceOf(PlayableBefore(region)) },
        { TemplateSymbolType.SceneLocation, "region.next.playable.scenelocation", static region => PlaceOf(PlayableAfter(region)) },
        { "region.prev.visible", static region => Before(region).Count > 0 },
        { "region.next.visible", static region => After(region).Count > 0 },
        { "region.prev.playable.visible", static region => PlayableBefore(region) is not null },
        { "region.next.playable.visible", static region => PlayableAfter(region) is not null },
        { "region.currIndex", static region => $"{RegionIds(region).IndexOf(region.RegionId) + 1}" },
        { "region.totalRegionCount", static region => $"{RegionIds(region).Count}" },
        { "region.starCount", static region => $"{region.StarCount(Player)}" },
        { "region.totalStarCount", static region => $"{region.MaxStars}" },
        { "region.mission.completed.count", static region => $"{Player.GetRegionCompletedMissionCount(region.RegionId)}" },
        { "region.mission.total.count", static region => $"{region.GetTotalMissionCount()}" },
        { TemplateSymbolType.AsyncCurrencyIconSmall, "region.rewardImage", static region => region.RewardCurrencyId },
        { "region.name", static region => $"{region.Display}" },
    };

    private static Data Data => ConfigManager.Data;
    private static Player Player => ProfileManager.Player;

    /// <summary>Whether a completed region has missions that can be repeated.</summary>
    public static bool HasReplayableMissions(string regionId) =>
        Data.RegionMissionIdsLookup[regionId].MissionIds.Exists(static id => !Data.Missions[id].NonReplayable);

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        if (Model is { } region) Symbols.Deliver(replacements, region);
        else Symbols.DeliverEmpty(replacements);
    }

    private static List<string> RegionIds(Region region) => Data.WorldRegionIdsLookup[region.WorldId].RegionIds;
    private static List<string> Before(Region region) => RegionIds(region)[..Math.Max(0, RegionIds(region).IndexOf(region.RegionId))];
    private static List<string> After(Region region) => [.. RegionIds(region).SkipWhile(id => id != region.RegionId).Skip(1)];

    private static string? PlayableBefore(Region region) => Before(region).FindLast(HasReplayableMissions);

    /// <summary>Null until the region is completed.</summary>
    private static string? PlayableAfter(Region region) => region.LastMission?.IsClearedBy(Player) == true ? After(region).Find(HasReplayableMissions) : null;

    private static string PlaceOf(string? regionId) => regionId is null ? "" : $"Region/{regionId}";
}
