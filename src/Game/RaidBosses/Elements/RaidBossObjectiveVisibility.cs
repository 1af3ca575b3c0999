using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object if the player has met the objective, or while the boss can still pay.</summary>
public sealed class RaidBossObjectiveVisibility : RaidBossObjectiveElement
{
    public enum Flag { WinnerIsMe, RewardsNotAvailable, RewardsAvailable }

    [Set(Name = "flag")] public Flag When { get; init; }

    public override void Setup(RaidBossObjective objective, RaidBossObservable observable, RaidBossHsmData? scores)
    {
        // Scores are paid even after the boss has left.
        var isLost = observable.RaidBoss.IsLost && scores is null;
        Object.Active = When switch
        {
            Flag.WinnerIsMe => RaidBossObjectives.WinnerIsMe(observable, objective),
            Flag.RewardsNotAvailable => isLost,
            Flag.RewardsAvailable => !isLost,
            _ => false,
        };
    }
}
