using System.Collections;
using QV.Config;
using Vantorial.Engine;
using World = QV.Config.World;

namespace QV;

/// <summary>Determines the player's progress in a world, for both kinds of map.</summary>
internal static class CampaignProgress
{
    private static Data Data => ConfigManager.Data;
    private static StoredSettings Settings => ServerAddress.Current.Settings;

    private static string StoryKey(string region) => $"story_{ProfileManager.Player.BasicInfo?.GamerId}_{region}";

    /// <summary>The first open world that the player hasn't finished, or the last one if all are finished.</summary>
    public static string CurrentWorld
    {
        get
        {
            var (player, campaign) = (ProfileManager.Player, Data.Settings.CampaignWorldId);
            if (!player.IsWorldCompleted(campaign)) return campaign;
            var open = Story.Where(world => IsOpen(world, player)).ToList();
            return (open.Find(world => !player.IsWorldCompleted(world.WorldId)) ?? open.LastOrDefault())?.WorldId ?? campaign;
        }
    }

    /// <summary>The world in which the story continues at a higher rank. Null if the player can continue now, or has finished the story.</summary>
    public static (World World, int Rank)? NextWorld
    {
        get
        {
            var player = ProfileManager.Player;
            if (!player.IsWorldCompleted(CurrentWorld)) return null;
            foreach (var world in Story)
            {
                if (player.IsWorldCompleted(world.WorldId) || world.Gate2 is not { } gate) continue;
                if (player.GetRankUnlockInfo(gate) is { RankUnlock: not RankUnlock.Available } info) return (world, info.Unlock);
            }
            return null;
        }
    }

    /// <summary>The first mission in which a star can still be won, for players who have seen the end of the story. Null for all others.</summary>
    public static Mission? NextStar => !HasSeenEnd ? null
        : Story.SelectMany(static world => Data.WorldRegionIdsLookup[world.WorldId].RegionIds)
            .SelectMany(static region => Data.RegionMissionIdsLookup[region].MissionIds).Select(static id => Data.Missions[id])
            .FirstOrDefault(static mission => !mission.PlayerMasteredMission() && !mission.IsOverFor(ProfileManager.Player));

    /// <summary>Whether nothing is left to do: the story is over, and no further star can be won.</summary>
    public static bool IsMastered => HasSeenEnd && NextStar is null;

    private static bool HasSeenEnd =>
        Story.All(static world => ProfileManager.Player.IsWorldCompleted(world.WorldId)) && MissedStory(CurrentWorld) is null;

    /// <summary>Returns whether the event of a region's world is over, or a release has removed the region.</summary>
    public static bool HasEnded(string region) => Data.Regions.GetValueOrDefault(region)?.World is not { } world
        || (world.Gate2 is { } gate && Data.GetEventInfo(gate, unionPhases: false) is null);

    /// <summary>Event worlds are not part of the story.</summary>
    private static IEnumerable<World> Story => Data.Worlds.Values.Where(static world => world.DisplayOrder >= 0).OrderBy(static world => world.DisplayOrder);

    /// <summary>Null if the player has won no mission there.</summary>
    public static Mission? FurthestIn(string world) =>
        ProfileManager.Player.HighestCompletedMissionIds?.GetValueOrDefault(world) is { } id ? Data.Missions.GetValueOrDefault(id) : null;

    /// <summary>Returns the mission after the furthest one, if it can be played. Ids that don't exist are empty.</summary>
    public static (string Region, string Mission, string Furthest) WhereToGoOn(string world)
    {
        if (FurthestIn(world) is not { } furthest)
        {
            var region = Data.WorldRegionIdsLookup[world].RegionIds[0];
            return (region, Data.RegionMissionIdsLookup[region].MissionIds[0], "");
        }
        var next = furthest.NextMission is { } following && following.IsUnlocked() ? following : furthest;
        return (next.ParentId, next.MissionId, furthest.MissionId);
    }

    /// <summary>Returns the region that the player has just finished, if its closing story was not shown on this device; otherwise null.</summary>
    public static string? MissedStory(string world) =>
        FurthestIn(world) is { Region: { } region } furthest && furthest == region.LastMission && Data.TutorialAnimaticGroups.ContainsKey(region.RegionId)
        && !Settings.Has(StoryKey(region.RegionId)) ? region.RegionId : null;

    /// <summary>
    /// Shows the closing story of a region, and remembers it when the player has closed it. Run it on the map. If a link from outside removes the
    /// story, the next map shows it again.
    /// </summary>
    public static IEnumerator ShowStory(string region)
    {
        // The celebration of a new rank opens while the map appears, and must not be interrupted.
        while (SceneManager.Instance.ProcessingPendingSceneRecords || ModalManager.Instance.ModalIsActive) yield return null;
        var story = new ModalAnswer<object?>(closed =>
            ModalManager.Instance.PushModal(new TutorialAnimaticModalModel { AnimaticGroupID = region, DidDismissCallback = closed }));
        yield return story;
        if (story.IsGiven) Settings.Set(StoryKey(region), 1);
    }

    /// <summary>Returns the missions of a region in the order of their positions on the map.</summary>
    public static List<string> MissionsOnMap(string region) =>
        [.. Data.RegionMissionIdsLookup[region].MissionIds.Where(static id => Data.Missions[id].DisplayOrder >= 0)
            .OrderBy(static id => Data.Missions[id].DisplayOrder)];

    private static bool IsOpen(World world, Profile.Player player) =>
        world.Gate2 is not { } gate
            || (Data.GetEventInfo(gate, unionPhases: false)?.Phase == EventPhase.NonEvent && player.GetRankUnlockInfo(gate).RankUnlock == RankUnlock.Available);
}
