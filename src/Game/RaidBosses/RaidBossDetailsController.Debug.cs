using System.Collections;
using QV.Config;
using QV.Protocol.RB;
using Vantorial.Engine;

namespace QV;

/// <summary>Lets developers weaken the boss without a battle. Only servers for developers accept it.</summary>
public sealed partial class RaidBossDetailsController
{
    private const double MassiveAttackPart = 0.5;

    private static readonly LocalizedString RAID_BOSS_DETAILS_ATTACKING = LocalizedString.Create("RAID_BOSS_DETAILS_ATTACKING", "Attacking");

    /// <summary>Visible with the options for developers.</summary>
    [Set] public required SceneObject DebugSection { get; init; }
    [Set] public required DarkenButton MassiveAttackButton { get; init; }

    private void ShowDebugSection()
    {
        DebugSection.Active = DebugOptions.ShowDebugOptions && Boss.IsOngoing;
        MassiveAttackButton.Setup(_ => StartRoutine(HackPowerAttack()));
    }

    private IEnumerator HackPowerAttack()
    {
        if (!CanAttack(isPowerAttack: true)) yield break;
        var (group, team) = Teams.GetTeamIndexForSituation(Boss);
        var start = ThriftServer.Instance.SendWithErrors(new RBBattleStartRequest(Boss.Id, isPowerAttack: true) { GroupIndex = group, TeamIndex = team });
        yield return start.Blocking($"{RAID_BOSS_DETAILS_ATTACKING}");
        if (start.Payload is not { } battle)
        {
            RaidBossErrors.Show(start.Error);
            yield break;
        }
        var attack = ThriftServer.Instance.SendWithErrors(new RBBattleAttackRequest(battle.BattleInstanceId)
        {
            DamageAsDouble = Boss.MaxHealth * MassiveAttackPart,
            ProofOfWork = new([new(0) { DebugCheat = new("Massive attack") }]),
        });
        yield return attack.Blocking($"{RAID_BOSS_DETAILS_ATTACKING}");
        if (attack.Payload is { } result) Observed.RaidBossDidChange(result.RaidBoss, result.Participants, sourceId: null, playersToRally: null);
        else RaidBossErrors.Show(attack.Error);
    }
}
