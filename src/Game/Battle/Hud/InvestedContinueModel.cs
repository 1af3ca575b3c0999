using QV.Profile;
using QV.Protocol.POW;

namespace QV;

/// <summary>
/// Offers a defeated player to go on, and keeps the answer for the battle. What has been collected so far would be lost.
/// </summary>
public sealed class InvestedContinueModel : SceneModel, IBattleContinueProvider
{
    /// <summary>How a player went on.</summary>
    private const string Currency = "hc", Vip = "vip";

    private ChromeLayout _layout;

    public required string MissionInstanceId { get; init; }
    public required List<Reward> FirstVictoryRewards { get; init; }
    public required List<Reward> CollectedRewards { get; init; }

    /// <summary>In this battle, with this offer once it is taken.</summary>
    public required int ContinueCount { get; set; }

    /// <summary>Free for VIP players, once in a battle.</summary>
    public bool CanVipContinue => ContinueCount == 0 && ProfileManager.Player?.VipInfo is { Active: true };

    // --- The answer

    /// <summary>There is an answer, and the offer may close.</summary>
    public bool PendingComplete { get; private set; }

    /// <summary>The battle has seen the offer close.</summary>
    public bool DidComplete { get; set; }

    public bool PlayerWillContinue { get; private set; }
    public string AnalyticsContinueType { get; private set; } = "";
    public double PowerAttackMultiplier => 1;
    public bool DidError { get => false; set { } }
    public string Name => InvestedContinueController.ControllerName;
    public string DivestedContinueId => MissionInstanceId;

    public InvestedContinueMethod PowContinueMethod => AnalyticsContinueType switch
    {
        Currency => InvestedContinueMethod.Currency,
        Vip => InvestedContinueMethod.Vip,
        _ => InvestedContinueMethod.Quit,
    };

    public override Scene Scene => Scene.InvestedContinue;
    public override bool IsModal => true;
    public override ChromeLayout ChromeLayout => _layout;

    public static InvestedContinueModel CreateModel(string missionInstanceId, int continueCount, List<Reward>? firstVictoryRewards, List<Reward> collectedRewards) => new()
    {
        MissionInstanceId = missionInstanceId, ContinueCount = continueCount, FirstVictoryRewards = [.. firstVictoryRewards ?? []], CollectedRewards = [.. collectedRewards],
    };

    /// <returns>Whether that changes anything.</returns>
    public bool SetLayout(ChromeLayout layout)
    {
        if (_layout == layout) return false;
        _layout = layout;
        return true;
    }

    public void ContinueForCurrency() => Continue(Currency);

    public void ContinueForVip() => Continue(Vip);

    public void GiveUp() => (PendingComplete, PlayerWillContinue) = (true, false);

    private void Continue(string type)
    {
        (PendingComplete, PlayerWillContinue, AnalyticsContinueType) = (true, true, type);
        ContinueCount++;
    }
}
