using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the player's progress in the campaign: the current region, with the team's leader on its stage.
/// </summary>
public sealed class StoryStage : TemplateAssetElement, IStaticLocalizer
{
    private const string OtherStage = "grand_theatre";

    private static readonly LocalizedString
        HOME_CHAPTER_FORMAT = LocalizedString.Create("HOME_CHAPTER_FORMAT", "CHAPTER {0}"),
        HOME_STARS = LocalizedString.Create("HOME_STARS", "STARS WANTED"),
        HOME_LOCKED_FORMAT = LocalizedString.Create("HOME_LOCKED_FORMAT", "UNLOCKS AT RANK {0}");

    [Set] public required StageWindow Stage { get; init; }
    [Set] public required AsyncSkeleton Leader { get; init; }
    /// <summary>The other team members, behind the leader.</summary>
    [Set] public required List<AnimatedHero> Company { get; init; }

    [Set] public required Label Chapter { get; init; }
    [Set] public required Label Region { get; init; }
    [Set] public required HudBar Progress { get; init; }
    [Set] public required Label ProgressText { get; init; }

    /// <summary>The cost of the next mission, and its currency.</summary>
    [Set] public required Label Cost { get; init; }
    [Set] public required SceneObject CostImage { get; init; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var player = ProfileManager.Player;
        var world = CampaignProgress.CurrentWorld;
        var next = CampaignProgress.NextWorld;
        var star = CampaignProgress.NextStar;
        var region = star?.Region ?? Data.Regions[player.GetHighestUnlockedRegionId(next?.World.WorldId ?? world)];
        var (done, all) = star is null
            ? (player.GetRegionCompletedMissionCount(region.RegionId), region.GetTotalMissionCount()) : (region.StarCount(player), region.MaxStars);
        Chapter.Text = star is not null ? $"{HOME_STARS}"
            : next is { Rank: var rank } ? HOME_LOCKED_FORMAT.Format(rank) : HOME_CHAPTER_FORMAT.Format(region.DisplayOrder + 1);
        Region.Text = region.Display.ToString();
        ProgressText.Text = $"{done}/{all}";
        Progress.Show((float)done / Math.Max(1, all));
        // Without a next mission, the button leads to the story's end, or to the map of places.
        var leadsToMission = star is not null || !player.IsWorldCompleted(world);
        (Cost.Object.Active, CostImage.Active) = (leadsToMission, leadsToMission);
        Cost.Text = Util.Format("{0:N0}", (star ?? Data.Missions[player.GetHighestUnlockedMissionId(world)]).CurrencyCost);

        var stage = $"stages/{region.RegionId}";
        Stage.Show(World.Service<Assets>().Exists(stage) ? stage : $"stages/{OtherStage}");
        var leader = AssetOf(player, player.LeaderHeroId);
        Leader.Setup(leader?.BundleId, leader?.GetAnimAssetPath(), AssetType.HeroAnimated);
        Leader.Object.GetOrAdd<AsyncAmbientFX>().Setup(leader?.BundleId, leader?.GetAmbientFxAssetPath(), AssetType.HeroAmbientFX);
        var others = TeamOf(player).Where(hero => hero != player.LeaderHeroId).ToList();
        foreach (var (i, hero) in Company.Index())
            if (AssetOf(player, others.ElementAtOrDefault(i)) is { } asset) hero.Setup(asset);
            else hero.Reset();
    }

    private static IEnumerable<string> TeamOf(Player player)
    {
        var (group, team) = (player.Preferences?.LastUsedGroupIndex ?? 0, player.Preferences?.LastUsedTeamIndex ?? 0);
        return player.TeamGroups?.ElementAtOrDefault(group)?.Teams.ElementAtOrDefault(team)?.HeroIds ?? [];
    }

    /// <param name="heroId">Null for no hero.</param>
    private static HeroAsset? AssetOf(Player player, string? heroId) => heroId is null ? null : player.Heroes?.GetValueOrDefault(heroId)?.HeroAsset;
}
