using QV.Config;

namespace QV;

public sealed partial class ActivityMapController
{
    private const string LockedBody = "{0} is locked until you reach rank {1}. Continue questing and raiding dungeons to increase your rank.";

    // The texts of the signs. {0} is the remaining time.
    public static readonly LocalizedString
        ACTIVITY_MAP_STARTS_FORMAT = LocalizedString.Create("ACTIVITY_MAP_STARTS_FORMAT", "Starts: {0}"),
        ACTIVITY_MAP_ENDS_FORMAT = LocalizedString.Create("ACTIVITY_MAP_ENDS_FORMAT", "Ends: {0}"),
        ACTIVITY_MAP_MISSION_CLOSED = LocalizedString.Create("ACTIVITY_MAP_MISSION_CLOSED", "Mission Closed"),
        ACTIVITY_MAP_DUNGEON_CLOSED = LocalizedString.Create("ACTIVITY_MAP_DUNGEON_CLOSED", "Dungeon Closed"),
        ACTIVITY_MAP_RAID_CLOSED = LocalizedString.Create("ACTIVITY_MAP_RAID_CLOSED", "Raid Closed"),
        ACTIVITY_MAP_CAMPAIGN_CLOSED = LocalizedString.Create("ACTIVITY_MAP_CAMPAIGN_CLOSED", "Campaign Closed"),
        ACTIVITY_MAP_WAR_CLOSED = LocalizedString.Create("ACTIVITY_MAP_WAR_CLOSED", "War Over"),
        ACTIVITY_MAP_COLLECT_REWARDS = LocalizedString.Create("ACTIVITY_MAP_COLLECT_REWARDS", "Collect Your Rewards"),
        ACTIVITY_MAP_QUESTING_FORMAT = LocalizedString.Create("ACTIVITY_MAP_QUESTING_FORMAT", "Questing: {0}"),
        ACTIVITY_MAP_AVAILABLE_IN_FORMAT = LocalizedString.Create("ACTIVITY_MAP_AVAILABLE_IN_FORMAT", "Available in: {0}"),
        ACTIVITY_MAP_UNLOCKS_RANK_FORMAT = LocalizedString.Create("ACTIVITY_MAP_UNLOCKS_RANK_FORMAT", "Unlocks Rank {0}"),
        ACTIVITY_MAP_AVAILABLE = LocalizedString.Create("ACTIVITY_MAP_AVAILABLE", "Available"),
        ACTIVITY_MAP_VIP_LEVEL_FORMAT = LocalizedString.Create("ACTIVITY_MAP_VIP_LEVEL_FORMAT", "VIP {0}");

    // The messages for locked activities. {0} is the name, {1} the required rank.
    public static readonly LocalizedString
        ACTIVITY_MAP_CAMPAIGN_LOCKED_HEADER = LocalizedString.Create("ACTIVITY_MAP_CAMPAIGN_LOCKED_HEADER", "CAMPAIGN IS LOCKED"),
        ACTIVITY_MAP_CAMPAIGN_LOCKED_BODY_FORMAT = LocalizedString.Create("ACTIVITY_MAP_CAMPAIGN_LOCKED_BODY_FORMAT", LockedBody),
        ACTIVITY_MAP_RAID_BOSS_LOCKED_HEADER = LocalizedString.Create("ACTIVITY_MAP_RAID_BOSS_LOCKED_HEADER", "RAID BOSS IS LOCKED"),
        ACTIVITY_MAP_RAID_BOSS_LOCKED_BODY_FORMAT = LocalizedString.Create("ACTIVITY_MAP_RAID_BOSS_LOCKED_BODY_FORMAT", LockedBody),
        ACTIVITY_MAP_DUNGEON_LOCKED_HEADER = LocalizedString.Create("ACTIVITY_MAP_DUNGEON_LOCKED_HEADER", "DUNGEON IS LOCKED"),
        ACTIVITY_MAP_DUNGEON_LOCKED_BODY_FORMAT = LocalizedString.Create("ACTIVITY_MAP_DUNGEON_LOCKED_BODY_FORMAT", LockedBody),
        ACTIVITY_MAP_MISSION_LOCKED_HEADER = LocalizedString.Create("ACTIVITY_MAP_MISSION_LOCKED_HEADER", "MISSION IS LOCKED"),
        ACTIVITY_MAP_MISSION_LOCKED_BODY_FORMAT = LocalizedString.Create("ACTIVITY_MAP_MISSION_LOCKED_BODY_FORMAT", LockedBody),
        ACTIVITY_MAP_OK = LocalizedString.Create("ACTIVITY_MAP_OK", "OK"),
        ACTIVITY_MAP_VIP_EXCLUSIVE_DISPLAY_FORMAT = LocalizedString.Create("ACTIVITY_MAP_VIP_EXCLUSIVE_DISPLAY_FORMAT", "{0}");
}
