using QV.Profile;
using QV.Protocol.RB;

namespace QV;

/// <summary>A raid boss that several screens show. Who learns something new about it tells it here.</summary>
public sealed class RaidBossObservable(RaidBoss raidBoss)
{
    public RaidBoss RaidBoss { get; private set; } = raidBoss;
    public List<RBParticipant> Participants { get; private set; } = [];

    /// <summary>Raised with the friends who were called to it, if any.</summary>
    public event Action<RaidBossObservable, List<SocialBasicInfo>?>? Changed;

    /// <param name="participants">Null to keep those that are known.</param>
    /// <param name="sourceId">Who tells it; null for the server.</param>
    public void RaidBossDidChange(RaidBoss raidBoss, List<RBParticipant>? participants, string? sourceId, List<SocialBasicInfo>? playersToRally)
    {
        raidBoss.Setup(ConfigManager.Data, ServerTimeManager.Instance.GetUTC());
        (RaidBoss, Participants) = (raidBoss, participants ?? Participants);
        Changed?.Invoke(this, playersToRally);
    }

    /// <summary>Raised when somebody knows that the boss is out of date.</summary>
    public event Action? RefreshNeeded;

    public void RaidBossNeedsRefresh(string? sourceId) => RefreshNeeded?.Invoke();

    /// <summary>For the next screen: it hears of all that this one hears of.</summary>
    public static RaidBossObservable ForwardObservable(RaidBossObservable src)
    {
        var follower = new RaidBossObservable(src.RaidBoss) { Participants = src.Participants };
        src.Changed += (source, rallied) => follower.RaidBossDidChange(source.RaidBoss, source.Participants, null, rallied);
        return follower;
    }
}
