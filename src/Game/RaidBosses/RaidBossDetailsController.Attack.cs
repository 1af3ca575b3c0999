using System.Collections;
using QV.Config;

namespace QV;

/// <summary>Starts a battle, or tells the player what prevents it.</summary>
public sealed partial class RaidBossDetailsController
{
    private static readonly LocalizedString
        RAID_BOSS_DETAILS_INSUFFICIENT_BODY_FORMAT = LocalizedString.Create("RAID_BOSS_DETAILS_INSUFFICIENT_BODY_FORMAT", "{0:N0} {1} is needed to attack."),
        RAID_BOSS_DETAILS_TEAM_USED_HEADER_FORMAT = LocalizedString.Create("RAID_BOSS_DETAILS_TEAM_USED_HEADER_FORMAT", "TEAM EXHAUSTED"),
        RAID_BOSS_DETAILS_TEAM_USED_BODY_FORMAT = LocalizedString.Create("RAID_BOSS_DETAILS_TEAM_USED_BODY_FORMAT", "Heroes or Relics on this team are exhausted and cannot attack this enemy.");

    private IEnumerator Attack(bool isPowerAttack)
    {
        if (Team.Team is null || !CanAttack(isPowerAttack)) yield break;
        var (group, team) = (Team.GroupIndex, Team.SelectedPage);
        // Send pending team changes first, since the server uses its own copy of the team.
        if (Teams.SyncServerIfNeeded() is { } sync)
        {
            yield return sync.Blocking();
            if (sync.Payload is null) yield break;
        }
        if (ProfileManager.Player!.RaidBosses?.Exists(boss => boss.Id == Boss.Id) != true)
        {
            SceneManager.Instance.PopScene();
            ErrorPopup.ShowAlertOne($"{LocalizedButtonStrings.ERROR}", $"{RaidBossRewardsController.RAID_BOSS_OBJECTIVE_ESCAPED}", $"{LocalizedButtonStrings.CONTINUE_UPPERCASE}");
            yield break;
        }
        Teams.SetTeamGroupForSituation(group, team, Boss, sync: false);
        var battle = BattleSceneModel.CreateRaidBossModel(RaidBossObservable.ForwardObservable(Observed), group, team, isPowerAttack, Model!.ScrollUtil!.Scrolls, playersToRally: []);
        battle.PreviousBestDamage = Boss.BestDamageAsDoubleByMe;
        SceneManager.Instance.PushScene(battle);
    }

    private bool CanAttack(bool isPowerAttack)
    {
        if (!PlayerUtils.HasRoom(Boss.Id, Scene.RaidBossDetails)) return false;
        var (player, cost) = (ProfileManager.Player!, isPowerAttack ? ConfigBoss.DerivedPowerAttackCost : ConfigBoss.DerivedNormalAttackCost);
        if (Team.Team!.GetEquippedHeroes(player.Heroes ?? []).Exists(Boss.HasUsed) || Team.Team.GetEquippedRelics(player.Relics ?? []).Exists(Boss.HasUsed))
        {
            ErrorPopup.ShowAlertOne($"{RAID_BOSS_DETAILS_TEAM_USED_HEADER_FORMAT}", $"{RAID_BOSS_DETAILS_TEAM_USED_BODY_FORMAT}", $"{LocalizedButtonStrings.OK_UPPERCASE}");
            return false;
        }
        if (Balance >= cost) return true;
        var energy = Data.Currencies[ConfigBoss.DerivedAttackCurrencyId];
        PlayerUtils.ShowCurrencyPurchase(energy, Scene.RaidBossDetails, RAID_BOSS_DETAILS_INSUFFICIENT_BODY_FORMAT.Format(cost, $"{energy.Display}"));
        return false;
    }
}
