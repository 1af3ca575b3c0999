using QV.Profile;
using QV.Protocol.POW;

namespace QV;

/// <summary>Offers a defeated player to go on. What has been collected so far would be lost.</summary>
public sealed partial class InvestedContinueModel : SceneModel, IBattleContinueProvider
{
    public required string MissionInstanceId { get; init; }
    public required int ContinueCount { get; init; }
    public required List<Reward> FirstVictoryRewards { get; init; }
    public required List<Reward> CollectedRewards { get; init; }

    public string Name => "InvestedContinueController";
    public bool PendingComplete { get; set; }
    public bool DidComplete { get; set; }
    public bool PlayerWillContinue { get; set; }
    public string AnalyticsContinueType { get; set; } = "";
    public double PowerAttackMultiplier { get; set; } = 1;
    public bool DidError { get; set; }
    public InvestedContinueMethod PowContinueMethod { get; set; } = InvestedContinueMethod.Quit;
    public string DivestedContinueId { get; set; } = "";

    public override Scene Scene => Scene.InvestedContinue;
    public override bool IsModal => true;

    public static InvestedContinueModel CreateModel(string missionInstanceId, int continueCount, List<Reward>? firstVictoryRewards, List<Reward> collectedRewards) => new()
    {
        MissionInstanceId = missionInstanceId, ContinueCount = continueCount, FirstVictoryRewards = firstVictoryRewards ?? [], CollectedRewards = collectedRewards,
    };
}
