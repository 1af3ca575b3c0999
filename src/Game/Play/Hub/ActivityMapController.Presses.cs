using QV.Config;

namespace QV;

public sealed partial class ActivityMapController
{
    /// <summary>Opens the activity, or explains why it is closed.</summary>
    private void OnTotemPressed(object? param)
    {
        var info = (TotemInfo)param!;
        if (info.ActivityType == ActivityType.AllyMission)
        {
            AllyMissionManager.Instance.OnAllyMissionPressed(info.ActivityId, model => _totemToRefresh = model.IsModal ? info : null);
            return;
        }
        if (IsClosed(info.Gates, info.Display, LockedTexts(info.ActivityType))) return;
        var place = info.ActivityType switch
        {
            ActivityType.World => "World",
            ActivityType.DungeonQuest => "DungeonQuest",
            ActivityType.RaidBoss => "RaidBossList",
            _ => "GuildWarOverview",
        };
        if (NavigationUtil.ModelForSceneLocation($"{place}/{info.ActivityId}") is { } model) SceneManager.Instance.PushScene(model);
    }

    /// <summary>Returns whether an activity is closed to the player, and if so explains why.</summary>
    internal static bool IsClosed(Gate2 gate, LocalizedString display, (LocalizedString Header, LocalizedString Body) locked)
    {
        if (UnlockUtils.IsVipExclusive(gate) && ProfileManager.Player.VipInfo is not { IsStatusActive: true })
        {
            ModalManager.Instance.PushModal(VipInfoModalModel.CreateExclusiveModel(ACTIVITY_MAP_VIP_EXCLUSIVE_DISPLAY_FORMAT.Format(display)));
            return true;
        }
        var rank = UnlockUtils.GetRankUnlockInfo(gate);
        if (rank.RankUnlock == RankUnlock.Locked) ErrorPopup.ShowAlertOne($"{locked.Header}", locked.Body.Format(display, rank.Unlock), $"{ACTIVITY_MAP_OK}");
        return rank.RankUnlock != RankUnlock.Available;
    }

    private static (LocalizedString, LocalizedString) LockedTexts(ActivityType type) => type switch
    {
        ActivityType.DungeonQuest => (ACTIVITY_MAP_DUNGEON_LOCKED_HEADER, ACTIVITY_MAP_DUNGEON_LOCKED_BODY_FORMAT),
        ActivityType.RaidBoss => (ACTIVITY_MAP_RAID_BOSS_LOCKED_HEADER, ACTIVITY_MAP_RAID_BOSS_LOCKED_BODY_FORMAT),
        _ => (ACTIVITY_MAP_CAMPAIGN_LOCKED_HEADER, ACTIVITY_MAP_CAMPAIGN_LOCKED_BODY_FORMAT),
    };
}
