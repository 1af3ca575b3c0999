using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Starts a battle, or tells the player what prevents it.</summary>
public sealed partial class RaidBossDetailsController
{
    /// <summary>Whether the player wants to call friends with the first attack.</summary>
    private const string RallyCheckboxKey = "rally_checkbox_on";

    private static readonly LocalizedString
        RAID_BOSS_DETAILS_INSUFFICIENT_HEADER_FORMAT = LocalizedString.Create("RAID_BOSS_DETAILS_INSUFFICIENT_HEADER_FORMAT", "INSUFFICIENT {0}"),
        RAID_BOSS_DETAILS_INSUFFICIENT_BODY_FORMAT = LocalizedString.Create("RAID_BOSS_DETAILS_INSUFFICIENT_BODY_FORMAT", "{0:N0} {1} is needed to attack."),
        RAID_BOSS_DETAILS_TEAM_USED_HEADER_FORMAT = LocalizedString.Create("RAID_BOSS_DETAILS_TEAM_USED_HEADER_FORMAT", "TEAM EXHAUSTED"),
        RAID_BOSS_DETAILS_TEAM_USED_BODY_FORMAT = LocalizedString.Create("RAID_BOSS_DETAILS_TEAM_USED_BODY_FORMAT",
            "Heroes or Relics on this team are exhausted and cannot attack this enemy.");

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
        if (ProfileManager.Player.RaidBosses?.Exists(boss => boss.Id == Boss.Id) != true)
        {
            SceneManager.Instance.PopScene();
            ErrorPopup.ShowAlertOne($"{LocalizedButtonStrings.ERROR}", $"{RaidBossObjectives.RAID_BOSS_OBJECTIVE_ESCAPED}",
                $"{LocalizedButtonStrings.CONTINUE_UPPERCASE}");
            yield break;
        }
        Teams.SetTeamGroupForSituation(group, team, Boss, sync: false);
        var attack = new RaidBossAttack(group, team, isPowerAttack, Model.ScrollUtil!.Scrolls);
        // The player can't untick a disabled box.
        var hasCheckbox = RallyCheckbox.IsAlive() && RallyCheckbox.Object.ActiveInTree && !RallyCheckbox.Object.Need<DarkenButton>().Disabled;
        if (hasCheckbox) World.Service<StoredSettings>().Set(RallyCheckboxKey, RallyCheckbox!.IsChecked ? 1 : 0);
        if (hasCheckbox && RallyCheckbox!.IsChecked) GoToRally(attack);
        else SceneManager.Instance.PushScene(attack.CreateBattle(Observed, playersToRally: []));
    }

    /// <param name="attack">The battle that follows, or null.</param>
    private void GoToRally(RaidBossAttack? attack) =>
        SceneManager.Instance.PushScene(new RaidBossRallySelectionModel
        {
            RaidBossObservable = RaidBossObservable.ForwardObservable(Observed),
            RaidBattleInfo = attack
        });

    private bool CanAttack(bool isPowerAttack)
    {
        if (!PlayerUtils.HasRoom(Model.AnalyticsDetails, Scene.RaidBossDetails)) return false;
        var player = ProfileManager.Player;
        if (Team.Team!.GetEquippedHeroes(player.Heroes ?? []).Exists(Boss.HasUsed) || Team.Team.GetEquippedRelics(player.Relics ?? []).Exists(Boss.HasUsed))
        {
            ErrorPopup.ShowAlertOne($"{RAID_BOSS_DETAILS_TEAM_USED_HEADER_FORMAT}", $"{RAID_BOSS_DETAILS_TEAM_USED_BODY_FORMAT}",
                $"{LocalizedButtonStrings.OK_UPPERCASE}");
            return false;
        }
        if (Boss.PlayerHasBattleEnergy(isPowerAttack)) return true;
        var energy = ConfigBoss.DerivedAttackCurrency;
        var cost = Boss.ComputeBattleEnergyCost(isPowerAttack);
        if (Boss.HasPurchaseableBattleEnergy()) StartRoutine(BuyEnergy(Boss.GetBattleEnergyOffer()!, cost, isPowerAttack));
        else ErrorPopup.ShowAlertOne(RAID_BOSS_DETAILS_INSUFFICIENT_HEADER_FORMAT.Format($"{energy?.Display}".ToCapitals()),
            RAID_BOSS_DETAILS_INSUFFICIENT_BODY_FORMAT.Format(cost, energy?.NameOf(cost)), $"{LocalizedButtonStrings.OK_UPPERCASE}");
        return false;
    }

    private IEnumerator BuyEnergy(CardOffer offer, int cost, bool isPowerAttack)
    {
        var question = BattleEnergyPotionPurchasePopupView.Show(Boss, offer, cost);
        yield return question;
        // The pack may be too small for the attack, which is tested again.
        if (question.Value)
            yield return OffersManager.Instance.BuyCard(offer, Scene.RaidBossDetails, Boss.AnalyticsSerializeRaidBossListEntry(),
                bought: () => StartRoutine(Attack(isPowerAttack)));
    }
}
