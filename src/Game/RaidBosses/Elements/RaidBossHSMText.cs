using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Fills the label beside it with scores before and after the last battle: "{allTimeBestScore}, {bestScoreDiff} more than before". Empties it for
/// bosses that aren't fought for a score.
/// </summary>
public sealed class RaidBossHSMText : RaidBossObjectiveElement
{
    private CardText? _text;

    public override void Setup(RaidBossObjective objective, RaidBossObservable observable, RaidBossHsmData? scores)
    {
        var label = Object.Need<Label>();
        _text ??= new(label, "previousAllTimeBestScore", "previousBestTotalDamage", "previousBestTotalScore", "allTimeBestScore",
            "guildPreviousAllTimeBestScore", "guildPreviousBestScore", "guildBestScore", "bestDamageDiff", "bestScoreDiff");
        if (scores is null)
        {
            label.Text = "";
            return;
        }
        double[] values =
        [
            scores.PreviousAllTimeBest, scores.PreviousDamage, scores.PreviousScore, scores.AllTimeBest, scores.PreviousGuildAllTimeBest,
            scores.PreviousGuildScore, scores.GuildScore, scores.BestDamage - scores.PreviousDamage, scores.ScoreDiff,
        ];
        _text.Show(index => Util.Format("{0:N0}", values[index]));
    }
}
