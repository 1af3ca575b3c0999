using QV.Config;
using QV.Protocol;

namespace QV;

/// <summary>The messages for errors of raid boss requests.</summary>
public sealed class RaidBossErrors : IStaticLocalizer
{
    private static readonly LocalizedString RAID_BOSS_INACTIVE = LocalizedString.Create("RAID_BOSS_INACTIVE", "Event Over");
    private static readonly LocalizedString RAID_BOSS_DEFEATED = LocalizedString.Create("RAID_BOSS_DEFEATED", "BOSS DEFEATED");
    private static readonly LocalizedString RAID_BOSS_FULL = LocalizedString.Create("RAID_BOSS_FULL", "FULL");
    private static readonly LocalizedString RAID_BOSS_ESCAPED = LocalizedString.Create("RAID_BOSS_ESCAPED", "BOSS ESCAPED");
    private static readonly LocalizedString RAID_BOSS_ERROR = LocalizedString.Create("RAID_BOSS_ERROR", "ERROR");

    private static readonly LocalizedString RAID_BOSS_INACTIVE_DETAILS = LocalizedString.Create("RAID_BOSS_INACTIVE_DETAILS",
        "The event has already ended, and all scores are final.");
    private static readonly LocalizedString RAID_BOSS_DEFEATED_DETAILS = LocalizedString.Create("RAID_BOSS_DEFEATED_DETAILS",
        "View Results to claim your rewards.");
    private static readonly LocalizedString RAID_BOSS_ESCAPED_DETAILS = LocalizedString.Create("RAID_BOSS_ESCAPED_DETAILS",
        "Select another Boss from the Boss List.");
    private static readonly LocalizedString RAID_BOSS_FULL_DETAILS = LocalizedString.Create("RAID_BOSS_FULL_DETAILS", "Boss participant slots are full.");
    private static readonly LocalizedString RAID_BOSS_OVER_DETAILS = LocalizedString.Create("RAID_BOSS_OVER_DETAILS",
        "Too much time has passed since you started this battle.");
    private static readonly LocalizedString RAID_BOSS_ERROR_DETAILS = LocalizedString.Create("RAID_BOSS_ERROR_DETAILS", "Boss not available.");

    /// <summary>Explains why a request failed.</summary>
    /// <param name="error">Null if the server couldn't be reached.</param>
    public static void Show(Error? error, Action? closed = null)
    {
        var reason = error?.ErrorReason ?? ErrorReason.Unknown;
        ErrorPopup.ShowAlertOne(ErrorTitleForResponseErrorReason(reason), ErrorDetailsForResponseErrorReason(reason), $"{LocalizedButtonStrings.OK_UPPERCASE}",
            _ => closed?.Invoke());
    }

    public static string ErrorTitleForResponseErrorReason(ErrorReason reason) => $"{reason switch
    {
        ErrorReason.RaidBoss_ActivityIsInactive => RAID_BOSS_INACTIVE,
        ErrorReason.RaidBoss_BossIsDead => RAID_BOSS_DEFEATED,
        ErrorReason.RaidBoss_ParticipantListIsFull => RAID_BOSS_FULL,
        ErrorReason.RaidBoss_BossHasEscaped or ErrorReason.RaidBoss_BattleIsOver or ErrorReason.RaidBoss_BossNotOnList => RAID_BOSS_ESCAPED,
        _ => RAID_BOSS_ERROR,
    }}";

    public static string ErrorDetailsForResponseErrorReason(ErrorReason reason) => $"{reason switch
    {
        ErrorReason.RaidBoss_ActivityIsInactive => RAID_BOSS_INACTIVE_DETAILS,
        ErrorReason.RaidBoss_BossIsDead => RAID_BOSS_DEFEATED_DETAILS,
        ErrorReason.RaidBoss_BossHasEscaped or ErrorReason.RaidBoss_BossNotOnList => RAID_BOSS_ESCAPED_DETAILS,
        ErrorReason.RaidBoss_ParticipantListIsFull => RAID_BOSS_FULL_DETAILS,
        ErrorReason.RaidBoss_BattleIsOver => RAID_BOSS_OVER_DETAILS,
        _ => RAID_BOSS_ERROR_DETAILS,
    }}";
}
