using QV.Profile;
using QV.Protocol.POW;

namespace QV;

/// <summary>
/// Offers to continue after a defeat, and stores the player's answer for the battle. Otherwise the collected rewards are lost.
/// </summary>
public sealed class InvestedContinueModel : SceneModel, IBattleContinueProvider
{
    /// <summary>The ways to continue a battle.</summary>
    private const string Currency = "hc", Video = "ad", Vip = "vip";

    private ChromeLayout _layout;

    public required string MissionInstanceId { get; init; }
    public required List<Reward> FirstVictoryRewards { get; init; }
    public required List<Reward> CollectedRewards { get; init; }

    /// <summary>The number of continues in this battle, including this offer after it was accepted.</summary>
    public required int ContinueCount { get; set; }

    /// <summary>Free for VIP players, once in a battle.</summary>
    public bool CanVipContinue => ContinueCount == 0 && ProfileManager.Player?.VipInfo is { Active: true };

    /// <summary>Set after a video that was closed early, so that the offer no longer includes one.</summary>
    public bool PreventVideoAds { get; set; }

    /// <summary>Whether a video would be offered if the device had one. Only the first continue of a battle can be a video.</summary>
    public bool CanRequestVideo => !CanVipContinue && ContinueCount == 0 && ConfigManager.Data.Settings.InvestedContinueVideoAdEnabled && !PreventVideoAds;

    public bool CanWatchVideo => CanRequestVideo && AdManager.Instance.IsAnyAdVideoAvailable();

    // --- The answer

    /// <summary>Whether the player has answered, so that the offer can close.</summary>
    public bool PendingComplete { get; private set; }

    /// <summary>Whether the battle has handled the closed offer.</summary>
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
        Video => InvestedContinueMethod.Video,
        Vip => InvestedContinueMethod.Vip,
        _ => InvestedContinueMethod.Quit,
    };

    public override Scene Scene => Scene.InvestedContinue;
    public override bool IsModal => true;
    public override ChromeLayout ChromeLayout => _layout;

    public static InvestedContinueModel CreateModel(string missionInstanceId, int continueCount, List<Reward>? firstVictoryRewards,
        List<Reward> collectedRewards) =>
        new()
        {
            MissionInstanceId = missionInstanceId, ContinueCount = continueCount, FirstVictoryRewards = [.. firstVictoryRewards ?? []],
            CollectedRewards = [.. collectedRewards],
        };

    /// <returns>Whether the layout has changed.</returns>
    public bool SetLayout(ChromeLayout layout)
    {
        if (_layout == layout) return false;
        _layout = layout;
        return true;
    }

    public void ContinueForCurrency() => Continue(Currency);

    public void ContinueForVideo() => Continue(Video);

    public void ContinueForVip() => Continue(Vip);

    public void GiveUp() => (PendingComplete, PlayerWillContinue) = (true, false);

    private void Continue(string type)
    {
        (PendingComplete, PlayerWillContinue, AnalyticsContinueType) = (true, true, type);
        ContinueCount++;
    }
}
