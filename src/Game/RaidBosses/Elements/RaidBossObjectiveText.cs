using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Fills the label beside it with an objective and the player's damage: "{objectiveDisplay}", "{bestTotalBattleDamageMe}". The damage is that of one
/// battle, and 0 for bosses that aren't fought for a score.
/// </summary>
public sealed class RaidBossObjectiveText : RaidBossObjectiveElement
{
    private CardText? _text;

    public override void Setup(RaidBossObjective objective, RaidBossObservable observable, RaidBossHsmData? scores)
    {
        var boss = observable.RaidBoss;
        _text ??= new(Object.Need<Label>(), "objectiveDisplay", "detailsDisplay", "bossFinishDisplay", "currentTotalBattleDamageMe", "bestTotalBattleDamageMe",
            "currentTotalBattleScoreMe", "bestTotalBattleScoreMe", "hsmAdditionalDamage", "hsmAdditionalCurrentDamage", "hsmAdditionalBestDamage");
        var (now, best) = scores is null ? (null, null) : (RaidBossScore.Of(boss, scores.LastDamage), RaidBossScore.Of(boss, scores.BestDamage));
        _text.Show($"{objective.Display}", RaidBossObjectives.GetObjectiveDetailsDisplay(observable, objective), RaidBossObjectives.GetBossFinishDisplay(boss),
            Write(now?.Damage), Write(best?.Damage), Write(now?.Points), Write(best?.Points), Write(now?.Target), Write(now?.Missing), Write(best?.Missing));
    }

    private static string Write(double? number) => Util.Format("{0:N0}", number ?? 0);
}
