using QV.Profile;
using QV.Protocol.RB;

namespace QV;

/// <summary>A raid boss that several screens show. Each of them publishes its updates here.</summary>
public sealed class RaidBossObservable(RaidBoss raidBoss)
{
    public RaidBoss RaidBoss { get; private set; } = raidBoss;
    public List<RBParticipant> Participants { get; private set; } = [];

    /// <summary>Raised with the invited friends, if any.</summary>
    public event Action<RaidBossObservable, List<SocialBasicInfo>?>? Changed;

    /// <param name="participants">Null to keep those that are known.</param>
    /// <param name="sourceId">The source of the update; null for the server.</param>
    public void RaidBossDidChange(RaidBoss raidBoss, List<RBParticipant>? participants, string? sourceId, List<SocialBasicInfo>? playersToRally)
    {
        raidBoss.Setup(ConfigManager.Data, ServerTimeManager.Instance.GetUTC());
        (RaidBoss, Participants) = (raidBoss, participants ?? Participants);
        Changed?.Invoke(this, playersToRally);
    }

    /// <summary>Raised when the boss's data is out of date.</summary>
    public event Action? RefreshNeeded;

    public void RaidBossNeedsRefresh(string? sourceId) => RefreshNeeded?.Invoke();

    /// <summary>Creates a linked copy for the next screen, which gets the same updates.</summary>
    public static RaidBossObservable ForwardObservable(RaidBossObservable src)
    {
        var follower = new RaidBossObservable(src.RaidBoss) { Participants = src.Participants };
        src.Changed += (source, rallied) => follower.RaidBossDidChange(source.RaidBoss, source.Participants, null, rallied);
        return follower;
    }
}
