using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Compares the last battle with those before it, for bosses that are fought for a score. <see cref="Flag.NoScore"/> means that there was no
/// battle just now.
/// </summary>
public sealed class RaidBossObjectiveHSMVisibility : RaidBossObjectiveElement
{
    public enum Flag { AllTimeBest, BetterScore, UnderScore, NoScore }

    [Set(Name = "flag")] public Flag When { get; init; }
    [Set] public bool Invert { get; init; }

    public override void Setup(RaidBossObjective objective, RaidBossObservable observable, RaidBossHsmData? scores) =>
        Object.Active = Invert != (scores is not null && (When == Flag.NoScore ? scores.UseNoScore : !scores.UseNoScore && When switch
        {
            Flag.AllTimeBest => scores.IsNewRecord,
            Flag.BetterScore => scores.ScoreDiff > 0 && !scores.IsNewRecord,
            Flag.UnderScore => scores.Score == 0 || (scores.PreviousScore != 0 && scores.ScoreDiff <= 0),
            _ => false,
        }));
}
