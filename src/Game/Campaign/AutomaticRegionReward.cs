using QV.Config;

namespace QV;

/// <summary>Shows the reward for all stars of a region, after the last one was won.</summary>
public sealed class AutomaticRegionReward : AutomaticModal, IStaticLocalizer
{
    private static readonly LocalizedString REGION_ALL_STARS_TITLE = LocalizedString.Create("REGION_ALL_STARS_TITLE", "ALL STARS!");
    private static readonly LocalizedString REGION_ALL_STARS_BODY = LocalizedString.Create("REGION_ALL_STARS_BODY", "Not one is missing in {0}.");
    private static readonly LocalizedString REGION_ALL_STARS_BUTTON = LocalizedString.Create("REGION_ALL_STARS_BUTTON", "BRAVO");

    /// <summary>The complete regions whose reward the player knows, and that player.</summary>
    private (string? GamerId, HashSet<string> Regions) _known = (null, []);

    public override ModalOrder Order => ModalOrder.RegionReward;
    public override ModalMoment Moments => ModalMoment.BeforeScreen | ModalMoment.Arrived;

    private static IEnumerable<Region> CompleteRegions => ConfigManager.Data.Regions.Values.Where(static region =>
        region is { RewardCurrencyId: not "", RewardCurrencyAmount: > 0, MaxStars: > 0 } && region.StarCount(ProfileManager.Player) == region.MaxStars);

    public override bool IsDue(SceneModel screen, IReadOnlyList<SceneRecord> modals)
    {
        // Regions that were complete at the start were celebrated before.
        if (_known.GamerId != ProfileManager.Player.BasicInfo?.GamerId)
            _known = (ProfileManager.Player.BasicInfo?.GamerId, [.. CompleteRegions.Select(static region => region.RegionId)]);
        return AllowsRewards(screen) && CompleteRegions.Any(region => !_known.Regions.Contains(region.RegionId));
    }

    public override IEnumerable<SceneModel> Create(SceneModel screen) =>
    [
        .. CompleteRegions.Where(region => _known.Regions.Add(region.RegionId)).Select(static region => new HorizontalRewardsModel(
            $"{REGION_ALL_STARS_TITLE}", REGION_ALL_STARS_BODY.Format(region.Display), $"{REGION_ALL_STARS_BUTTON}",
            [new Profile.Reward(region.RewardCurrencyId, LootItemType.Currency, region.RewardCurrencyAmount)])),
    ];
}
