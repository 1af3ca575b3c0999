using QV.Config;
using QV.Profile;
using QV.Protocol.RB;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Tells players what they get from calling friends to a raid boss, and who can be called.</summary>
public sealed class RaidBossRally : IStaticLocalizer
{
    private static readonly LocalizedString
        RAID_BOSS_RALLY_STATE_NOT_ATTACKED_MAX_ONE = LocalizedString.Create("RAID_BOSS_RALLY_STATE_NOT_ATTACKED_MAX_ONE",
            "You must defeat this boss on your own"),
        RAID_BOSS_RALLY_STATE_AVAILABLE_FOR_OBJECTIVE = LocalizedString.Create("RAID_BOSS_RALLY_STATE_AVAILABLE_FOR_OBJECTIVE",
            "Earn the Rally objective when allies answer your Rally"),
        RAID_BOSS_RALLY_STATE_AVAILABLE = LocalizedString.Create("RAID_BOSS_RALLY_STATE_AVAILABLE", "Rally allies to assist you with this boss"),
        RAID_BOSS_RALLY_STATE_ALREADY_RALLIED_SINGULAR = LocalizedString.Create("RAID_BOSS_RALLY_STATE_ALREADY_RALLIED_SINGULAR",
            "You rallied 1 ally to assist you with this boss"),
        RAID_BOSS_RALLY_STATE_ALREADY_RALLIED_PLURAL_FORMAT = LocalizedString.Create("RAID_BOSS_RALLY_STATE_ALREADY_RALLIED_PLURAL_FORMAT",
            "You rallied {0} allies to assist you with this boss"),
        RAID_BOSS_RALLY_STATE_BOSS_FULL = LocalizedString.Create("RAID_BOSS_RALLY_STATE_BOSS_FULL", "The maximum number of players are attacking this boss"),
        RAID_BOSS_RALLY_SUCCESS_TITLE = LocalizedString.Create("RAID_BOSS_RALLY_SUCCESS_TITLE", "You've rallied your allies to battle!"),
        RAID_BOSS_RALLY_SINGULAR_SUCCESS_BODY_FORMAT = LocalizedString.Create("RAID_BOSS_RALLY_SINGULAR_SUCCESS_BODY_FORMAT",
            "You have rallied 1 ally to join the fight against Lv {0:N0} {1}"),
        RAID_BOSS_RALLY_PLURAL_SUCCESS_BODY_FORMAT = LocalizedString.Create("RAID_BOSS_RALLY_PLURAL_SUCCESS_BODY_FORMAT",
            "You have rallied {0} allies to join the fight against Lv {1:N0} {2}"),
        RAID_BOSS_RALLY_STATE_GUILD_ONLY = LocalizedString.Create("RAID_BOSS_RALLY_STATE_GUILD_ONLY",
            "When a Guild Boss is found, all current players in the guild are instantly rallied to the fight");

    /// <summary>Returns an empty text if only the player's own place is left, so that nobody can be called.</summary>
    public static string HintFor(RaidBossObservable observable)
    {
        var (boss, config) = (observable.RaidBoss, observable.RaidBoss.ConfigRaidBoss!);
        if (config.GuildOnly) return $"{RAID_BOSS_RALLY_STATE_GUILD_ONLY}";
        if (boss.RaidBossActivity is { MaxRallyFriends: 0 }) return $"{RAID_BOSS_RALLY_STATE_NOT_ATTACKED_MAX_ONE}";
        return boss.GetRallyState() switch
        {
            RaidBoss.RallyState.AvailableForRallyObjective when HasObjective(config) => $"{RAID_BOSS_RALLY_STATE_AVAILABLE_FOR_OBJECTIVE}",
            RaidBoss.RallyState.AlreadyRallied => RalliedAllies(observable) is var allies and not 1
                ? RAID_BOSS_RALLY_STATE_ALREADY_RALLIED_PLURAL_FORMAT.Format(allies) : $"{RAID_BOSS_RALLY_STATE_ALREADY_RALLIED_SINGULAR}",
            RaidBoss.RallyState.BossFull => $"{RAID_BOSS_RALLY_STATE_BOSS_FULL}",
            _ when config.MaxParticipants == 1 => $"{RAID_BOSS_RALLY_STATE_NOT_ATTACKED_MAX_ONE}",
            RaidBoss.RallyState.NotAttacked when !boss.HasRoomForOthers => "",
            _ => $"{RAID_BOSS_RALLY_STATE_AVAILABLE}",
        };
    }

    /// <summary>Reports a successful call once.</summary>
    public static void ConfirmOnce(RaidBossObservable observable)
    {
        var (called, boss) = (observable.PlayersToRally.Count, observable.RaidBoss);
        if (called == 0) return;
        ChromeManager.Instance.Chrome.QueueLocalToast(RaidBossToasts.About(boss,
            called == 1 ? RAID_BOSS_RALLY_SINGULAR_SUCCESS_BODY_FORMAT.Format(boss.Level + 1, boss.Display)
                : RAID_BOSS_RALLY_PLURAL_SUCCESS_BODY_FORMAT.Format(called, boss.Level + 1, boss.Display), $"{RAID_BOSS_RALLY_SUCCESS_TITLE}"));
        observable.RaidBossDidChange(null, null, sourceId: null, playersToRally: []);
    }

    /// <summary>Returns the selected players whom the server has really called.</summary>
    public static List<SocialBasicInfo> NewlyCalled(List<SocialBasicInfo> selected, RaidBossObservable before, List<RBParticipant>? participants)
    {
        var now = participants?.Select(static participant => participant.Gamer.GamerId).ToHashSet() ?? [];
        return selected.FindAll(ally => now.Contains(ally.GamerId) && !IsParticipant(ally, before));
    }

    public static bool CanCall(SocialBasicInfo ally, RaidBossObservable observable) =>
        !IsParticipant(ally, observable) && ally.IsAvailableForRaidBossRally(ConfigManager.Data, ProfileManager.Player, observable.RaidBoss.RaidBossActivity);

    public static bool IsParticipant(SocialBasicInfo ally, RaidBossObservable observable) =>
        observable.Participants.Exists(participant => participant.Gamer.GamerId == ally.GamerId);

    public static DateTime? CooldownEnd(SocialBasicInfo ally, RaidBossObservable observable) =>
        ProfileManager.Player.GetRaidBossCooldownTargetTime(ally.GamerId, observable.RaidBoss.RaidBossActivity);

    private static bool HasObjective(Config.RaidBoss boss) =>
        boss.ObjectiveIds.Exists(static id => ConfigManager.Data.RaidBossObjectives[id].Type == RaidBossObjectiveType.Rally);

    /// <summary>Returns the number of called players, without the player and whoever has called the player.</summary>
    private static int RalliedAllies(RaidBossObservable observable)
    {
        var (boss, own) = (observable.RaidBoss, ProfileManager.Player?.BasicInfo?.GamerId);
        var allies = observable.Participants.Count(other => (other.Rallied || other.Battles == 0) && other.Gamer.GamerId != own
            && other.Gamer.GamerId != boss.SharedByGamer?.GamerId);
        return Math.Min(allies, boss.RaidBossActivity?.MaxRallyFriends ?? allies);
    }
}
