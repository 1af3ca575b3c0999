using QV.Profile;
using QV.Protocol.Battle;
using QV.Protocol.POW;

namespace QV;

/// <summary>An offer to continue a lost battle.</summary>
public interface IBattleContinueProvider
{
    string Name { get; }
    bool PendingComplete { get; }
    bool DidComplete { get; set; }
    bool PlayerWillContinue { get; }
    string AnalyticsContinueType { get; }

    /// <summary>The attack bonus after the continue.</summary>
    double PowerAttackMultiplier { get; }

    bool DidError { get; set; }
    InvestedContinueMethod PowContinueMethod { get; }
    string DivestedContinueId { get; }
}

/// <summary>Counts the continues of a battle, stores the current offer, and collects the drops of enemies.</summary>
public sealed class BattleContinueTracker(BattleContinueType initContinueType, Config.Data data)
{
    /// <summary>An <see cref="EmptyProvider"/> between two offers.</summary>
    public IBattleContinueProvider Provider { get; set; } = new EmptyProvider();

    public int ContinueCount { get; set; }
    public BattleContinueType ContinueType { get; set; } = initContinueType;

    /// <summary>In the order in which they dropped.</summary>
    public List<Reward> CollectedRewards { get; } = [];

    public void Reset() => (ContinueCount, Provider) = (0, new EmptyProvider());

    public void BeginContinue(IBattleContinueProvider continueProvider) => Provider = continueProvider;

    public void EndContinue()
    {
        if (Provider.PlayerWillContinue) ContinueCount++;
        Provider = new EmptyProvider();
    }

    /// <summary>A rewarded video is offered once in a battle.</summary>
    public bool CanWatchVideo() =>
        ContinueType == BattleContinueType.Standard && ContinueCount == 0
        && data is { Settings.InvestedContinueVideoAdEnabled: true, HasRewardedAds: true };

    public void CollectRewards(IEnumerable<Reward> rewards) => CollectedRewards.AddRange(rewards);

    /// <summary>Stands for no offer. All queries return false.</summary>
    public sealed class EmptyProvider : IBattleContinueProvider
    {
        public string Name => nameof(EmptyProvider);
        public bool PendingComplete => false;
        public bool DidComplete { get => false; set { } }
        public bool PlayerWillContinue => false;
        public string AnalyticsContinueType => "";
        public double PowerAttackMultiplier => 1;
        public bool DidError { get => false; set { } }
        public InvestedContinueMethod PowContinueMethod => InvestedContinueMethod.Quit;
        public string DivestedContinueId => "";
    }
}
